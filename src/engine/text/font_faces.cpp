#include "engine/text/font_faces.h"

#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/log.h"

#include <fmt/format.h>
#include <ft2build.h>
#include <map>
#include <nlohmann/json.hpp>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace Engine {

namespace {

int generation = 0;

std::string& Language() {
    static auto& language = *new std::string(Application::Get().language);
    return language;
}

FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0) throw std::runtime_error("FreeType doesn't start");
        return made;
    }();
    return library;
}

// A collection holds one face for each way of writing the Chinese characters.
int IndexInCollection(const std::string& file) {
    if (!file.ends_with(".ttc")) return 0;
    const std::string& language = Language();
    constexpr std::pair<std::string_view, int> faces[] = {{"ja", 0},      {"ko", 1},    {"zh_TW", 3},
                                                          {"zh_Hant", 3}, {"zh_HK", 4}, {"zh_MO", 4}};
    for (auto& [start, index] : faces) {
        if (language.starts_with(start)) return index;
    }
    return 2;
}

FontFace* Open(const std::string& file) {
    static auto& opened = *new std::map<std::pair<std::string, int>, std::unique_ptr<FontFace>>;
    auto [found, isNew] = opened.try_emplace({file, IndexInCollection(file)});
    if (isNew) {
        FT_Face handle = nullptr;
        if (FT_New_Face(Library(), file.c_str(), found->first.second, &handle) == 0 && FT_IS_SCALABLE(handle)) {
            found->second = std::make_unique<FontFace>(handle);
        } else {
            Log::Error(fmt::format("the font \"{}\" can't be read", file));
        }
    }
    return found->second.get();
}

FontChains ReadChains() {
    const auto folder = Application::Get().content / "fonts";
    const auto text = Files::Read(folder / "fonts.json");
    if (!text) return InstalledFonts();
    try {
        FontChains chains = nlohmann::json::parse(*text).get<FontChains>();
        for (auto& [name, files] : chains) {
            for (auto& file : files) file.path = (folder / file.path).string();
        }
        return chains;
    } catch (const std::exception& error) {
        Log::Exception((folder / "fonts.json").string(), error);
        return InstalledFonts();
    }
}

} // namespace

FontChains InstalledFonts() {
    const std::string folder = "/usr/share/fonts/";
    // Cherry Bomb sets the dot of "ộ" and "ậ" above them and draws "đ" wrongly.
    const FontFile cherryBomb{folder + "opentype/cherrybomb/CherryBomb-Regular.otf", {"vi"}};
    const std::vector<FontFile> text{{folder + "truetype/quicksand/Quicksand-Bold.ttf"},
                                     {folder + "truetype/noto/NotoSans-Bold.ttf"},
                                     {folder + "truetype/noto/NotoSansArabic-Bold.ttf"},
                                     {folder + "truetype/noto/NotoSansThai-Bold.ttf"},
                                     {folder + "opentype/noto/NotoSansCJK-Bold.ttc"}};
    FontChains chains{{"title", {cherryBomb}}, {"text", {}}};
    for (auto& [name, files] : chains) files.insert(files.end(), text.begin(), text.end());
    return chains;
}

void OpenFontFiles() {
    for (auto& [name, files] : ReadChains()) {
        for (auto& file : files) Open(file.path);
    }
}

Ptr<Font> Font::Named(const std::string& name) {
    static auto& fonts = *new std::map<std::string, Ptr<Font>>;
    if (fonts.empty()) {
        for (auto& [chain, files] : ReadChains()) {
            auto font = New<Font>();
            font->name = chain;
            font->files = files;
            fonts[chain] = font;
        }
    }
    const auto found = fonts.find(name);
    return found == fonts.end() ? fonts["text"] : found->second;
}

size_t Font::Bytes() const {
    size_t bytes = 0;
    for (auto& file : files) bytes += sizeof(file) + file.path.size();
    return bytes;
}

void Font::SetLanguage(const std::string& language) {
    if (Language() == language) return;
    Language() = language;
    ++generation;
}

std::vector<FontFace*> FacesOf(const Font& font) {
    std::vector<FontFace*> faces;
    auto isOurs = [](const std::string& language) { return Language().starts_with(language); };
    for (auto& file : font.files) {
        if (std::ranges::any_of(file.notFor, isOurs)) continue;
        if (auto* face = Open(file.path)) faces.push_back(face);
    }
    return faces;
}

// Faces

float FontFace::Ascent() const { return float(handle->ascender) / handle->units_per_EM; }
float FontFace::Descent() const { return -float(handle->descender) / handle->units_per_EM; }
float FontFace::LineHeight() const { return float(handle->height) / handle->units_per_EM; }
bool FontFace::Has(char32_t character) const { return FT_Get_Char_Index(handle, character) != 0; }
void FontFace::PrepareShaping() const { FT_Set_Pixel_Sizes(handle, 0, ShapingPixels); }

// Glyphs

namespace {

constexpr int PageSize = 1024, MostPages = 6;

// Rows of glyphs, filled from the bottom.
struct Page {
    Pixels pixels{PageSize, PageSize, Pixel{0, 0, 0, 255}};
    Ptr<Texture> texture;
    int x = 0, y = 0, rowHeight = 0;

    Page() : texture(New<Texture>()) {
        texture->name = "glyphs";
        texture->isCoverage = true;
        texture->SetPixels(pixels);
    }

    bool Reserve(int width, int height) {
        if (x + width > PageSize) {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (y + height > PageSize) return false;
        rowHeight = std::max(rowHeight, height);
        return true;
    }
};

struct Atlas {
    std::vector<std::unique_ptr<Page>> pages;
    std::map<std::tuple<const FontFace*, uint32_t, int, bool>, Glyph> glyphs;

    Page& RoomFor(int width, int height) {
        if (!pages.empty() && pages.back()->Reserve(width, height)) return *pages.back();
        if (pages.size() == MostPages) {
            pages.clear(); // texts that show them hold them until they are laid out again
            glyphs.clear();
            ++generation;
        }
        pages.push_back(std::make_unique<Page>());
        pages.back()->Reserve(width, height);
        return *pages.back();
    }
};

Glyph Draw(Atlas& atlas, const FontFace& face, uint32_t index, int size, bool isBold) {
    FT_Set_Pixel_Sizes(face.handle, 0, FT_UInt(size));
    if (FT_Load_Glyph(face.handle, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
    const FT_GlyphSlot slot = face.handle->glyph;
    if (isBold && slot->format == FT_GLYPH_FORMAT_OUTLINE) FT_Outline_Embolden(&slot->outline, size * 64 / 24);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return {};
    const FT_Bitmap& bitmap = slot->bitmap;
    const int width = int(bitmap.width) + 2, height = int(bitmap.rows) + 2; // an empty pixel on each side
    if (width == 2 || height == 2 || width > PageSize || height > PageSize) return {};

    Page& page = atlas.RoomFor(width, height);
    for (int row = 0; row < int(bitmap.rows); ++row) {
        const uint8_t* from = bitmap.buffer + ptrdiff_t(row) * bitmap.pitch;
        Pixel* to = &page.pixels.At(page.x + 1, page.y + height - 2 - row);
        for (unsigned column = 0; column < bitmap.width; ++column) to[column].r = from[column];
    }
    page.texture->Update(page.pixels, page.x, page.y, width, height);
    const float em = float(size), whole = PageSize;
    Glyph glyph{page.texture,
                {float(page.x) / whole, float(page.y) / whole, float(width) / whole, float(height) / whole},
                {float(slot->bitmap_left - 1) / em, float(slot->bitmap_top - int(bitmap.rows) - 1) / em,
                 float(width) / em, float(height) / em}};
    page.x += width;
    return glyph;
}

} // namespace

const Glyph& Glyphs::Get(FontFace& face, uint32_t index, int pixels, bool isBold) {
    static auto& atlas = *new Atlas;
    const std::tuple key{&face, index, pixels, isBold};
    if (auto found = atlas.glyphs.find(key); found != atlas.glyphs.end()) return found->second;
    Glyph glyph = Draw(atlas, face, index, pixels, isBold); // may empty the atlas first
    return atlas.glyphs[key] = std::move(glyph);
}

int Glyphs::Generation() { return generation; }

} // namespace Engine
