#include "kernel/kernel_test.h"
#include "presentation/widgets/reverse_mark.h"
#include "presentation/widgets/screen_shape.h"
#include "presentation/widgets/text_gradients.h"
#include "presentation/widgets/ui_extension.h"

#include "engine/device/window.h"
#include "engine/drawing/camera.h"

namespace GameFrame {

class ViewWidgets : public KernelTest {
protected:
    void TearDown() override {
        Application::Get().screen = before;
        AppSetting::IsPortrait = AppSetting::IsBangs = false;
        AppSetting::BangsPixel = 0;
        KernelTest::TearDown();
    }
    static std::vector<Vertex> Letter(float height) { // lower left, upper left, upper right, lower right
        std::vector<Vertex> quad(4);
        quad[1].position.y = quad[2].position.y = height;
        quad[1].uv.y = quad[2].uv.y = 1;
        return quad;
    }
    Vec2 before = Application::Get().screen;
};

TEST_F(ViewWidgets, LongScreensKeepClearOfTheNotch) {
    struct {
        Vec2 screen;
        bool isDoubleEnded;
        Vec2 offsetMin, offsetMax;
    } cases[] = {
        {{1080, 2340}, false, {0, 0}, {0, -85}},
        {{1080, 2340}, true, {0, 85}, {0, -85}},
        {{1080, 2160}, true, {0, 0}, {0, 0}},
        {{2340, 1080}, true, {85, 0}, {-85, 0}},
    };
    for (auto& [screen, isDoubleEnded, offsetMin, offsetMax] : cases) {
        Application::Get().screen = screen;
        AppSetting::IsPortrait = screen.y > screen.x;
        auto object = SceneObject::Create("edge", SceneObject::Create("parent"));
        object->Fill();
        auto bangs = object->AddComponent<AdaptiveBangs>();
        bangs->IsNeedAdaptiveBangs = true;
        bangs->IsDoubleEnded = isDoubleEnded;
        RunFrame(0.01);
        EXPECT_EQ(object->OffsetMin(), offsetMin);
        EXPECT_EQ(object->OffsetMax(), offsetMax);
        EXPECT_EQ(AppSetting::IsBangs, offsetMax != Vec2());
    }
}

TEST_F(ViewWidgets, CameraKeepsTheDesignsWidth) {
    for (auto [height, size] : {std::pair{1920.f, 6.4f}, {2340.f, 7.8f}, {1620.f, 6.4f}}) {
        Application::Get().screen = {1080, height};
        auto object = SceneObject::Create("camera");
        auto camera = object->AddComponent<Camera>();
        camera->size = 6.4f;
        object->AddComponent<CameraAdjust>();
        RunFrame(0.01);
        EXPECT_FLOAT_EQ(camera->size, size);
    }
}

TEST_F(ViewWidgets, ATextWithoutAFontGetsOne) {
    const auto text = SceneObject::Create("text")->AddComponent<Text>();
    for (const auto& font : {Ptr<Font>(), Font::Named("title")}) {
        text->font = font;
        UIExtension::SetDefultFont(text);
        EXPECT_EQ(text->font, Font::Named(font ? "title" : "text"));
    }
}

TEST_F(ViewWidgets, TwoColoursRunOverTheWholeText) {
    TextVerticalGradientTwoColor gradient;
    auto text = Letter(100);
    auto half = Letter(50);
    text.insert(text.end(), half.begin(), half.end());
    gradient.Modify(text, {});
    EXPECT_EQ(text[0].color, 0xff000000);
    EXPECT_EQ(text[1].color, 0xffffffff);
    EXPECT_EQ(text[5].color, 0xff7f7f7f);
    gradient.center = 0;
    gradient.Modify(text, {});
    EXPECT_EQ(text[1].color, 0xff000000);
}

TEST_F(ViewWidgets, BandsCutEachLetterAndItsPicture) {
    TextVerticalGradientThreeColor gradient;
    gradient.MultiplyTextColor = true;
    auto text = Letter(100);
    gradient.Modify(text, {});
    ASSERT_EQ(text.size(), 5u * 4);
    // The second band, from 85 down to 50 percent
    EXPECT_FLOAT_EQ(text[5].position.y, 85);
    EXPECT_FLOAT_EQ(text[4].position.y, 50);
    EXPECT_FLOAT_EQ(text[4].uv.y, 0.5f);
    EXPECT_EQ(text[4].color, Pack(gradient.colorCenterTop));
    EXPECT_EQ(text[1].color, 0xfe0000feu); // the corners count the text's white
    EXPECT_EQ(text[16].color, 0xfe00fe00u);
}

TEST_F(ViewWidgets, AMaskCutsAHoleIntoAReversedImage) {
    Application::Get().screen = {180, 320};
    SceneObject::Create("camera")->AddComponent<Camera>();
    auto canvas = SceneObject::Create("canvas");
    canvas->AddComponent<CanvasScaler>()->reference = {180, 320};
    canvas->AddComponent<Canvas>();
    auto box = [](Ref<SceneObject> parent, float size) {
        auto object = SceneObject::Create("box", parent);
        object->SetSizeDelta({size, size});
        return object;
    };
    auto hole = box(canvas, 60);
    hole->AddComponent<Image>();
    hole->AddComponent<Mask>()->showGraphic = false;
    auto cover = box(hole, 120)->AddComponent<ReverseMark>();
    Window::Open({.isHeadless = true, .width = 180, .height = 320, .title = "test"});
    RunFrame(0.01);
    auto lightAt = [](int x) { return int(Window::Screenshot().At(90 + x, 160).g); }; // from the middle
    EXPECT_EQ(lightAt(0), 0);
    EXPECT_EQ(lightAt(45), 255);
    EXPECT_EQ(lightAt(80), 0);
    cover->maskable = false;
    RunFrame(0.01);
    EXPECT_EQ(lightAt(0), 255);
}

} // namespace GameFrame
