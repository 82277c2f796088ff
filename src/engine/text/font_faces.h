#pragma once
// The font files behind a Font, and the atlas of the glyphs that were drawn from them.

#include "engine/text/text.h"

#include <map>
#include <nlohmann/json.hpp>

typedef struct FT_FaceRec_* FT_Face;

namespace Engine {

class FontFace {
public:
    explicit FontFace(FT_Face handle) : handle(handle) {}
    FT_Face handle;
    // Of the font size, above and below the base line
    float Ascent() const;
    float Descent() const; // positive
    float LineHeight() const;
    bool Has(char32_t character) const;

    // Shaping measures at one size, whatever was drawn last.
    static constexpr int ShapingPixels = 64;
    void PrepareShaping() const;
};

// Font files by the name of their chain.
using FontChains = std::map<std::string, std::vector<FontFile>>;
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(FontFile, path, notFor)
// Where Debian's packages put them: for the packer, and for a program without packed content.
FontChains InstalledFonts();

// Opens every font of the game ahead, on any thread, as long as nobody else uses fonts.
void OpenFontFiles();
// The files that can be opened and serve the language, in order; never empty unless no font is installed at all.
std::vector<FontFace*> FacesOf(const Font& font);

struct Glyph {
    Ptr<Texture> page; // nothing for a blank one
    Rect uv, area;     // the area in parts of the font size, from the pen
};

namespace Glyphs {
const Glyph& Get(FontFace& face, uint32_t index, int pixels, bool isBold);
// Grows when the pages were full and begun anew, and when the language changes: then all text is laid out again.
int Generation();
} // namespace Glyphs

} // namespace Engine
