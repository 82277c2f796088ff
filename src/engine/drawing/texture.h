#pragma once
// Pictures: textures, the sprites cut out of them, atlases, and render targets.

#include "engine/base/asset.h"

#include <memory>

namespace Engine {

struct Pixel {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    bool operator==(const Pixel&) const = default;
};

// Rows from the bottom up: (0, 0) is the lower left pixel.
struct Pixels {
    int width = 0, height = 0;
    std::vector<Pixel> data;

    Pixels() = default;
    Pixels(int width, int height, Pixel fill = {}) : width(width), height(height), data(size_t(width) * height, fill) {}
    Pixel& At(int x, int y) { return data[size_t(y) * width + x]; }
    const Pixel& At(int x, int y) const { return data[size_t(y) * width + x]; }

    // WebP, PNG or JPG, told apart by their first bytes. Throws for a broken picture. Safe on any thread.
    static Pixels Decode(std::string_view file);
    static std::pair<int, int> SizeOf(std::string_view file); // width and height, without decoding it
    std::string ToPng() const;
    std::string ToJpg(int quality) const;
};

class Texture : public Asset {
public:
    SHARED_TYPE(Texture, Asset)
    Texture() = default;
    explicit Texture(Pixels pixels) { SetPixels(std::move(pixels)); }
    ~Texture() override;

    int Width() const { return width; }
    int Height() const { return height; }
    size_t Bytes() const override; // here and on the graphics card
    void SetPixels(Pixels pixels);
    // Uploads only that rectangle of a picture of the texture's size: for what is painted by software.
    void Update(const Pixels& whole, int x, int y, int w, int h);
    // Read back when the picture lies with the graphics card only.
    virtual const Pixels& GetPixels() const;
    // One rectangle, wherever the picture lies; the rest isn't kept. Beyond the picture's edges all is clear.
    Pixels ReadRect(int x, int y, int w, int h) const;

    // Another number after each change; no two textures have the same.
    virtual uint64_t Version() const { return version; }

    // A page lies packed until somebody shows it (page.h); every other texture is ready from the start.
    virtual void Prepare() {} // somebody will show it soon, or shows it now
    virtual bool IsReady() const { return true; }

    uint32_t Handle() const; // for the painter: uploads what is pending; 0 without a window
    // A few milliseconds' part of what is pending. True while there is more: for who loads without holding up a frame.
    bool UploadSome() const;
    bool isRepeated = false; // beyond its edges
    // Only the red channel is kept, and tells how much white covers: for glyphs. Holds from the first use on.
    bool isCoverage = false;

protected:
    virtual void Unpack() const {} // now: somebody reads it
    void LetGo() const;            // of the picture, here and on the graphics card
    Pixels ReadBack(int x, int y, int w, int h) const;
    int width = 0, height = 0;
    mutable Pixels pixels; // kept until uploaded, and after a read-back
    mutable uint32_t handle = 0;
    mutable int pendingRows = 0; // the upper ones, still to be uploaded
    bool isPlain = false;        // without smaller copies for what is drawn smaller
    static uint64_t NewVersion();
    mutable uint64_t version = NewVersion();

private:
    int Copies() const;
    void Make() const;
    void Upload(const Pixels& from, int x, int y, int w, int h, int copies) const;
    mutable bool isRepeatedNow = false; // as the graphics card was told
};

// A texture that a camera or the painter draws into.
class RenderTarget : public Texture {
public:
    SHARED_TYPE(RenderTarget, Texture)
    RenderTarget() = default;
    RenderTarget(int width, int height);
    ~RenderTarget() override;
    uint32_t Framebuffer() const;
    void Seal() const;   // it is finished: nothing stays but the picture
    Pixels Read() const; // what the camera that draws into it sees now
    const Pixels& GetPixels() const override { return pixels = Read(); }
    uint64_t Version() const override { return framebuffer ? NewVersion() : version; } // it may change at any time
    size_t Bytes() const override;

private:
    struct Stencil;
    mutable uint32_t framebuffer = 0;
    mutable std::shared_ptr<const Stencil> stencil;
};

class Sprite : public Asset {
public:
    SHARED_TYPE(Sprite, Asset)
    Ptr<Texture> texture;
    Rect rect;   // pixels, from the lower left
    Rect border; // nine-slice: x left, y bottom, width right, height top
    Vec2 pivot{0.5f, 0.5f};
    float unit = 100; // pixels per world unit

    static Ptr<Sprite> Create(Ptr<Texture> texture, Rect rect, Vec2 pivot = {0.5f, 0.5f});
    static Ptr<Sprite> Create(Ptr<Texture> texture, Vec2 pivot = {0.5f, 0.5f}); // the whole texture
    Vec2 WorldSize() const { return rect.Size() / unit; }
    Rect Uv() const; // fractions of the texture
};

class SpriteAtlas : public Asset {
public:
    SHARED_TYPE(SpriteAtlas, Asset)
    Ptr<Sprite> GetSprite(std::string_view name) const; // nothing when it has none of that name
    OrderedMap<std::string, Ptr<Sprite>> sprites;
    bool IsInUse() const; // somebody else holds one of them
    size_t Bytes() const override;
};

} // namespace Engine
