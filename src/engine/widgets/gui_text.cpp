// Texts of the immediate-mode GUI. They are named anew in every frame, but laid out once. That goes letter by letter:
// shaping, as the game's own texts have it, would take longer than a frame for the lines of a log.

#include "engine/text/font_faces.h"
#include "engine/text/rich_text.h"
#include "engine/widgets/gui.h"
#include "engine/widgets/gui_letters.h"

#include <ft2build.h>
#include FT_FREETYPE_H

namespace Engine::Gui {

namespace {

// Which glyph a letter has, and how far it moves on, in parts of the letters' size.
struct Sign {
    FontFace* face = nullptr;
    uint32_t glyph = 0;
    float advance = 0;
};

const Sign& SignOf(char32_t code) {
    if (code < ' ') return SignOf(' ');
    static const auto& faces = *new std::vector(FacesOf(*Font::Named("text")));
    static auto& signs = *new std::unordered_map<char32_t, Sign>;
    auto& sign = signs[code];
    if (sign.face || faces.empty()) return sign;
    const auto found = std::ranges::find_if(faces, [&](auto* face) { return face->Has(code); });
    sign.face = found == faces.end() ? faces.front() : *found;
    sign.glyph = FT_Get_Char_Index(sign.face->handle, code);
    sign.face->PrepareShaping();
    if (FT_Load_Glyph(sign.face->handle, sign.glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) == 0)
        sign.advance = float(sign.face->handle->glyph->linearHoriAdvance) / 65536 / FontFace::ShapingPixels;
    return sign;
}

class Print {
public:
    Print(const std::string& text, float width) : letters(ReadLetters(text, {.fontSize = OwnLetters::Size})) {
        if (letters.empty() || !SignOf(' ').face) return;
        lineHeight = SignOf(' ').face->LineHeight() * OwnLetters::Size;
        places.reserve(letters.size());
        Line line;
        float x = 0;
        size_t mayBreak = 0; // the last letter with which a line may begin
        for (size_t i = 0; i < letters.size(); ++i) {
            const char32_t code = letters[i].code;
            if (code >= FirstChinese || (i > 0 && letters[i - 1].code == ' ')) mayBreak = i;
            const float advance = SignOf(code).advance * OwnLetters::Size * letters[i].size;
            if (code == '\n') {
                EndLine(line, i + 1, x);
                x = 0;
            } else if (code != ' ' && x + advance > width && i > line.from) {
                const size_t next = mayBreak > line.from ? mayBreak : i;
                const float moved = next == i ? x : places[next];
                EndLine(line, next, moved);
                for (size_t k = next; k < i; ++k) places[k] -= moved;
                x -= moved;
            }
            places.push_back(x);
            if (code != '\n') x += advance;
        }
        EndLine(line, letters.size(), x);
    }

    Vec2 Size() const { return {width, lineHeight * float(lines.size())}; }

    // Centred, its lines stand in the middle under each other.
    void Put(ImVec2 corner, float zoom = 1, bool isCentred = false) {
        if (glyphs.empty()) DrawGlyphs();
        ImDrawList& list = *ImGui::GetWindowDrawList();
        const float size = OwnLetters::Size * zoom;
        const Texture* page = nullptr;
        for (size_t row = 0; row < lines.size(); ++row) {
            const float left = corner.x + (isCentred ? (width - lines[row].width) / 2 : 0) * zoom;
            const float base =
                corner.y + (float(row) * lineHeight + SignOf(' ').face->Ascent() * OwnLetters::Size) * zoom;
            for (size_t i = lines[row].from; i < lines[row].to; ++i) {
                const Glyph& glyph = glyphs[i];
                if (!glyph.page) continue;
                const float em = size * letters[i].size, x = left + places[i] * zoom;
                const Rect &area = glyph.area, &uv = glyph.uv;
                if (glyph.page.Get() != page) {
                    if (page) list.PopTextureID();
                    list.PushTextureID(glyph.page.Get());
                    page = glyph.page.Get();
                }
                list.PrimReserve(6, 4);
                list.PrimRectUV({x + area.x * em, base - (area.y + area.height) * em},
                                {x + (area.x + area.width) * em, base - area.y * em}, {uv.x, uv.y + uv.height},
                                {uv.x + uv.width, uv.y}, Pack(letters[i].color.value_or(Color::White())));
            }
        }
        if (page) list.PopTextureID();
    }

private:
    static constexpr char32_t FirstChinese = 0x2e80;
    struct Line {
        size_t from = 0, to = 0;
        float width = 0;
    };
    void EndLine(Line& line, size_t next, float x) {
        line.to = next;
        line.width = x;
        width = std::max(width, x);
        lines.push_back(line);
        line = {next};
    }
    // Those of a line that nobody scrolls to are never drawn.
    void DrawGlyphs() {
        for (auto& letter : letters) {
            const Sign& sign = SignOf(letter.code);
            constexpr float More = 1.5f; // gives crisp edges at any place between two pixels
            const int pixels = std::max(10, int(std::lround(OwnLetters::Size * letter.size * Scale() * More)));
            glyphs.push_back(Glyphs::Get(*sign.face, sign.glyph, pixels, letter.isBold));
        }
    }

    std::vector<Letter> letters;
    std::vector<float> places; // of each from the line's start
    std::vector<Glyph> glyphs;
    std::vector<Line> lines;
    float width = 0, lineHeight = 0;
};

// Those of this frame and of the one before.
struct Prints {
    using Key = std::pair<std::string, float>; // the text and its width
    int frame = 0, generation = 0;
    float scale = 0;
    std::map<Key, Print> now, before;

    void Begin() {
        if (std::exchange(frame, ImGui::GetFrameCount()) == ImGui::GetFrameCount()) return;
        before = std::exchange(now, {});
        if (scale == Scale() && generation == Glyphs::Generation()) return;
        before.clear();
        scale = Scale();
        generation = Glyphs::Generation();
    }
};

Print& PrintOf(const std::string& text, float width) {
    static auto& prints = *new Prints;
    prints.Begin();
    Prints::Key key{text, width};
    if (const auto found = prints.now.find(key); found != prints.now.end()) return found->second;
    if (auto known = prints.before.extract(key)) return prints.now.insert(std::move(known)).position->second;
    return prints.now.emplace(std::move(key), Print(text, width)).first->second;
}

} // namespace

Vec2 Measure(const std::string& text, float width) { return PrintOf(text, width).Size(); }

void Write(const std::string& text, ImVec2 corner, float width) { PrintOf(text, width).Put(corner); }

void WriteInside(const std::string& text, ImVec2 low, ImVec2 high) {
    Print& print = PrintOf(text, INFINITY);
    const Vec2 size = print.Size(), room{high.x - low.x, high.y - low.y};
    const float zoom = std::min({1.0f, room.x / size.x, room.y / size.y});
    print.Put({low.x + (room.x - size.x * zoom) / 2, low.y + (room.y - size.y * zoom) / 2}, zoom, true);
}

void Label(const std::string& text, float width) {
    if (width <= 0) width = ImGui::GetContentRegionAvail().x;
    const ImVec2 corner = ImGui::GetCursorScreenPos();
    const Vec2 size = Measure(text, width);
    ImGui::Dummy({size.x, size.y});
    if (ImGui::IsItemVisible()) Write(text, corner, width);
}

} // namespace Engine::Gui
