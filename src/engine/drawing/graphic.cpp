#include "engine/drawing/graphic.h"

#include "engine/drawing/page.h"
#include "engine/system/frame.h"
#include "engine/system/time.h"

#include <numbers>

namespace Engine {

namespace {

// Sprites of an atlas have transparent pixels around them. One of them drawn along smooths the edges.
float Margin(const Sprite& sprite) {
    const auto& texture = sprite.texture;
    return texture && sprite.rect.Size() != Vec2{float(texture->Width()), float(texture->Height())} ? 1 : 0;
}

// The area and the part of the texture for a whole sprite, or for plain colour.
struct Placed {
    Rect area, uv{0, 0, 1, 1};

    Placed(const Sprite* sprite, Rect to) : area(to) {
        if (!sprite) return;
        uv = sprite->Uv();
        const float margin = Margin(*sprite);
        if (margin == 0 || sprite->rect.width <= 0 || sprite->rect.height <= 0) return;
        auto grow = [&](Rect& r) {
            const Vec2 by = r.Size() * Vec2{margin / sprite->rect.width, margin / sprite->rect.height};
            r = {r.x - by.x, r.y - by.y, r.width + 2 * by.x, r.height + 2 * by.y};
        };
        grow(area);
        grow(uv);
    }
};

// Four lines in an area and in the texture that cut a sprite into its nine parts, along one axis.
struct Cuts {
    std::array<float, 4> at, uv;

    Cuts(float start, float length, float texture, float from, float size, float low, float high, float margin) {
        const float scale = low + high > length ? length / (low + high) : 1;
        at = {start - margin * scale, start + low * scale, start + length - high * scale,
              start + length + margin * scale};
        uv = {from - margin, from + low, from + size - high, from + size + margin};
        for (float& u : uv) u /= texture;
    }
};

void DrawSliced(Painter& painter, const Matrix& toWorld, const Sprite& sprite, Rect area, Color color,
                const Ptr<Material>& material) {
    const float margin = Margin(sprite);
    const Rect &r = sprite.rect, &b = sprite.border;
    const Cuts x(area.x, area.width, float(sprite.texture->Width()), r.x, r.width, b.x, b.width, margin);
    const Cuts y(area.y, area.height, float(sprite.texture->Height()), r.y, r.height, b.y, b.height, margin);
    for (size_t row = 0; row < 3; ++row) {
        for (size_t column = 0; column < 3; ++column) {
            const Rect part{x.at[column], y.at[row], x.at[column + 1] - x.at[column], y.at[row + 1] - y.at[row]};
            const Rect uv{x.uv[column], y.uv[row], x.uv[column + 1] - x.uv[column], y.uv[row + 1] - y.uv[row]};
            if (part.width > 0 && part.height > 0) { painter.Quad(toWorld, part, uv, color, sprite.texture, material); }
        }
    }
}

void DrawTiled(Painter& painter, const Matrix& toWorld, const Sprite& sprite, Rect area, Color color,
               const Ptr<Material>& material) {
    const Vec2 tile = sprite.rect.Size();
    if (tile.x < 1 || tile.y < 1) return;
    const Rect whole = sprite.Uv();
    for (float y = 0; y < area.height; y += tile.y) {
        for (float x = 0; x < area.width; x += tile.x) {
            const Vec2 size{std::min(tile.x, area.width - x), std::min(tile.y, area.height - y)};
            painter.Quad(toWorld, {area.x + x, area.y + y, size.x, size.y},
                         {whole.x, whole.y, whole.width * size.x / tile.x, whole.height * size.y / tile.y}, color,
                         sprite.texture, material);
        }
    }
}

// A pie that begins at the top: corners and cut of a rectangle.
std::vector<Vec2> Pie(float amount, bool isLeftward) {
    auto onEdge = [&](float turn) {
        const float angle = turn * 2 * std::numbers::pi_v<float>;
        Vec2 p{std::sin(angle), std::cos(angle)};
        p = p / std::max(std::abs(p.x), std::abs(p.y));
        return Vec2{isLeftward ? -p.x : p.x, p.y} * 0.5f + Vec2{0.5f, 0.5f};
    };
    std::vector<Vec2> points{{0.5f, 0.5f}, onEdge(0)};
    for (float corner : {0.125f, 0.375f, 0.625f, 0.875f}) {
        if (corner < amount) points.push_back(onEdge(corner));
    }
    points.push_back(onEdge(amount));
    return points;
}

void DrawPie(Painter& painter, const Matrix& toWorld, const Placed& placed, float amount, bool isLeftward, Color color,
             const Ptr<Texture>& texture, const Ptr<Material>& material) {
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    for (Vec2 p : Pie(amount, isLeftward)) {
        vertices.push_back(
            {placed.area.Min() + placed.area.Size() * p, Pack(color), placed.uv.Min() + placed.uv.Size() * p});
    }
    for (uint16_t i = 2; i < vertices.size(); ++i) indices.insert(indices.end(), {0, uint16_t(i - 1), i});
    painter.Mesh(toWorld, vertices, indices, texture, material);
}

void CutOff(float& start, float& length, float amount, bool fromEnd) {
    if (fromEnd) start += length * (1 - amount);
    length *= amount;
}

Color Faded(const Graphic& graphic) { return graphic.color * Color{1, 1, 1, graphic.fadedAlpha}; }

Rect Fitted(Rect area, Vec2 size, Vec2 pivot) {
    if (size.x <= 0 || size.y <= 0) return area;
    const float scale = std::min(area.width / size.x, area.height / size.y);
    const Vec2 to = size * scale;
    const Vec2 at = area.Min() + (area.Size() - to) * pivot;
    return {at.x, at.y, to.x, to.y};
}

Rect ShownArea(const Image& image) {
    const Rect area = image.sceneObject->GetRect();
    return image.keepAspect && image.sprite ? Fitted(area, image.sprite->rect.Size(), image.sceneObject->Pivot())
                                            : area;
}

} // namespace

void Image::SetNativeSize() {
    if (sprite) sceneObject->SetSize(sprite->rect.Size());
}

void Image::Draw(Painter& painter) {
    if (sprite && !sprite->texture) return; // its picture is still to come
    const Matrix& toWorld = sceneObject->ToWorld();
    const Rect area = ShownArea(*this);
    const Color faded = Faded(*this);
    if (sprite && kind == ImageKind::Tiled) { return DrawTiled(painter, toWorld, *sprite, area, faded, material); }
    if (sprite && kind != ImageKind::Filled && sprite->border != Rect()) {
        return DrawSliced(painter, toWorld, *sprite, area, faded, material);
    }
    Placed placed(sprite.Get(), area);
    const Ptr<Texture> texture = sprite ? sprite->texture : nullptr;
    const float amount = std::clamp(fillAmount, 0.0f, 1.0f);
    if (kind == ImageKind::Filled && amount < 1) {
        if (amount == 0) return;
        if (fill == FillKind::Radial360) {
            return DrawPie(painter, toWorld, placed, amount, fillFromEnd, faded, texture, material);
        }
        const bool isFlat = fill == FillKind::Horizontal;
        for (Rect* cut : {&placed.area, &placed.uv}) {
            isFlat ? CutOff(cut->x, cut->width, amount, fillFromEnd) : CutOff(cut->y, cut->height, amount, fillFromEnd);
        }
    }
    painter.Quad(toWorld, placed.area, placed.uv, faded, texture, material);
}

bool Image::IsHit(Vec2 local) const {
    if (!Graphic::IsHit(local)) return false;
    if (minimumHitAlpha <= 0 || !sprite || !sprite->texture) return true;
    const Rect area = ShownArea(*this);
    if (!area.Contains(local)) return false;
    const Pixels& pixels = sprite->texture->GetPixels();
    const Vec2 at = sprite->rect.Min() +
                    sprite->rect.Size() * Vec2{(local.x - area.x) / area.width, (local.y - area.y) / area.height};
    const int x = int(at.x), y = int(at.y);
    if (x < 0 || y < 0 || x >= pixels.width || y >= pixels.height) return false;
    return float(pixels.At(x, y).a) >= minimumHitAlpha * 255;
}

void RawImage::Draw(Painter& painter) {
    painter.Quad(sceneObject->ToWorld(), sceneObject->GetRect(), uv, Faded(*this), texture, material);
}

// Sprites in the world

Rect SpriteRenderer::LocalBounds() const {
    if (!sprite) return {};
    const Vec2 full = size == Vec2() ? sprite->WorldSize() : size;
    return {-sprite->pivot.x * full.x, -sprite->pivot.y * full.y, full.x, full.y};
}

void SpriteRenderer::Draw(Painter& painter) {
    if (!sprite || !sprite->texture) return;
    const Placed placed(sprite.Get(), LocalBounds());
    painter.Quad(sceneObject->ToWorld(), placed.area, placed.uv, color, sprite->texture, material);
}

Rect SpriteRenderer::WorldBounds() const {
    const Rect local = LocalBounds();
    const Matrix& toWorld = sceneObject->ToWorld();
    Vec2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};
    for (Vec2 corner : {local.Min(), local.Max(), Vec2{local.x, local.Max().y}, Vec2{local.Max().x, local.y}}) {
        const Vec2 p = toWorld.Point(corner);
        min = {std::min(min.x, p.x), std::min(min.y, p.y)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y)};
    }
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

// Pictures before they are shown

namespace {

template <class Visit> void EachPicture(SceneObject& root, const Visit& visit) {
    for (auto& drawable : root.GetComponentsBelow<Drawable>(true)) {
        if (auto* picture = drawable->Picture()) visit(*picture);
    }
}

// Nodes whose pictures stay while something there is shown.
auto& Prepared() {
    static auto& roots = *new std::vector<Ref<SceneObject>>;
    return roots;
}

void KeepPrepared() {
    static double checked = 0;
    if (std::abs(Time::Unscaled() - checked) < Page::KeptFor / 2) return;
    checked = Time::Unscaled();
    std::erase_if(Prepared(), [](auto& root) {
        if (!root || root->template GetComponentsBelow<Drawable>().empty()) return true;
        EachPicture(*root, [](Texture& picture) { picture.Prepare(); });
        return false;
    });
}

const bool areGraphicsInFrame = [] {
    InPhase(Phase::Update, KeepPrepared);
    return true;
}();

} // namespace

void PreparePictures(SceneObject& root) {
    EachPicture(root, [](Texture& picture) { picture.Prepare(); });
    if (std::ranges::find(Prepared(), Ref(&root)) == Prepared().end()) Prepared().push_back(&root);
}

bool ArePicturesReady(SceneObject& root) {
    bool areReady = true;
    EachPicture(root, [&](Texture& picture) { areReady = areReady && picture.IsReady(); });
    return areReady;
}

} // namespace Engine
