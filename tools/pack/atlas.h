#pragma once
// Packs pictures into the pages of a sprite atlas.

#include "drawing.h"
#include "faults.h"

namespace Pack {

using Entries = std::map<std::string, std::string>; // name in the bundle, bytes

// A side of a page is at most this long, and every sprite has transparent pixels around it, save where it meets
// another.
constexpr int PageSize = 1024, SpriteBorder = 2, LargestSprite = PageSize - 2 * SpriteBorder;

struct Sprite {
    std::string name;
    PackedPicture picture;
    std::vector<double> border = {0, 0, 0, 0}, pivot = {0.5, 0.5};
    double unit = 100; // pixels per world unit
    std::string group; // shares no page with another one
    std::string meets; // the side, "left" or "right", where another one goes on
};

// Leaves out sprites without a picture. Pages with an owner bear its name, and the game unpacks each when it is shown.
Entries PackAtlas(const std::string& name, std::vector<Sprite> sprites, Cache& cache, const std::string& owner = "");

// What several figures wear and what looks the same on each: it lies in atlases of its own, once.
class SharedSprites {
public:
    void Add(const std::string& atlas, Sprite sprite, const std::string& where);
    std::map<std::string, Entries> Pack(Cache& cache); // by the atlas's name

private:
    std::mutex mutex;
    std::map<std::string, std::map<std::string, Sprite>> atlases;
};

// Of a sprite as it is written: its part's, if it has no other.
inline const std::string& NameOf(const Element& sprite) { return sprite.Need(sprite.Find("name") ? "name" : "part"); }

// An atlas as it is written in atlases/.
Entries BuildAtlas(const Element& atlas, const std::string& name, Drawings& drawings, Cache& cache, Faults& faults);

} // namespace Pack
