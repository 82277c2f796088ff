#pragma once
// each="…": an element that stands for several.

#include "xml.h"

namespace Pack {

// Reads a file and writes out what stands for several: each="left right" gives one element with "left" for "{each}" and
// one with "right". each="guests" gives one for every item of the list of that name, with the item's attributes for
// "{look}" and the like; "{hairs?}" leaves the whole attribute out where the item has none. "{number}" counts from 1.
Element ReadXml(const fs::path& file, const Element& lists);

} // namespace Pack
