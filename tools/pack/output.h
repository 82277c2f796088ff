#pragma once
// Writes what the program reads: the bundles with their list and manifest, the built-in archive and the fonts.

#include "content.h"

namespace Pack {

// With a cipher the bundles themselves are enciphered too, not only their list.
void WriteContent(const Content& content, const fs::path& out, bool cipher);

} // namespace Pack
