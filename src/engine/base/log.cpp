/*
 * Prints each message to stderr and passes it on to the registered listeners. One mutex guards the
 * output, the list and the ids, but listeners run outside it.
 */
#include "engine/base/log.h"

#include <cstdio>
#include <mutex>
#include <vector>

namespace Engine::Log {

namespace {

struct State {
    std::mutex lock;
    std::vector<std::pair<int, Listener>> listeners;
    int lastId = 0;
};

State& Shared() {
    // Never destroyed, so logging still works while other static objects are being torn down.
    static auto& state = *new State;
    return state;
}

void Write(std::string_view text, LogType type) {
    std::vector<std::pair<int, Listener>> listeners;
    {
        std::lock_guard hold(Shared().lock);
        std::fprintf(stderr, "%.*s\n", int(text.size()), text.data());
        // Calling a copy after the lock is released lets a listener log or unregister without a
        // deadlock. One removed meanwhile may still get this message.
        listeners = Shared().listeners;
    }
    for (auto& [id, listener] : listeners) listener(text, "", type);
}

} // namespace

void Info(std::string_view text) { Write(text, LogType::Log); }
void Warning(std::string_view text) { Write(text, LogType::Warning); }
void Error(std::string_view text) { Write(text, LogType::Error); }
void Exception(std::string_view place, const std::exception& error) {
    Write(std::string(place) + ": " + error.what(), LogType::Exception);
}

int Listen(Listener listener) {
    std::lock_guard hold(Shared().lock);
    Shared().listeners.emplace_back(++Shared().lastId, std::move(listener));
    return Shared().lastId;
}

void StopListening(int id) {
    std::lock_guard hold(Shared().lock);
    std::erase_if(Shared().listeners, [&](auto& entry) { return entry.first == id; });
}

} // namespace Engine::Log
