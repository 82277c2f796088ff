#pragma once
// Parts of a drawing as a document of their own: the parts, what stands above them, and what these refer to. Drawing
// that is much faster than hiding the rest, and a change elsewhere in the drawing leaves it as it is.

#include "stylesheet.h"

#include <pugixml.hpp>
#include <unordered_map>

namespace Pack {

struct Drawn {
    pugi::xml_document document;
    std::unordered_map<std::string, pugi::xml_node> ids;
    Stylesheet styles; // all of them; the document has them in one element
};

pugi::xml_document PartDocument(const Drawn& drawing, const std::vector<pugi::xml_node>& parts);

} // namespace Pack
