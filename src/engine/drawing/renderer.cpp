#include "engine/drawing/renderer.h"

#include "engine/base/log.h"
#include "engine/drawing/drawing_order.h"
#include "engine/drawing/graphic.h"
#include "engine/drawing/screen.h"

#include <GLES3/gl3.h>
#include <chrono>
#include <set>

namespace Engine {

namespace {

DrawingCosts costs;

// Turns the painter's masks into those around the next drawable.
class MaskStack {
public:
    explicit MaskStack(Painter& painter) : painter(painter) {}

    void Become(const Picture::Surround& surround) {
        size_t common = 0;
        while (common < masks.size() && common < surround.masks.size() && masks[common] == surround.masks[common]) {
            ++common;
        }
        if (common < masks.size() || common < surround.masks.size()) painter.Unclip();
        while (masks.size() > common) {
            painter.BeginUnmask();
            Shape(*masks.back());
            painter.EndUnmask();
            masks.pop_back();
        }
        while (masks.size() < surround.masks.size()) {
            masks.push_back(surround.masks[masks.size()]);
            painter.BeginMask();
            Shape(*masks.back());
            painter.EndMask();
        }
        surround.isClipped ? painter.Clip(surround.clipMin, surround.clipMax) : painter.Unclip();
    }

private:
    void Shape(Mask& mask) {
        auto graphic = mask.sceneObject->GetComponent<Graphic>();
        painter.alpha = 1;
        painter.surface = graphic->LocalBounds();
        Guard("drawing a mask", [&] { graphic->Draw(painter); });
    }

    Painter& painter;
    std::vector<Mask*> masks;
};

// The innermost mask cuts softly when it is one whole picture and what it cuts has no effect of its own.
std::optional<Painter::Inside> SoftMask(const Picture::Surround& surround, const Drawable& drawable) {
    if (surround.masks.empty()) return std::nullopt;
    const auto* graphic = dynamic_cast<const Graphic*>(&drawable);
    const SceneObject& node = *surround.masks.back()->sceneObject;
    const auto image = node.GetComponent<Image>();
    if (!graphic || graphic->material || !image || !image->sprite || !image->sprite->texture ||
        image->kind != ImageKind::Simple || image->keepAspect || image->sprite->border != Rect())
        return std::nullopt;
    const Rect area = node.GetRect(), uv = image->sprite->Uv();
    auto place = [&](Vec3 world) {
        const Vec2 local = Vec2(node.PointToLocal(world)) - area.Min();
        return uv.Min() + Vec2{local.x / area.width * uv.width, local.y / area.height * uv.height};
    };
    const Vec2 origin = place({0, 0});
    return Painter::Inside{image->sprite->texture, origin, place({1, 0}) - origin, place({0, 1}) - origin};
}

// A camera's picture may show another one's: each depth has its own.
struct Workplace {
    Painter painter;
    Picture picture;
};

struct Depth {
    static constexpr size_t Deepest = 4; // a camera that sees itself stops here
    static inline size_t now = 0;
    Depth() { ++now; }
    ~Depth() { --now; }

    static Workplace& Place() {
        static auto& places = *new std::array<Workplace, Deepest>;
        return places[now - 1];
    }
};

void Collect(const Camera* camera, Painter& painter, Picture& picture) {
    picture.Collect();
    MaskStack masks(painter);
    uint32_t surround = 0;
    bool wasSoft = false;
    for (auto& shown : picture.shown) {
        if (shown.isMaskOnly) continue;
        if (camera) {
            if (shown.isWidget && !camera->seesCanvas) continue;
            if (shown.isOverlay && camera->target) continue;
            if (!(uint32_t(camera->layers) >> (shown.drawable->sceneObject->layer & 31) & 1)) continue;
        }
        const Picture::Surround& around = picture.surrounds[shown.surround];
        const auto soft = SoftMask(around, *shown.drawable);
        if (shown.surround != surround || bool(soft) != wasSoft) {
            surround = shown.surround;
            wasSoft = bool(soft);
            Picture::Surround hard = around;
            if (soft) hard.masks.pop_back();
            masks.Become(hard);
        }
        painter.inside = soft ? &*soft : nullptr;
        painter.alpha = shown.alpha;
        painter.surface = shown.drawable->LocalBounds();
        try {
            shown.drawable->Draw(painter);
        } catch (const std::exception& error) {
            Log::Exception("drawing \"" + shown.drawable->sceneObject->name + "\"", error);
        }
        painter.inside = nullptr;
    }
}

} // namespace

const DrawingCosts& LastDrawingCosts() { return costs; }

void DrawScene(const Camera* camera, const RenderTarget& target) {
    DrawScene(camera, target.Framebuffer(), {float(target.Width()), float(target.Height())});
}

void DrawScene(const Camera* camera, uint32_t framebuffer, Vec2 pixels) {
    if (!Screen::IsOpen() || pixels.x <= 0 || pixels.y <= 0 || Depth::now == Depth::Deepest) return;
    const Depth depth;
    auto& [painter, picture] = Depth::Place();

    const float half = camera ? camera->size : 5;
    const Vec2 center = camera ? Vec2(camera->sceneObject->Position()) : Vec2();
    const auto start = std::chrono::steady_clock::now();
    painter.Begin({center, {half * pixels.x / pixels.y, half}, pixels});
    Collect(camera, painter, picture);
    const std::chrono::duration<double> collecting = std::chrono::steady_clock::now() - start;

    std::set<const RenderTarget*> inner;
    for (auto& texture : painter.Textures()) {
        if (auto* shown = dynamic_cast<const RenderTarget*>(texture.Get())) inner.insert(shown);
    }
    for (auto* shown : inner) Camera::RenderInto(*shown);

    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    const Color color = camera ? camera->background : Color{0, 0, 0, 1};
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    painter.Finish();
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
    costs = {painter.Batches(), int(picture.shown.size()), collecting.count()}; // the outermost is the last
}

} // namespace Engine
