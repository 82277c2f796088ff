#pragma once
// <use part="x" …/>: pieces of layout that other layouts put in place.

#include "xml.h"

namespace Pack {

// Replaces every <use>, the element itself included, by the part it names.
void PutPartsInPlace(Element& element, const fs::path& folder);

} // namespace Pack
