#pragma once
// Collects what is wrong with the content, so that one run shows all of it and packs the rest.

#include <mutex>
#include <set>
#include <stdexcept>
#include <string>

namespace Pack {

class Faults {
public:
    // What the work refuses is noted, and the packer goes on without it.
    template <class Work> void Guard(const Work& work) {
        try {
            work();
        } catch (const std::runtime_error& e) { Add(e.what()); }
    }
    void Add(const std::string& fault) {
        std::lock_guard lock(mutex);
        faults.insert(fault);
    }
    const std::set<std::string>& All() const { return faults; }

private:
    std::mutex mutex;
    std::set<std::string> faults;
};

} // namespace Pack
