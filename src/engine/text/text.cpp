#include "engine/text/text.h"

#include "engine/text/font_faces.h"

namespace Engine {

// Effects

namespace {

// Copies of all glyphs behind them, in one colour.
void PutBehind(std::vector<Vertex>& quads, const std::vector<Vec2>& offsets, Color color) {
    std::vector<Vertex> all;
    all.reserve(quads.size() * (offsets.size() + 1));
    for (Vec2 offset : offsets) {
        for (Vertex vertex : quads) {
            vertex.position += offset;
            vertex.color = Pack(color * Color{1, 1, 1, float(vertex.color >> 24) / 255});
            all.push_back(vertex);
        }
    }
    all.insert(all.end(), quads.begin(), quads.end());
    quads = std::move(all);
}

} // namespace

void Shadow::Modify(std::vector<Vertex>& quads, Rect area) { PutBehind(quads, {distance}, color); }

void Outline::Modify(std::vector<Vertex>& quads, Rect area) {
    constexpr float Slant = 0.7071f;
    const Vec2 d = distance, s = d * Slant;
    PutBehind(quads, {{d.x, 0}, {s.x, s.y}, {0, d.y}, {-s.x, s.y}, {-d.x, 0}, {-s.x, -s.y}, {0, -d.y}, {s.x, -s.y}},
              color);
}

// Text

TextStyle Text::Style() const {
    return {font, fontSize, lineSpacing, align, verticalAlign, wrap, isRich, bestFit, minSize};
}

Vec2 Text::PreferredSize() const {
    TextStyle style = Style();
    style.bestFit = false;
    const float width = sceneObject->GetRect().width;
    Seen now{ShownText(), style, {width, INFINITY}};
    if (now == measuredFor) return measured; // fitters ask in every frame
    measured = TextLayout::Make(now.text, style, now.box, {}, {}, 0).size;
    if (wrap) {
        style.wrap = false;
        measured.x = TextLayout::Make(now.text, style, {}, {}, {}, 0).size.x;
    }
    measuredFor = std::move(now);
    return measured;
}

void Text::LayOut(float pixelsPerUnit) {
    const Rect area = sceneObject->GetRect();
    Seen now{ShownText(), Style(), area.Size(), sceneObject->Pivot(), pixelsPerUnit, Glyphs::Generation()};
    if (now != seen) {
        layout = TextLayout::Make(now.text, now.style, now.box, now.pivot, color, pixelsPerUnit);
        now.glyphs = Glyphs::Generation();
        seen = std::move(now);
        shownColor = color;
    } else if (shownColor != color) {
        const uint32_t packed = Pack(color);
        for (size_t i = 0; i < layout.vertices.size(); ++i) {
            uint32_t& vertex = layout.vertices[i].color;
            vertex = layout.hasOwnColor[i / 4] ? (vertex & 0xffffff) | (packed & 0xff000000) : packed;
        }
        shownColor = color;
    }
}

void Text::Draw(Painter& painter) {
    const Matrix& toWorld = sceneObject->ToWorld();
    // The scale counts in steps, so that a growing text isn't drawn anew in each frame.
    constexpr float Step = 1.25f;
    const float scale = std::hypot(toWorld.m[1], toWorld.m[5]) * painter.GetView().PixelsPerUnit();
    if (scale <= 0 || (color.a <= 0 && layout.vertices.empty())) return;
    LayOut(std::pow(Step, std::ceil(std::log(scale) / std::log(Step) - 0.01f)));
    if (layout.vertices.empty()) return;

    const std::vector<Vertex>* quads = &layout.vertices;
    std::vector<Vertex> changed;
    for (auto& effect : sceneObject->GetComponents<MeshEffect>()) {
        if (!effect->IsActiveAndEnabled()) continue;
        if (changed.empty()) changed = layout.vertices;
        effect->Modify(changed, sceneObject->GetRect());
        quads = &changed;
    }
    const float before = painter.alpha;
    painter.alpha *= fadedAlpha;
    DrawGlyphs(painter, toWorld, *quads, layout.textures, material);
    painter.alpha = before;
}

void DrawGlyphs(Painter& painter, const Matrix& toWorld, const std::vector<Vertex>& quads,
                const std::vector<Ptr<Texture>>& textures, const Ptr<Material>& material) {
    constexpr size_t Most = 4096; // indices have 16 bits
    const size_t count = quads.size() / 4;
    std::vector<Vertex> part;
    std::vector<uint16_t> indices;
    for (size_t from = 0; from < count;) {
        const Ptr<Texture>& texture = textures[from % textures.size()];
        size_t to = from;
        indices.clear();
        for (; to < count && to - from < Most && textures[to % textures.size()] == texture; ++to) {
            const auto first = uint16_t((to - from) * 4);
            for (int i : {0, 1, 2, 2, 3, 0}) indices.push_back(uint16_t(first + i));
        }
        const bool isAll = from == 0 && to == count;
        if (!isAll) part.assign(quads.begin() + ptrdiff_t(from * 4), quads.begin() + ptrdiff_t(to * 4));
        painter.Mesh(toWorld, isAll ? quads : part, indices, texture, material);
        from = to;
    }
}

} // namespace Engine
