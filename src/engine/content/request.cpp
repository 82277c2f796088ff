#include "engine/content/bundle.h"
#include "engine/system/log.h"

namespace Engine {

void Request::WhenDone(Action call) {
    if (isDone)
        Guard("callback of a load", call);
    else
        calls.push_back(std::move(call));
}

void Request::Finish() {
    const Ptr<Request> alive(this); // a callback may let go of it
    isDone = true;
    for (auto& call : std::exchange(calls, {})) Guard("callback of a load", call);
}

} // namespace Engine
