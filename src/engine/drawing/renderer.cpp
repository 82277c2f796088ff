#include "engine/drawing/renderer.h"

#include "engine/drawing/backdrop.h"
#include "engine/drawing/bound_framebuffer.h"
#include "engine/drawing/drawing_order.h"
#include "engine/drawing/graphic.h"
#include "engine/drawing/page.h"
#include "engine/drawing/screen.h"
#include "engine/system/log.h"
#include "engine/system/time.h"

#include <chrono>
#include <map>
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

struct Extent {
    Vec2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};

    explicit Extent(const Drawable& drawable) {
        const Rect area = drawable.LocalBounds();
        const Matrix& toWorld = drawable.sceneObject->ToWorld();
        for (Vec2 corner : {area.Min(), area.Max(), Vec2{area.x, area.Max().y}, Vec2{area.Max().x, area.y}}) {
            const Vec2 p = toWorld.Point(corner);
            min = {std::min(min.x, p.x), std::min(min.y, p.y)};
            max = {std::max(max.x, p.x), std::max(max.y, p.y)};
        }
    }
    bool Touches(Vec2 low, Vec2 high) const {
        return max.x > low.x && max.y > low.y && min.x < high.x && min.y < high.y;
    }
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
    const Extent box(*image);
    return Painter::Inside{
        image->sprite->texture, origin, place({1, 0}) - origin, place({0, 1}) - origin, {box.min, box.max}};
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

bool IsSeenBy(const Camera& camera, const Picture::Shown& shown) {
    return (camera.seesCanvas || !shown.isWidget) && !(shown.isOverlay && camera.target) &&
           uint32_t(camera.layers) >> (shown.drawable->sceneObject->layer & 31) & 1;
}

// Figures load a little before they come into view, and are left out until they are whole. Those that stand already
// stay: a part that is new to them comes with its page.
void LeaveOutUnfinished(Picture& picture, const Painter::View& view) {
    constexpr float Ahead = 0.7f; // of half the view's width: most of the way to the next card of a row
    const Vec2 half{view.half.x * (1 + Ahead), view.half.y};
    std::map<AppearsWhole*, bool> near; // and whether it is whole
    for (auto& shown : picture.shown) {
        if (shown.whole && !near.contains(shown.whole) &&
            Extent(*shown.drawable).Touches(view.center - half, view.center + half))
            near.emplace(shown.whole, true);
    }
    for (auto& shown : picture.shown) {
        const auto figure = near.find(shown.whole);
        Texture* texture = figure != near.end() ? shown.drawable->Picture() : nullptr;
        if (!texture) continue;
        texture->Prepare();
        figure->second = figure->second && texture->IsReady();
    }
    const int now = Time::Frame();
    for (auto& [figure, isWhole] : near) {
        if (isWhole || figure->stoodIn >= now - 1) figure->stoodIn = now;
    }
    std::erase_if(picture.shown, [&](auto& shown) { return shown.whole && shown.whole->stoodIn != now; });
}

// A plain opaque colour over the whole view.
bool HidesAllBelow(const Picture::Shown& shown, const Painter::View& view) {
    const auto* image = shown.isWidget && !shown.isMaskOnly ? dynamic_cast<const Image*>(shown.drawable) : nullptr;
    if (!image || image->sprite || image->material || image->kind == ImageKind::Filled || shown.surround != 0 ||
        image->color.a * image->fadedAlpha * shown.alpha < 1)
        return false;
    const auto corners = image->sceneObject->WorldCorners();
    const Vec2 low = view.center - view.half, high = view.center + view.half;
    return corners[0].x == corners[1].x && corners[0].x <= low.x && corners[0].y <= low.y && corners[2].x >= high.x &&
           corners[2].y >= high.y;
}

void LeaveOutHidden(Picture& picture, const Painter::View& view) {
    auto& shown = picture.shown;
    const auto cover = std::find_if(shown.rbegin(), shown.rend(), [&](auto& s) { return HidesAllBelow(s, view); });
    if (cover != shown.rend()) shown.erase(shown.begin(), cover.base() - 1);
}

void Draw(Painter& painter, const Picture& picture) {
    MaskStack masks(painter);
    uint32_t surround = 0;
    bool wasSoft = false;
    for (auto& shown : picture.shown) {
        if (shown.isMaskOnly) continue;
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

void Collect(const Camera* camera, const Painter::View& view, Painter& painter, Picture& picture) {
    picture.Collect();
    if (camera) std::erase_if(picture.shown, [&](auto& shown) { return !IsSeenBy(*camera, shown); });
    LeaveOutUnfinished(picture, view);
    LeaveOutHidden(picture, view);
    painter.Begin(view);
    Draw(painter, picture);
}

} // namespace

const DrawingCosts& LastDrawingCosts() { return costs; }

void DrawScene(const Camera* camera, const RenderTarget& target) {
    DrawScene(camera, target.Framebuffer(), {float(target.Width()), float(target.Height())}, true);
}

void DrawScene(const Camera* camera, uint32_t framebuffer, Vec2 pixels, bool isWhole) {
    if (!Screen::IsOpen() || pixels.x <= 0 || pixels.y <= 0 || Depth::now == Depth::Deepest) return;
    const Depth depth;
    auto& [painter, picture] = Depth::Place();

    const float half = camera ? camera->size : 5;
    const Vec2 center = camera ? Vec2(camera->sceneObject->Position()) : Vec2();
    const Painter::View view{center, {half * pixels.x / pixels.y, half}, pixels};
    const auto start = std::chrono::steady_clock::now();
    Collect(camera, view, painter, picture);
    if (isWhole && Page::FinishAll()) Collect(camera, view, painter, picture);
    const std::chrono::duration<double> collecting = std::chrono::steady_clock::now() - start;

    std::set<const RenderTarget*> inner;
    for (auto& texture : painter.Textures()) {
        if (auto* shown = dynamic_cast<const RenderTarget*>(texture.Get())) inner.insert(shown);
    }
    for (auto* shown : inner) Camera::RenderInto(*shown, isWhole);

    static auto& backdrop = *new Backdrop;
    const Color background = camera ? camera->background : Color{0, 0, 0, 1};
    if (Depth::now == 1 && !isWhole) {
        backdrop.Draw(painter, framebuffer, background);
    } else {
        const BoundFramebuffer bound(framebuffer);
        painter.Send(background);
        if (Depth::now == 1) backdrop.Forget();
    }
    costs = {painter.Batches(), int(picture.shown.size()), collecting.count()}; // the outermost is the last
}

} // namespace Engine
