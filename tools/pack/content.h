#pragma once
// Walks the content folder and makes a bundle of everything that becomes one.

#include "bundle.h"
#include "faults.h"

namespace Pack {

struct Content {
    std::vector<Bundle> bundles;
    Entries builtin; // the archive of what the program needs before any bundle
    Entries plain;   // files that are copied as they are
};

std::vector<std::string> PlainFiles(const fs::path& folder); // the names of those files
Content BuildContent(const fs::path& folder, Cache& cache, Faults& faults);

} // namespace Pack
