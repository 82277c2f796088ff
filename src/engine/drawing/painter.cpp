#include "engine/drawing/painter.h"

#include "engine/drawing/shaders.h"
#include "engine/system/time.h"

#include <GLES3/gl3.h>
#include <bit>

namespace Engine {

namespace {

using Box = CollectedPicture::Box;
using Point = CollectedPicture::Point;

struct Mix {
    uint64_t sum = 0;
    void Add(uint64_t part) { sum = (sum ^ part) * 0x9e3779b97f4a7c15 + (sum >> 29); }
    void Add(float part) { Add(uint64_t(std::bit_cast<uint32_t>(part))); }
};

// What a batch covers, a little more at most.
class Cover {
public:
    void Clear() { boxes.clear(); }

    void Add(const Box& box) {
        whole = boxes.empty() ? box : whole.With(box);
        if (!boxes.empty()) {
            const Box both = boxes.back().With(box);
            constexpr float Waste = 1.05f; // parts of one picture become one box
            if (boxes.size() == Most || both.Area() <= (boxes.back().Area() + box.Area()) * Waste) {
                boxes.back() = both;
                return;
            }
        }
        boxes.push_back(box);
    }

    bool Overlaps(const Box& box) const {
        return whole.Overlaps(box) && std::any_of(boxes.begin(), boxes.end(), [&](auto& b) { return b.Overlaps(box); });
    }

private:
    static constexpr size_t Most = 128;
    Box whole;
    std::vector<Box> boxes;
};

} // namespace

struct Painter::Batch {
    Ptr<Texture> texture;
    Ptr<Material> material;
    Ptr<Texture> inside;
    Effect effect = Effect::Plain;
    bool isClipped = false;
    Vec2 clipMin, clipMax;
    Stencil stencil = Stencil::Keep;
    int maskDepth = 0;
    Cover cover;
    std::vector<uint32_t> indices;
    uint64_t look = 0;

    // Tells apart all that shapes of the same points may look like.
    uint64_t Look() const {
        Mix mix;
        mix.Add(texture ? texture->Version() : 0);
        mix.Add(inside ? inside->Version() : 0);
        mix.Add(uint64_t(effect) << 32 | uint64_t(stencil) << 16 | uint64_t(maskDepth));
        for (float edge : {clipMin.x, clipMin.y, clipMax.x, clipMax.y}) mix.Add(isClipped ? edge : 0);
        if (!material) return mix.sum;
        for (auto& [name, number] : material->numbers) mix.Add(number);
        for (auto& [name, other] : material->textures) mix.Add(other ? other->Version() : 0);
        if (effect == Effect::Flash) mix.Add(uint64_t(Time::Frame())); // it moves by itself
        return mix.sum;
    }
};

uint32_t Pack(Color c) {
    auto byte = [](float f) { return uint32_t(std::clamp(f, 0.0f, 1.0f) * 255 + 0.5f); };
    return byte(c.r) | byte(c.g) << 8 | byte(c.b) << 16 | byte(c.a) << 24;
}

namespace {

constexpr size_t LookBack = 8; // batches that a shape may join

// A page that isn't there yet begins to load, and what lies on it is left out.
bool IsPictureReady(const Ptr<Texture>& texture) {
    if (!texture) return true;
    texture->Prepare();
    return texture->IsReady();
}

uint32_t Faded(uint32_t color, float alpha) {
    return alpha >= 1 ? color : (color & 0xffffff) | uint32_t(float(color >> 24) * std::max(alpha, 0.0f) + 0.5f) << 24;
}

float Fraction(float value, float start, float length) {
    return length == 0 ? 0 : std::clamp((value - start) / length, 0.0f, 1.0f);
}

} // namespace

Painter::Painter() = default;
Painter::~Painter() = default;

void Painter::Begin(const View& to) {
    std::swap(now, before);
    now.view = to;
    limit = Everything();
    now.points.clear();
    now.shapes.clear();
    alpha = 1;
    isClipped = false;
    stencil = Stencil::Keep;
    maskDepth = 0;
    for (size_t i = 0; i < used; ++i) {
        batches[i]->texture = nullptr;
        batches[i]->material = nullptr;
        batches[i]->inside = nullptr;
    }
    used = joinable = 0;
}

bool Painter::IsOutside(Vec2 min, Vec2 max) const {
    const Vec2 low = now.view.center - now.view.half, high = now.view.center + now.view.half;
    if (max.x <= low.x || min.x >= high.x || max.y <= low.y || min.y >= high.y) return true;
    if (inside && !inside->area.Overlaps({min, max})) return true;
    return isClipped && (max.x <= clipMin.x || min.x >= clipMax.x || max.y <= clipMin.y || min.y >= clipMax.y);
}

Painter::Batch& Painter::BatchFor(uint32_t first, Vec2 min, Vec2 max, const Texture* texture,
                                  const Material* material) {
    // In this order a shape without a place, whose corners are no numbers, counts as the whole view.
    Box seen = Box{now.view.center - now.view.half, now.view.center + now.view.half}.Within({min, max});
    if (isClipped) seen = seen.Within({clipMin, clipMax});
    if (inside) seen = seen.Within(inside->area);
    auto add = [&](Batch& batch) -> Batch& {
        batch.cover.Add({min, max});
        now.shapes.push_back({first, batch.look, stencil == Stencil::Keep && maskDepth == 0, seen});
        return batch;
    };
    auto fits = [&](const Batch& b) {
        return b.texture.Get() == texture && b.material.Get() == material &&
               b.inside.Get() == (inside ? inside->texture.Get() : nullptr) && b.isClipped == isClipped &&
               (!isClipped || (b.clipMin == clipMin && b.clipMax == clipMax));
    };
    for (size_t i = used; i > joinable && i + LookBack > used; --i) {
        Batch& batch = *batches[i - 1];
        if (fits(batch)) return add(batch);
        if (batch.cover.Overlaps({min, max})) break;
    }
    if (used == batches.size()) batches.push_back(std::make_unique<Batch>());
    Batch& batch = *batches[used++];
    batch.texture = Ptr<Texture>(const_cast<Texture*>(texture));
    batch.material = Ptr<Material>(const_cast<Material*>(material));
    batch.inside = inside ? inside->texture : nullptr;
    batch.effect = inside ? Effect::Inside : material ? material->effect : Effect::Plain;
    batch.isClipped = isClipped;
    batch.clipMin = clipMin;
    batch.clipMax = clipMax;
    batch.stencil = stencil;
    batch.maskDepth = maskDepth;
    batch.cover.Clear();
    batch.indices.clear();
    batch.look = batch.Look();
    return add(batch);
}

void Painter::Quad(const Matrix& toWorld, Rect area, Rect uv, Color color, const Ptr<Texture>& texture,
                   const Ptr<Material>& material) {
    const auto& m = toWorld.m;
    const Vec2 corner{m[0] * area.x + m[1] * area.y + m[3], m[4] * area.x + m[5] * area.y + m[7]};
    const Vec2 right{m[0] * area.width, m[4] * area.width}, up{m[1] * area.height, m[5] * area.height};
    const Vec2 min =
        corner + Vec2{std::min(right.x, 0.0f) + std::min(up.x, 0.0f), std::min(right.y, 0.0f) + std::min(up.y, 0.0f)};
    const Vec2 max =
        corner + Vec2{std::max(right.x, 0.0f) + std::max(up.x, 0.0f), std::max(right.y, 0.0f) + std::max(up.y, 0.0f)};
    color.a *= alpha;
    if (IsOutside(min, max) || (color.a <= 0 && stencil == Stencil::Keep) || !IsPictureReady(texture)) return;

    const auto first = uint32_t(now.points.size());
    auto& indices = BatchFor(first, min, max, texture.Get(), material.Get()).indices;
    for (uint32_t i : {0, 1, 2, 2, 3, 0}) indices.push_back(first + i);
    const uint32_t packed = Pack(color);
    now.points.push_back({corner, uv.Min(), packed, {}});
    now.points.push_back({corner + up, {uv.x, uv.y + uv.height}, packed, {}});
    now.points.push_back({corner + up + right, uv.Max(), packed, {}});
    now.points.push_back({corner + right, {uv.x + uv.width, uv.y}, packed, {}});
    if (inside) {
        for (size_t i = first; i < now.points.size(); ++i) now.points[i].place = inside->Place(now.points[i].position);
    }
    if (!material || inside) return;
    const float s0 = Fraction(area.x, surface.x, surface.width), t0 = Fraction(area.y, surface.y, surface.height);
    const float s1 = Fraction(area.x + area.width, surface.x, surface.width);
    const float t1 = Fraction(area.y + area.height, surface.y, surface.height);
    auto* corners = &now.points[first];
    corners[0].place.x = corners[1].place.x = s0, corners[2].place.x = corners[3].place.x = s1;
    corners[0].place.y = corners[3].place.y = t0, corners[1].place.y = corners[2].place.y = t1;
}

void Painter::Mesh(const Matrix& toWorld, const std::vector<Vertex>& vertices, const std::vector<uint16_t>& indices,
                   const Ptr<Texture>& texture, const Ptr<Material>& material) {
    if (vertices.empty() || indices.empty()) return;
    const auto first = uint32_t(now.points.size());
    Vec2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};
    for (auto& vertex : vertices) {
        const Vec2 p = toWorld.Point(vertex.position);
        min = {std::min(min.x, p.x), std::min(min.y, p.y)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y)};
        now.points.push_back({p, vertex.uv, Faded(vertex.color, alpha),
                              inside ? inside->Place(p)
                                     : Vec2{Fraction(vertex.position.x, surface.x, surface.width),
                                            Fraction(vertex.position.y, surface.y, surface.height)}});
    }
    if (IsOutside(min, max) || !IsPictureReady(texture)) {
        now.points.resize(first);
        return;
    }
    auto& to = BatchFor(first, min, max, texture.Get(), material.Get()).indices;
    for (uint16_t index : indices) to.push_back(first + index);
}

// Masks

void Painter::StartNewBatches() { joinable = used; }

void Painter::Clip(Vec2 min, Vec2 max) {
    isClipped = true;
    clipMin = min;
    clipMax = max;
}

void Painter::Unclip() { isClipped = false; }

void Painter::BeginMask() {
    StartNewBatches();
    stencil = Stencil::Mark;
}

void Painter::EndMask() {
    StartNewBatches();
    stencil = Stencil::Keep;
    ++maskDepth;
}

void Painter::BeginUnmask() {
    StartNewBatches();
    stencil = Stencil::Unmark;
}

void Painter::EndUnmask() {
    StartNewBatches();
    stencil = Stencil::Keep;
    --maskDepth;
}

// Sending

int Painter::Batches() const { return int(used); }

std::vector<Ptr<Texture>> Painter::Textures() const {
    std::vector<Ptr<Texture>> all;
    for (size_t i = 0; i < used; ++i) {
        if (batches[i]->texture) all.push_back(batches[i]->texture);
    }
    return all;
}

namespace {

struct Buffers {
    GLuint array = 0, vertices = 0, indices = 0;

    Buffers() {
        glGenVertexArrays(1, &array);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &indices);
    }
};

Painter::Patch Common(const Painter::Patch& a, const Painter::Patch& b) {
    const int x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(0, std::min(a.x + a.width, b.x + b.width) - x),
            std::max(0, std::min(a.y + a.height, b.y + b.height) - y)};
}

void SetScissor(const Painter::Patch& patch) { glScissor(patch.x, patch.y, patch.width, patch.height); }

void UploadPoints(const std::vector<Point>& points) {
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(points.size() * sizeof(Point)), points.data(), GL_STREAM_DRAW);
    auto attribute = [](GLuint index, int size, GLenum type, bool isFraction, size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, size, type, isFraction, sizeof(Point), reinterpret_cast<const void*>(offset));
    };
    attribute(0, 2, GL_FLOAT, false, offsetof(Point, position));
    attribute(1, 2, GL_FLOAT, false, offsetof(Point, uv));
    attribute(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Point, color));
    attribute(3, 2, GL_FLOAT, false, offsetof(Point, place));
}

} // namespace

Painter::Patch Painter::PixelsOf(Vec2 min, Vec2 max) const {
    const View& view = now.view;
    auto pixel = [&](Vec2 world) {
        const Vec2 p = (world - view.center + view.half) *
                       Vec2{view.pixels.x / (2 * view.half.x), view.pixels.y / (2 * view.half.y)};
        return Vec2{std::clamp(std::round(p.x), 0.0f, view.pixels.x), std::clamp(std::round(p.y), 0.0f, view.pixels.y)};
    };
    const Vec2 low = pixel(min), high = pixel(max);
    return {int(low.x), int(low.y), std::max(0, int(high.x - low.x)), std::max(0, int(high.y - low.y))};
}

Box Painter::WorldOf(const Patch& patch) const {
    const View& view = now.view;
    auto world = [&](int x, int y) {
        return view.center - view.half + Vec2{float(x), float(y)} / view.PixelsPerUnit();
    };
    return {world(patch.x, patch.y), world(patch.x + patch.width, patch.y + patch.height)};
}

std::vector<Painter::Patch> Painter::Changed() const {
    if (now.view != before.view) return {Everything()};
    std::vector<Patch> patches;
    const float pixel = 1 / now.view.PixelsPerUnit();
    for (auto& [min, max] : Difference(now, before)) {
        const Patch patch = PixelsOf(min - Vec2{pixel, pixel}, max + Vec2{pixel, pixel});
        if (!patch.IsEmpty()) patches.push_back(patch);
    }
    return patches;
}

void Painter::LimitTo(const Patch& patch) {
    limit = patch;
    glEnable(GL_SCISSOR_TEST);
    SetScissor(limit);
}

void Painter::Send(Color background, uint32_t end) {
    const float a = background.a;
    glClearColor(background.r * a, background.g * a, background.b * a, a);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    Finish(0, end);
}

void Painter::Finish(uint32_t first, uint32_t end) {
    if (!used) return;
    static const Buffers buffers;
    glBindVertexArray(buffers.array);
    glBindBuffer(GL_ARRAY_BUFFER, buffers.vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers.indices);
    UploadPoints(now.points);
    DrawBatches(UploadIndices(first, end));
    glBindVertexArray(0);
}

std::vector<size_t> Painter::UploadIndices(uint32_t first, uint32_t end) const {
    std::vector<uint32_t> all;
    std::vector<size_t> ends;
    const Box place = WorldOf({limit.x - 1, limit.y - 1, limit.width + 2, limit.height + 2});
    for (size_t i = 0; i < used; ++i) {
        if (batches[i]->cover.Overlaps(place)) {
            // What joined a batch later lies behind what it had.
            auto& indices = batches[i]->indices;
            all.insert(all.end(), std::ranges::lower_bound(indices, first), std::ranges::lower_bound(indices, end));
        }
        ends.push_back(all.size());
    }
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(all.size() * 4), all.data(), GL_STREAM_DRAW);
    return ends;
}

void Painter::DrawBatches(const std::vector<size_t>& ends) const {
    glViewport(0, 0, int(now.view.pixels.x), int(now.view.pixels.y));
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glEnable(GL_SCISSOR_TEST);
    size_t from = 0;
    for (size_t i = 0; i < used; ++i) {
        if (ends[i] == from) continue;
        SetUp(*batches[i]);
        glDrawElements(GL_TRIANGLES, GLsizei(ends[i] - from), GL_UNSIGNED_INT, reinterpret_cast<const void*>(from * 4));
        from = ends[i];
    }
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

void Painter::SetUp(const Batch& batch) const {
    // A shape that only marks takes part where its picture is opaque, whatever its effect.
    const bool isShape = batch.stencil != Stencil::Keep;
    Shaders::Use(batch.effect, isShape, batch.material.Get(), now.view.center, now.view.half);
    if (batch.inside) Shaders::Bind(1, batch.inside.Get()); // first: an upload takes the other's place
    Shaders::Bind(0, batch.texture.Get());
    glBlendFunc(GL_ONE, batch.effect == Effect::Additive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);

    SetScissor(batch.isClipped ? Common(limit, PixelsOf(batch.clipMin, batch.clipMax)) : limit);

    const GLboolean isSeen = !isShape;
    glColorMask(isSeen, isSeen, isSeen, isSeen);
    isShape || batch.maskDepth > 0 ? glEnable(GL_STENCIL_TEST) : glDisable(GL_STENCIL_TEST);
    // A material may turn the masks around, to show only what they hide.
    const bool isInverse = batch.material && batch.material->GetFloat("_OutsideMask") != 0;
    glStencilFunc(isInverse ? GL_NOTEQUAL : GL_EQUAL, batch.maskDepth, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP,
                batch.stencil == Stencil::Mark     ? GL_INCR
                : batch.stencil == Stencil::Unmark ? GL_DECR
                                                   : GL_KEEP);
}

} // namespace Engine
