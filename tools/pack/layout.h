#pragma once
// Makes a layout as it is written into one that can be loaded: parts put in place, references and outlets turned into
// ids, pieces cut out of the drawing it stands on.

#include "atlas.h"
#include "classes.h"

#include <set>

namespace Pack {

// What layouts may name.
struct Shelf {
    std::map<std::string, std::set<std::string>> atlases; // name, its sprites
    std::set<std::string> textures, sounds, materials;    // "UI/x.png", "once/x.ogg", "Materials/UIGray"
};

struct Layout {
    Element root;
    Entries parts;                  // the atlas of the pieces cut from its drawing
    std::vector<std::string> needs; // bundles
    std::vector<std::string> clips; // animation clips beside the layout
};

class LayoutBuilder {
public:
    LayoutBuilder(fs::path parts, const Shelf& shelf, const Classes& classes, Drawings& drawings, Cache& cache,
                  Faults& faults)
        : parts(std::move(parts)), shelf(shelf), classes(classes), drawings(drawings), cache(cache), faults(faults) {}
    Layout Build(Element written) const;

private:
    fs::path parts;
    const Shelf& shelf;
    const Classes& classes;
    Drawings& drawings;
    Cache& cache;
    Faults& faults;
};

} // namespace Pack
