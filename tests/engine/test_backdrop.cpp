// What stands still is copied from an earlier frame. Nobody may see that.

#include "engine/device/window.h"
#include "engine/drawing/bound_framebuffer.h"
#include "engine/drawing/graphic.h"
#include "engine/drawing/screen.h"
#include "engine/scene/world.h"
#include "engine/system/time.h"
#include "frames.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

constexpr int Width = 90, Height = 160;

TEST(Backdrop, ShowsEachChange) {
    Window::Open({.isHeadless = true, .width = Width, .height = Height, .title = "test"});
    const auto camera = SceneObject::Create("camera")->AddComponent<Camera>();
    const auto canvas = SceneObject::Create("canvas");
    canvas->AddComponent<Canvas>();
    auto part = [&](Ref<SceneObject> parent, Vec2 at, Vec2 size, Color color) {
        auto object = SceneObject::Create("part", parent);
        object->SetLocalPosition({at.x, at.y, 0});
        object->SetSizeDelta(size);
        auto image = object->AddComponent<Image>();
        image->color = color;
        return image;
    };
    const auto wall = part(canvas, {}, {70, 140}, {1, 0, 0, 0.5f});
    const auto hole = part(canvas, {10, 10}, {40, 40}, {0, 1, 0, 1});
    const auto mask = hole->sceneObject->AddComponent<Mask>();
    const auto masked = part(hole->sceneObject, {10, 0}, {40, 40}, {0, 0, 1, 1});
    const auto painted = New<Texture>(Pixels(8, 8, {255, 255, 0, 255}));
    const auto picture = part(canvas, {-20, -30}, {20, 20}, {1, 1, 1, 1});
    picture->sprite = Sprite::Create(painted);
    picture->material = New<Material>();
    picture->material->effect = Effect::Light;
    const auto mover = part(canvas, {0, 60}, {10, 10}, {1, 1, 1, 1});

    auto screen = [] {
        Pixels seen(Width, Height);
        const BoundFramebuffer bound(Screen::Framebuffer());
        glReadPixels(0, 0, Width, Height, GL_RGBA, GL_UNSIGNED_BYTE, seen.data.data());
        return seen.data;
    };
    auto run = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            mover->sceneObject->SetLocalPosition(mover->sceneObject->LocalPosition() + Vec3{0.5f, 0, 0});
            RunFrame(0.01);
        }
    };
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"what moves", [&] { run(10); }},
        {"a colour", [&] { wall->color = Color(0, 0, 1, 0.5f); }},
        {"what a mask hides", [&] { masked->sceneObject->SetLocalPosition(Vec3(-10, 5, 0)); }},
        {"a mask", [&] { mask->SetEnabled(false); }},
        {"a painted spot", [&] { painted->Update(Pixels(8, 8, Pixel(0, 0, 0, 255)), 2, 2, 3, 3); }},
        {"an effect", [&] { picture->material->SetFloat("_Bright", 1.5f); }},
        {"one thing less", [&] { wall->sceneObject->SetActive(false); }},
        {"the ground", [&] { camera->background = Color(0.2f, 0.4f, 0.6f, 1); }},
    };
    for (auto& [name, change] : changes) {
        run(40);
        for (int i = 0; i < 12; ++i) RunFrame(0.01); // nothing moves
        const auto before = screen();
        change();
        RunFrame(0.01);
        const auto after = screen();
        EXPECT_TRUE(before != after) << name;
        const Pixels whole = Window::Screenshot();
        for (size_t i = 0; i < after.size(); ++i) {
            const Pixel &seen = after[i], &is = whole.data[i];
            ASSERT_TRUE(std::abs(seen.r - is.r) <= 1 && std::abs(seen.g - is.g) <= 1 && std::abs(seen.b - is.b) <= 1)
                << name << ", at " << i % Width << ", " << i / Width;
        }
    }
    World::Get().Clear();
    Time::Reset();
}

} // namespace
} // namespace Engine
