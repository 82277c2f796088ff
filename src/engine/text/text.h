#pragma once
// Text in every language of the game: shaped, broken into lines and drawn from a glyph atlas.

#include "engine/drawing/graphic.h"

namespace Engine {

enum class Align { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };

struct FontFile {
    std::string path;
    std::vector<std::string> notFor; // languages that can't be read in it
};

// A chain of font files: a character that the first lacks is taken from the next.
class Font : public Asset {
public:
    SHARED_TYPE(Font, Asset)
    std::vector<FontFile> files;
    size_t Bytes() const override;
    static Ptr<Font> Named(const std::string& name); // "title" or "text"; any other name gives "text"
    // "zh_TW": which files serve, and which forms of the Chinese characters are shown. At first the device's.
    static void SetLanguage(const std::string& language);
};

struct TextStyle {
    Ptr<Font> font; // nothing: "text"
    float fontSize = 36;
    float lineSpacing = 1;
    Align align = Align::Center;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    bool wrap = true;     // breaks lines at the width
    bool isRich = true;   // <b>, <color=#RRGGBB>, <color=red>, <size=40>
    bool bestFit = false; // the largest size that fits, from minSize to fontSize
    float minSize = 10;
    bool operator==(const TextStyle&) const = default;
};

// Text laid out in a box: for labels, and for who measures.
struct TextLayout {
    std::vector<Vertex> vertices;       // four a glyph, y up, from the box's pivot
    std::vector<Ptr<Texture>> textures; // one a glyph
    std::vector<bool> hasOwnColor;      // one a glyph: coloured by a tag
    Vec2 size;                          // of the text itself
    int lines = 0;
    int visibleCharacters = 0; // UTF-16 units that fit
    float fontSize = 0;        // in use, after the best fit
    // The glyphs are drawn for that many pixels a unit; 0 only measures.
    static TextLayout Make(const std::string& text, const TextStyle& style, Vec2 box, Vec2 pivot, Color color = {},
                           float pixelsPerUnit = 1);
};

// Glyphs of a layout, as effects may have changed them.
void DrawGlyphs(Painter& painter, const Matrix& toWorld, const std::vector<Vertex>& quads,
                const std::vector<Ptr<Texture>>& textures, const Ptr<Material>& material = nullptr);

// A mesh effect on the same object may rewrite the glyphs, or put whole copies of all of them behind or before them; in
// component order.
class MeshEffect : public Component {
public:
    SHARED_TYPE(MeshEffect, Component)
    virtual void Modify(std::vector<Vertex>& quads, Rect area) {} // four vertices a quad
};

class Shadow : public MeshEffect {
public:
    SHARED_TYPE(Shadow, MeshEffect, color, distance)
    Color color{0.23f, 0.08f, 0.21f, 0.5f};
    Vec2 distance{2, -3};
    void Modify(std::vector<Vertex>& quads, Rect area) override;
};

class Outline : public Shadow {
public:
    SHARED_TYPE(Outline, Shadow)
    void Modify(std::vector<Vertex>& quads, Rect area) override;
};

class Text : public Graphic {
public:
    SHARED_TYPE(Text, Graphic, text, font, fontSize, lineSpacing, align, verticalAlign, wrap, isRich, bestFit, minSize)
    std::string text;
    Ptr<Font> font;
    float fontSize = 36, lineSpacing = 1;
    Align align = Align::Center;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    bool wrap = true, isRich = true, bestFit = false;
    float minSize = 10;

    Vec2 PreferredSize() const; // the width in one line, and the height for the present width when it wraps
    void Draw(Painter& painter) override;

protected:
    virtual std::string ShownText() const { return text; }

private:
    // What the layout was made for.
    struct Seen {
        std::string text;
        TextStyle style;
        Vec2 box, pivot;
        float pixelsPerUnit = 0;
        int glyphs = -1;
        bool operator==(const Seen&) const = default;
    };
    TextStyle Style() const;
    void LayOut(float pixelsPerUnit);

    Seen seen;
    mutable Seen measuredFor;
    mutable Vec2 measured;
    Color shownColor;
    TextLayout layout;
};

} // namespace Engine
