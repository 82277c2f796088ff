#pragma once
// Cuts parts out of the drawings in art/, dressed by the stylesheets in art/looks/.

#include "cache.h"
#include "picture.h"
#include "xml.h"

#include <map>
#include <memory>
#include <optional>

namespace Pack {

struct Cut {
    std::string drawing, look, part; // one or more parts, without any the whole drawing
    double detail = 1;               // pixels per drawing unit
    int width = 0, height = 0;       // when given, the picture has this size,
    bool fit = false;                // and keeps the proportions of what it shows
    int limit = 1 << 14;             // no side is longer; the picture is drawn smaller instead
    std::vector<double> view;        // x, y, width, height: exactly this window of the sheet is drawn

    // From the attributes that sprites, textures and layouts share.
    static Cut From(const Element& element);
};

struct Piece {
    PackedPicture picture;
    double x = 0, y = 0, width = 0, height = 0; // where it stands on the drawing
};

class Drawings {
public:
    Drawings(fs::path art, Cache& cache) : art(std::move(art)), cache(cache) {}
    Piece Draw(const Cut& cut, const std::string& where);

private:
    struct Dressed;
    std::shared_ptr<const Dressed> Dress(const std::string& drawing, const std::string& look, const std::string& where);

    fs::path art;
    Cache& cache;
    std::mutex mutex;
    std::map<std::string, std::shared_ptr<const Dressed>> dressed;
};

} // namespace Pack
