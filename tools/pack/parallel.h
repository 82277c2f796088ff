#pragma once
// Calls work(0) to work(count - 1) on all cores, also when work does so itself. The first exception comes back to the
// caller, after all are done.

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace Pack {

inline std::atomic<int> freeCores = int(std::thread::hardware_concurrency()) - 1;

inline bool TakeCore() {
    if (freeCores-- > 0) return true;
    ++freeCores;
    return false;
}

template <class Work> void InParallel(size_t count, const Work& work) {
    std::atomic<size_t> next = 0;
    std::exception_ptr failure;
    std::mutex mutex;
    auto run = [&] {
        for (size_t i; (i = next++) < count;) {
            try {
                work(i);
            } catch (...) {
                std::lock_guard lock(mutex);
                if (!failure) failure = std::current_exception();
            }
        }
    };
    {
        std::vector<std::jthread> helpers;
        while (helpers.size() + 1 < count && TakeCore()) {
            helpers.emplace_back([&] {
                run();
                ++freeCores;
            });
        }
        run();
    }
    if (failure) std::rethrow_exception(failure);
}

} // namespace Pack
