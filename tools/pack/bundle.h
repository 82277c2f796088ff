#pragma once
// Bundles: zip files whose bytes depend on their contents only.

#include "atlas.h"

namespace Pack {

struct Bundle {
    std::string name;
    Entries entries;
    std::vector<std::string> needs; // other bundles, in order
    bool raw = false;               // not a bundle: its one entry is the file
};

std::string Zip(const Entries& entries);

} // namespace Pack
