// From a text to placed glyphs: faces, shaping, line breaks, the best size.

#include "engine/system/log.h"
#include "engine/text/font_faces.h"
#include "engine/text/rich_text.h"

#include <raqm.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/utf16.h>

namespace Engine {

namespace {

struct ShapedGlyph {
    FontFace* face;
    uint32_t index;
    float advance;
    Vec2 offset; // both in parts of the font size
    size_t letter;
};

// Letters from, to (without it).
struct Span {
    size_t from = 0, to = 0;
    float width = 0; // at font size 1
};

// Korean and the Japanese of children's books have spaces between words: their syllables stay together.
bool IsSyllable(char32_t code) { return (code >= 0x3041 && code <= 0x30ff) || (code >= 0xac00 && code <= 0xd7a3); }

class Shaper {
public:
    Shaper(const std::string& text, const TextStyle& style) : letters(ReadLetters(text, style)) {
        const auto font = style.font && !style.font->files.empty() ? style.font : Font::Named("text");
        if (font) faces = FacesOf(*font);
        if (faces.empty()) {
            letters.clear();
            return;
        }
        ChooseFaces();
        FindBreaks();
        FindDirection();
        Measure();
    }

    std::vector<ShapedGlyph> Shape(size_t from, size_t to) const {
        std::vector<ShapedGlyph> glyphs;
        if (from >= to) return glyphs;
        std::vector<uint32_t> codes;
        for (size_t i = from; i < to; ++i) codes.push_back(letters[i].code);
        std::unique_ptr<raqm_t, decltype(&raqm_destroy)> shaping(raqm_create(), raqm_destroy);
        raqm_t* raqm = shaping.get();
        raqm_set_text(raqm, codes.data(), codes.size());
        raqm_set_par_direction(raqm, isRightToLeft ? RAQM_DIRECTION_RTL : RAQM_DIRECTION_DEFAULT);
        raqm_set_freetype_load_flags(raqm, FT_LOAD_NO_HINTING);
        for (size_t i = from; i < to;) {
            size_t end = i + 1;
            while (end < to && chosen[end] == chosen[i]) ++end;
            chosen[i]->PrepareShaping();
            raqm_set_freetype_face_range(raqm, chosen[i]->handle, i - from, end - i);
            i = end;
        }
        size_t count = 0;
        const raqm_glyph_t* shaped = raqm_layout(raqm) ? raqm_get_glyphs(raqm, &count) : nullptr;
        constexpr float Em = 64 * FontFace::ShapingPixels;
        for (size_t i = 0; shaped && i < count; ++i) {
            const auto& g = shaped[i];
            const size_t letter = from + g.cluster;
            const float size = letters[letter].size / Em;
            glyphs.push_back({chosen[letter],
                              g.index,
                              float(g.x_advance) * size,
                              {float(g.x_offset) * size, float(g.y_offset) * size},
                              letter});
        }
        return glyphs;
    }

    // Lines for that font size; breaksWord tells whether a word was too long for one.
    std::vector<Span> Lines(float fontSize, float width, bool wrap, bool* breaksWord = nullptr) const {
        std::vector<Span> lines;
        const float room = wrap && fontSize > 0 ? width / fontSize + 1e-3f : INFINITY;
        Span line;
        size_t lastBreak = 0; // behind the letter before which a line may begin
        float x = 0, widthAtBreak = 0;
        auto end = [&](size_t to, float w) {
            lines.push_back({line.from, to, w});
            line.from = lastBreak = to;
        };
        for (size_t i = 0; i < letters.size(); ++i) {
            if (letters[i].code == '\n') {
                end(i, x);
                line.from = lastBreak = i + 1;
                x = 0;
                continue;
            }
            if (i > line.from && mayBreak[i]) {
                lastBreak = i;
                widthAtBreak = x;
            }
            const bool isSpace = u_isWhitespace(UChar32(letters[i].code));
            if (!isSpace && i > line.from && x + advances[i] > room && advances[i] > 0) {
                if (lastBreak > line.from) {
                    const size_t at = lastBreak;
                    end(at, widthAtBreak);
                    x = 0;
                    for (size_t k = at; k < i; ++k) x += advances[k];
                } else {
                    if (breaksWord) *breaksWord = true;
                    end(i, x);
                    x = 0;
                }
            }
            x += advances[i];
        }
        end(letters.size(), x);
        for (auto& l : lines) TrimEnd(l);
        return lines;
    }

    std::vector<Letter> letters;
    std::vector<FontFace*> faces;
    bool isRightToLeft = false;

private:
    void ChooseFaces() {
        for (auto& letter : letters) {
            const auto code = letter.code;
            const bool joins = !u_isalpha(UChar32(code)); // marks, digits and spaces look like the word before
            FontFace* before = chosen.empty() ? nullptr : chosen.back();
            if (joins && before && (code < ' ' || before->Has(code))) {
                chosen.push_back(before);
                continue;
            }
            const auto found = std::find_if(faces.begin(), faces.end(), [&](auto* face) { return face->Has(code); });
            chosen.push_back(found == faces.end() ? faces.front() : *found);
        }
    }

    void FindBreaks() {
        mayBreak.assign(letters.size() + 1, false);
        std::u16string units;
        std::vector<size_t> letterAt;
        for (size_t i = 0; i < letters.size(); ++i) {
            const UChar32 code = UChar32(letters[i].code);
            if (code > 0xffff) {
                units += char16_t(U16_LEAD(code));
                letterAt.push_back(i);
            }
            units += char16_t(code > 0xffff ? U16_TRAIL(code) : code);
            letterAt.push_back(i);
        }
        letterAt.push_back(letters.size());
        // One iterator serves all: to open one reads its rules.
        static UBreakIterator* const iterator = [] {
            UErrorCode error = U_ZERO_ERROR;
            UBreakIterator* made = ubrk_open(UBRK_LINE, "en", nullptr, 0, &error);
            if (U_FAILURE(error)) throw std::runtime_error(std::string("no line breaks: ") + u_errorName(error));
            return made;
        }();
        UErrorCode error = U_ZERO_ERROR;
        ubrk_setText(iterator, units.data(), int32_t(units.size()), &error);
        for (int32_t at = ubrk_first(iterator); at != UBRK_DONE; at = ubrk_next(iterator)) {
            mayBreak[letterAt[size_t(at)]] = true;
        }
        for (size_t i = 1; i < letters.size(); ++i) {
            if (IsSyllable(letters[i - 1].code) && IsSyllable(letters[i].code)) mayBreak[i] = false;
        }
    }

    // That of the first letter that has one
    void FindDirection() {
        for (auto& letter : letters) {
            const UCharDirection direction = u_charDirection(UChar32(letter.code));
            isRightToLeft = direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC;
            if (isRightToLeft || direction == U_LEFT_TO_RIGHT) return;
        }
    }

    void Measure() {
        advances.assign(letters.size(), 0);
        for (size_t from = 0; from < letters.size();) {
            size_t to = from;
            while (to < letters.size() && letters[to].code != '\n') ++to;
            for (auto& glyph : Shape(from, to)) advances[glyph.letter] += glyph.advance;
            from = to + 1;
        }
    }

    void TrimEnd(Span& line) const {
        while (line.to > line.from && u_isWhitespace(UChar32(letters[line.to - 1].code))) {
            line.width -= advances[--line.to];
        }
    }

    std::vector<FontFace*> chosen; // one a letter
    std::vector<float> advances;   // of a cluster, at its first letter
    std::vector<bool> mayBreak;    // before the letter
};

// Where the lines stand under each other.
struct Column {
    float lineStep, height;

    Column(const FontFace& face, float fontSize, float lineSpacing, size_t lines)
        : lineStep(face.LineHeight() * fontSize * lineSpacing),
          height((face.Ascent() + face.Descent()) * fontSize + lineStep * float(lines - 1)) {}
};

float BestSize(const Shaper& shaper, const TextStyle& style, Vec2 box) {
    auto fits = [&](float size) {
        bool breaksWord = false;
        const auto lines = shaper.Lines(size, box.x, style.wrap, &breaksWord);
        if (breaksWord || Column(*shaper.faces[0], size, style.lineSpacing, lines.size()).height > box.y) return false;
        return std::all_of(lines.begin(), lines.end(), [&](auto& l) { return l.width * size <= box.x + 0.01f; });
    };
    if (style.minSize >= style.fontSize || fits(style.fontSize)) return style.fontSize;
    int low = int(std::ceil(style.minSize)), high = std::max(low, int(style.fontSize));
    while (low < high) { // the largest that fits lies from low to high
        const int middle = (low + high + 1) / 2;
        fits(float(middle)) ? low = middle : high = middle - 1;
    }
    return float(low);
}

float Share(int place) { return float(place) / 2; }

int RasterSize(float pixels) {
    // A little more than is shown: the linear filter then gives crisp edges at any place between two pixels.
    constexpr float More = 1.5f, Smallest = 10, Largest = 220;
    return int(std::lround(std::clamp(pixels * More, Smallest, std::max(Largest, pixels))));
}

int VisibleUnits(const Shaper& shaper, const std::vector<Span>& lines, const Column& column, float boxHeight) {
    size_t fitting = lines.size();
    if (column.lineStep > 0 && column.height > boxHeight + 0.01f) {
        const float over = std::ceil((column.height - boxHeight - 0.01f) / column.lineStep);
        fitting = over >= float(lines.size()) ? 0 : lines.size() - size_t(over);
    }
    if (fitting == 0 || shaper.letters.empty()) return 0;
    const size_t end = fitting == lines.size() ? shaper.letters.size() : lines[fitting].from;
    const auto& last = shaper.letters[end - 1];
    return last.place + (last.code > 0xffff ? 2 : 1);
}

} // namespace

TextLayout TextLayout::Make(const std::string& text, const TextStyle& style, Vec2 box, Vec2 pivot, Color color,
                            float pixelsPerUnit) {
    TextLayout layout;
    const Shaper shaper(text, style);
    layout.fontSize = style.fontSize;
    if (shaper.letters.empty()) return layout;
    if (style.bestFit) layout.fontSize = BestSize(shaper, style, box);
    const float size = layout.fontSize;
    const auto lines = shaper.Lines(size, box.x, style.wrap);
    const FontFace& first = *shaper.faces[0];
    const Column column(first, size, style.lineSpacing, lines.size());
    layout.lines = int(lines.size());
    for (auto& line : lines) layout.size.x = std::max(layout.size.x, line.width * size);
    layout.size.y = column.height;
    layout.visibleCharacters = VisibleUnits(shaper, lines, column, box.y);
    if (pixelsPerUnit <= 0) return layout;

    float y =
        -pivot.y * box.y + box.y - (box.y - column.height) * Share(int(style.verticalAlign)) - first.Ascent() * size;
    // Arabic lines begin at the right; a label of one line stays beside its picture.
    const float left = Share(int(style.align)), side = style.wrap && shaper.isRightToLeft ? 1 - left : left;
    for (auto& line : lines) {
        float x = -pivot.x * box.x + (box.x - line.width * size) * side;
        for (auto& shaped : shaper.Shape(line.from, line.to)) {
            const Letter& letter = shaper.letters[shaped.letter];
            const float letterSize = size * letter.size;
            const Glyph& glyph =
                Glyphs::Get(*shaped.face, shaped.index, RasterSize(letterSize * pixelsPerUnit), letter.isBold);
            if (glyph.page) {
                const Vec2 pen = Vec2{x, y} + shaped.offset * size;
                const Vec2 low = pen + glyph.area.Min() * letterSize, high = pen + glyph.area.Max() * letterSize;
                Color tint = letter.color.value_or(color);
                if (letter.color) tint.a *= color.a;
                const uint32_t packed = Pack(tint);
                const Rect& uv = glyph.uv;
                layout.vertices.push_back({low, packed, uv.Min()});
                layout.vertices.push_back({Vec2{low.x, high.y}, packed, {uv.x, uv.y + uv.height}});
                layout.vertices.push_back({high, packed, uv.Max()});
                layout.vertices.push_back({Vec2{high.x, low.y}, packed, {uv.x + uv.width, uv.y}});
                layout.textures.push_back(glyph.page);
                layout.hasOwnColor.push_back(letter.color.has_value());
            }
            x += shaped.advance * size;
        }
        y -= column.lineStep;
    }
    return layout;
}

} // namespace Engine
