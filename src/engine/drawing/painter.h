#pragma once
// Collects what a frame draws and sends it out in few calls. Coordinates are world units, y up.
//
// What has the same texture, effect and masks goes out together; so does what comes later, as long as it covers nothing
// that was drawn in between.

#include "engine/drawing/collected_picture.h"
#include "engine/drawing/material.h"

#include <memory>

namespace Engine {

struct Vertex {
    Vec3 position;
    uint32_t color = 0xffffffff; // bytes r, g, b, a
    Vec2 uv;
};

uint32_t Pack(Color color);

class Painter {
public:
    Painter();
    ~Painter();

    // Local corners, turned into the world by the matrix.
    void Quad(const Matrix& toWorld, Rect area, Rect uv, Color color, const Ptr<Texture>& texture,
              const Ptr<Material>& material = nullptr);
    // Triangles; positions are local.
    void Mesh(const Matrix& toWorld, const std::vector<Vertex>& vertices, const std::vector<uint16_t>& indices,
              const Ptr<Texture>& texture, const Ptr<Material>& material = nullptr);
    float alpha = 1; // of the canvas groups above what is drawn now
    Rect surface;    // local: where a light passes over and what a scratch mask covers

    // A picture that shows of what follows only what lies on it, with soft edges: a mask that needs no stencil.
    struct Inside {
        Ptr<Texture> texture;
        Vec2 origin, x, y;          // from the world to fractions of the texture
        CollectedPicture::Box area; // nothing shows beyond it
        Vec2 Place(Vec2 world) const { return origin + x * world.x + y * world.y; }
    };
    const Inside* inside = nullptr;

    // For who draws a whole picture.
    using View = CollectedPicture::View;
    void Begin(const View& view);
    const View& GetView() const { return now.view; }
    void Clip(Vec2 min, Vec2 max); // world units
    void Unclip();
    // From here on the shapes only mark what what follows may cover, until EndMask. Masks lie in each other.
    void BeginMask();
    void EndMask();
    // The same shapes again take the innermost mask away.
    void BeginUnmask();
    void EndUnmask();
    // Sends these points to the framebuffer that is bound. Begin starts anew.
    void Finish(uint32_t first = 0, uint32_t end = UINT32_MAX);
    void Send(Color background, uint32_t end = UINT32_MAX); // clears it first

    // So many of the first points show the same as in the picture collected before.
    uint32_t StillPoints() const { return Engine::StillPoints(now, before); }
    struct Patch { // pixels
        int x = 0, y = 0, width = 0, height = 0;
        bool IsEmpty() const { return width <= 0 || height <= 0; }
    };
    // All that may look different from that picture lies here.
    std::vector<Patch> Changed() const;
    Patch Everything() const { return {0, 0, int(now.view.pixels.x), int(now.view.pixels.y)}; }
    // Until Begin, drawing, clearing and copying leave what lies elsewhere.
    void LimitTo(const Patch& patch);

    int Batches() const;                        // of the last Finish
    std::vector<Ptr<Texture>> Textures() const; // that the collected shapes use

private:
    enum class Stencil : uint8_t { Keep, Mark, Unmark };
    Patch PixelsOf(Vec2 min, Vec2 max) const;
    CollectedPicture::Box WorldOf(const Patch& patch) const;
    struct Batch;
    Batch& BatchFor(uint32_t first, Vec2 min, Vec2 max, const Texture* texture, const Material* material);
    bool IsOutside(Vec2 min, Vec2 max) const;
    void StartNewBatches(); // nothing joins those before
    // The triangles between these points, batch by batch; answers where each batch's end.
    std::vector<size_t> UploadIndices(uint32_t first, uint32_t end) const;
    void DrawBatches(const std::vector<size_t>& ends) const;
    void SetUp(const Batch& batch) const;

    CollectedPicture now, before;
    Patch limit;
    Vec2 clipMin, clipMax;
    bool isClipped = false;
    Stencil stencil = Stencil::Keep;
    int maskDepth = 0;
    std::vector<std::unique_ptr<Batch>> batches; // the first `used` of them
    size_t used = 0, joinable = 0;
};

} // namespace Engine
