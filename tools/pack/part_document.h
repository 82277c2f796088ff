#pragma once
// One part of a drawing as a document of its own: the part, what stands above it, and what these refer to. Drawing that
// is much faster than hiding the rest, and a change elsewhere in the drawing leaves it as it is.

#include "stylesheet.h"

#include <pugixml.hpp>
#include <unordered_map>

namespace Pack {

struct Drawn {
    pugi::xml_document document;
    std::unordered_map<std::string, pugi::xml_node> ids;
    Stylesheet styles; // all of them; the document has them in one element
};

pugi::xml_document PartDocument(const Drawn& drawing, const pugi::xml_node& part);

} // namespace Pack
