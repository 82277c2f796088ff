#pragma once
// Collects what a frame draws and sends it out in few calls. Coordinates are world units, y up.

#include "engine/material.h"

namespace Engine {

struct Vertex {
    Vec3 position;
    uint32_t color = 0xffffffff; // bytes r, g, b, a
    Vec2 uv;
};

uint32_t Pack(Color color);

class Painter {
public:
    // Local corners, turned into the world by the matrix.
    void Quad(const Matrix& toWorld, Rect area, Rect uv, Color color, const Ptr<Texture>& texture,
              const Ptr<Material>& material = nullptr);
    // Triangles; positions are local.
    void Mesh(const Matrix& toWorld, const std::vector<Vertex>& vertices, const std::vector<uint16_t>& indices,
              const Ptr<Texture>& texture, const Ptr<Material>& material = nullptr);
    float alpha = 1; // of the canvas groups above what is drawn now
};

} // namespace Engine
