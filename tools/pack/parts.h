#pragma once
// <use part="x" …/>: pieces of layout that other layouts put in place.

#include "xml.h"

#include <array>
#include <map>

namespace Pack {

// What a <node> may say of itself, and a <use> instead of the root of its part.
inline constexpr std::array<std::string_view, 13> NodeAttributes = {
    "name", "at", "size", "anchors", "pivot", "fill", "scale", "turn", "active", "tag", "layer", "outlet", "outlets"};

using Layouts = std::map<std::string, Element>; // by their paths; parts begin with "parts/"

// Replaces every <use>, the element itself included, by the part it names.
void PutPartsInPlace(Element& element, const Layouts& layouts);

} // namespace Pack
