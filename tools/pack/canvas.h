#pragma once
// Draws regions of an SVG document.

#include "picture.h"

#include <memory>
#include <pugixml.hpp>

namespace Pack {

struct Region {
    double x = 0, y = 0, width = 0, height = 0;
};

class Canvas {
public:
    // `sheet` is the region that the document calls its own; `where` is for refusals.
    Canvas(const pugi::xml_node& root, Region sheet, std::string where);

    Region Shapes(); // where the shapes are; filters may reach further
    Picture Draw(Region region, int width, int height);

private:
    struct Handle;
    std::unique_ptr<Handle> Open(Region region, double width, double height);

    pugi::xml_document document;
    Region sheet;
    std::string where;
};

} // namespace Pack
