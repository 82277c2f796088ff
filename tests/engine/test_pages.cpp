// What is loaded only when it is shown, or not drawn at all.

#include "engine/device/window.h"
#include "engine/drawing/graphic.h"
#include "engine/drawing/page.h"
#include "engine/drawing/renderer.h"
#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/system/time.h"
#include "frames.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

constexpr Pixel FullRed{255, 0, 0, 255}, FullGreen{0, 255, 0, 255};

class Pages : public testing::Test {
protected:
    void SetUp() override {
        Window::Open({.isHeadless = true, .width = 180, .height = 320, .title = "test"});
        SceneObject::Create("camera")->AddComponent<Camera>();
        canvas = SceneObject::Create("canvas");
        canvas->AddComponent<Canvas>();
    }
    void TearDown() override {
        World::Get().Clear();
        Time::Reset();
    }

    // 100 pixels of the screen, on a page of its own.
    static Ref<SpriteRenderer> Part(Ref<SceneObject> parent, Vec3 at = {}) {
        auto object = SceneObject::Create("part", parent);
        object->SetLocalPosition(at);
        object->SetLocalScale({100, 100, 1});
        auto part = object->AddComponent<SpriteRenderer>();
        part->sprite =
            Sprite::Create(New<Page>(std::make_shared<const std::string>(Pixels(100, 100, FullRed).ToPng())));
        return part;
    }
    static bool IsReady(const Ref<SpriteRenderer>& part) { return part->sprite->texture->IsReady(); }
    static Pixel Middle() { return Window::Screenshot().At(90, 160); }
    static int Drawn() {
        RunFrame(0.01);
        return LastDrawingCosts().drawables;
    }

    Ref<SceneObject> canvas;
};

TEST_F(Pages, ComeWhenTheyAreShownAndGoWhenNobodyShowsThem) {
    auto part = Part(canvas);
    RunFrame(0.01);
    EXPECT_FALSE(IsReady(part)) << "a worker unpacks it, and no frame waits";
    ASSERT_TRUE(RunFramesUntil([&] { return IsReady(part); }));
    RunFrame(Page::KeptFor * 2);
    EXPECT_TRUE(IsReady(part)) << "it is still shown";

    part->sceneObject->SetActive(false);
    RunFrame(Page::KeptFor - 1);
    EXPECT_TRUE(IsReady(part));
    RunFrame(2);
    EXPECT_FALSE(IsReady(part));
    part->sceneObject->SetActive(true);
    EXPECT_EQ(Middle(), FullRed) << "a picture that is read is whole";
    part->sceneObject->SetLocalPosition({200, 0});
    RunFrame(Page::KeptFor + 1);
    EXPECT_FALSE(IsReady(part)) << "out of sight";
}

TEST_F(Pages, WhatIsPreparedStaysWithWhatIsShownBesideIt) {
    auto lips = SceneObject::Create("lips", canvas);
    auto worn = Part(lips), other = Part(lips);
    other->sceneObject->SetActive(false);
    PreparePictures(*lips);
    EXPECT_FALSE(ArePicturesReady(*lips));
    ASSERT_TRUE(RunFramesUntil([&] { return ArePicturesReady(*lips); }));
    for (int i = 0; i < 30; ++i) RunFrame(1);
    EXPECT_TRUE(IsReady(other));
    lips->SetActive(false);
    for (int i = 0; i < 12; ++i) RunFrame(1);
    EXPECT_FALSE(IsReady(worn) || IsReady(other));
}

TEST_F(Pages, AFigureAppearsWhole) {
    auto figure = SceneObject::Create("figure", canvas);
    figure->AddComponent<AppearsWhole>();
    figure->SetActive(false);
    auto face = Part(figure);
    PreparePictures(*figure);
    ASSERT_TRUE(RunFramesUntil([&] { return IsReady(face); }));
    auto dress = Part(figure, {0, -50});
    figure->SetActive(true);
    EXPECT_EQ(Drawn(), 0) << "her dress is on its way";
    ASSERT_TRUE(RunFramesUntil([&] { return IsReady(dress); }));
    EXPECT_EQ(Drawn(), 2);
    Part(figure);
    EXPECT_EQ(Drawn(), 3) << "she stays when she puts on something new";
}

TEST_F(Pages, CanBeReadInParts) {
    Pixels pixels(8, 8, FullRed);
    pixels.At(7, 7) = FullGreen;
    const auto uploaded = New<Texture>(pixels);
    ASSERT_NE(uploaded->Handle(), 0u);
    const Ptr<Texture> packed = New<Page>(std::make_shared<const std::string>(pixels.ToPng()));
    for (auto& texture : {uploaded, packed}) {
        const Pixels corner = texture->ReadRect(6, 7, 3, 2); // reaches over the edge
        EXPECT_EQ(corner.data, (std::vector<Pixel>{FullRed, FullGreen, {}, {}, {}, {}}));
    }
}

TEST_F(Pages, NothingIsDrawnBelowAFullOpaqueColour) {
    Part(canvas);
    auto cover = SceneObject::Create("cover", canvas);
    cover->Fill();
    auto image = cover->AddComponent<Image>();
    EXPECT_EQ(Drawn(), 1);
    Part(canvas);
    EXPECT_EQ(Drawn(), 2) << "what lies above it is";

    const std::function<void()> openings[] = {
        [&] { image->color.a = 0.9f; },
        [&] { image->fadedAlpha = 0.9f; },
        [&] { cover->SetOffsets(Vec2(1, 0), Vec2()); },
        [&] { cover->SetLocalEuler(Vec3(0, 0, 45)); },
        [&] { image->sprite = Sprite::Create(New<Texture>(Pixels(4, 4))); },
    };
    for (auto& open : openings) {
        open();
        EXPECT_EQ(Drawn(), 3);
        image->color.a = image->fadedAlpha = 1;
        image->sprite = nullptr;
        cover->SetLocalEuler({});
        cover->Fill();
        ASSERT_EQ(Drawn(), 2);
    }
}

} // namespace
} // namespace Engine
