#pragma once
// One web request on its way. The network's own thread fills it, the main thread takes what has come.

#include "engine/content/web_request.h"

#include <atomic>
#include <mutex>

namespace Engine {

struct WebRequest::Transfer {
    // As it was sent
    std::string url, body;
    bool isPost = false;
    uint64_t largest = 0;
    std::vector<std::pair<std::string, std::string>> headers;

    std::mutex mutex; // guards the members down to the next gap
    std::string arrived;
    uint64_t expected = 0; // bytes, 0 when unknown
    int responseCode = 0;
    std::string status; // the answer's first line
    std::string fault;  // of the network

    std::atomic<bool> isDone = false;      // nothing more will arrive
    std::atomic<bool> isCancelled = false; // nobody wants more

    static void Start(std::shared_ptr<Transfer> transfer);
    static void Cancel(Transfer& transfer);
};

} // namespace Engine
