#pragma once
// What draws itself: widgets on a canvas, and sprites in the world. Fields may be changed at any time; the next frame
// shows it.

#include "engine/drawing/canvas.h"
#include "engine/drawing/painter.h"

namespace Engine {

class Drawable : public Component {
public:
    SHARED_TYPE(Drawable, Component)
    Drawable() = default;
    virtual void Draw(Painter& painter) {}
    virtual Rect LocalBounds() const { return sceneObject->GetRect(); }
    virtual Texture* Picture() const { return nullptr; } // what it is drawn with
    // World sprites sort by a layer and an order of their own; widgets by their canvas.
    virtual bool HasOwnSorting() const { return false; }
    virtual std::pair<std::string, int> OwnSorting() const { return {}; }
};

class Graphic : public Drawable {
public:
    SHARED_TYPE(Graphic, Drawable, color, material, raycast, maskable)
    Color color;
    Ptr<Material> material;
    bool raycast = true; // takes pointer events, as whoever handles them at or above it
    bool maskable = true;
    float fadedAlpha = 1; // a fade apart from the colour

    virtual bool IsHit(Vec2 local) const { return sceneObject->GetRect().Contains(local); }
};

enum class ImageKind { Simple, Sliced, Tiled, Filled };
enum class FillKind { Horizontal, Vertical, Radial360 };

class Image : public Graphic {
public:
    SHARED_TYPE(Image, Graphic, sprite, kind, fill, fillAmount, fillFromEnd, keepAspect, minimumHitAlpha)
    Ptr<Sprite> sprite;                 // nothing: a plain rectangle of the colour
    ImageKind kind = ImageKind::Simple; // a simple sprite with a border is drawn sliced, too
    FillKind fill = FillKind::Horizontal;
    float fillAmount = 1;
    bool fillFromEnd = false, keepAspect = false;
    float minimumHitAlpha = 0;

    void SetNativeSize(); // one unit a pixel
    void Draw(Painter& painter) override;
    bool IsHit(Vec2 local) const override;
    Texture* Picture() const override { return sprite ? sprite->texture.Get() : nullptr; }
};

class RawImage : public Graphic {
public:
    SHARED_TYPE(RawImage, Graphic, texture, uv)
    Ptr<Texture> texture;
    Rect uv{0, 0, 1, 1};
    void Draw(Painter& painter) override;
    Texture* Picture() const override { return texture.Get(); }
};

// A sprite in the world, in the same picture as the canvas.
class SpriteRenderer : public Drawable {
public:
    SHARED_TYPE(SpriteRenderer, Drawable, sprite, color, size, material, sortingLayer, order)
    Ptr<Sprite> sprite;
    Color color;
    Vec2 size; // 0, 0: the sprite's own; otherwise drawn that large
    Ptr<Material> material;
    std::string sortingLayer = "Default";
    int order = 0;

    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;
    Rect WorldBounds() const;
    Texture* Picture() const override { return sprite ? sprite->texture.Get() : nullptr; }
    bool HasOwnSorting() const override { return true; }
    std::pair<std::string, int> OwnSorting() const override { return {sortingLayer, order}; }
};

// For who will exchange or paint a part in a moment, so that nobody stands bald while its page is unpacked. Begins to
// load the pictures at and below the node, shown or not, and keeps them for as long as something there is shown; else
// for a few seconds.
void PreparePictures(SceneObject& root);
bool ArePicturesReady(SceneObject& root); // every one at and below the node, shown or not

} // namespace Engine
