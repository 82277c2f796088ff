#pragma once
// Makes a layout as it is written into one that can be loaded: parts put in place, references and outlets turned into
// ids, pieces cut out of the drawing it stands on.

#include "atlas.h"
#include "parts.h"

#include <set>

namespace Pack {

// What layouts and tables may name.
struct Shelf {
    std::map<std::string, std::set<std::string>> atlases; // name, its sprites
    std::set<std::string> textures, sounds, materials;    // "UI/x.png", "once/x.ogg", "Materials/UIGray"
    std::set<std::string> texts;                          // the keys of LanguageConfig
    std::set<std::string> products;                       // the keys of ProductConfigs
};

struct Layout {
    Element root;
    Entries parts; // the atlas of the pieces cut from its drawing, and the animations beside the layout
    std::vector<std::string> needs; // bundles
};

class LayoutBuilder {
public:
    LayoutBuilder(const Layouts& layouts, const Shelf& shelf, Drawings& drawings, SharedSprites& shared, Cache& cache,
                  Faults& faults)
        : layouts(layouts), shelf(shelf), drawings(drawings), shared(shared), cache(cache), faults(faults) {}
    // `folder` is the layout's own, where its animations lie.
    Layout Build(Element written, const fs::path& folder) const;

private:
    const Layouts& layouts;
    const Shelf& shelf;
    Drawings& drawings;
    SharedSprites& shared;
    Cache& cache;
    Faults& faults;
};

} // namespace Pack
