#pragma once
// Results that take long to make, kept in a folder under the digest of what they were made from.

#include "files.h"

#include <condition_variable>
#include <functional>
#include <mutex>
#include <set>

namespace Pack {

class Cache {
public:
    explicit Cache(fs::path folder) : folder(std::move(folder)) {}
    // `kind` names the sources that make the result (CMakeLists.txt): a change there makes it anew.
    std::string Get(const std::string& kind, std::string_view madeFrom, const std::function<std::string()>& make);
    void Sweep(); // removes what this run did not ask for

private:
    fs::path folder;
    std::mutex mutex;
    std::condition_variable isMade;
    std::set<std::string> used, making;
};

} // namespace Pack
