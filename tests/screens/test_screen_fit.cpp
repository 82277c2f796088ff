#include "screen_test.h"
#include "screens/common/screen_fit.h"

namespace Velmira2 {

using GameFrame::AppSetting;

class ScreenFit : public ScreenTest {
protected:
    void TearDown() override {
        Application::Get().screen = before;
        AppSetting::IsPortrait = false;
        ScreenTest::TearDown();
    }
    Vec2 before = Application::Get().screen;
};

TEST_F(ScreenFit, CanvasFollowsTheSideThatTheScreenIsShortOf) {
    struct {
        Vec2 design, screen;
        float match;
        AspectMode mode;
    } cases[] = {
        {{720, 1280}, {1080, 1920}, 0, AspectMode::WidthControlsHeight},
        {{720, 1280}, {1080, 2400}, 0, AspectMode::WidthControlsHeight},
        {{720, 1280}, {1536, 2048}, 1, AspectMode::HeightControlsWidth},
        {{1280, 720}, {2048, 1536}, 0, AspectMode::WidthControlsHeight},
        {{1280, 720}, {2400, 1080}, 0, AspectMode::WidthControlsHeight},
    };
    for (auto& [design, screen, match, mode] : cases) {
        Application::Get().screen = screen;
        auto root = SceneObject::Create("root");
        auto scaler = root->AddComponent<CanvasScaler>();
        scaler->reference = design;
        root->AddComponent<UI::CanvasAdaptive>();
        EXPECT_EQ(AppSetting::IsPortrait, design.y > design.x);
        EXPECT_EQ(scaler->match, match) << screen.x;
        EXPECT_EQ(root->GetComponent<AspectFitter>()->mode, mode) << screen.x;
        SceneObject::DestroyNow(root);
    }
}

TEST_F(ScreenFit, CanvasFollowsTheWindowAndPassesOverAMinimisedOne) {
    Application::Get().screen = {1080, 1920};
    auto root = SceneObject::Create("root");
    auto scaler = root->AddComponent<CanvasScaler>();
    root->AddComponent<UI::CanvasAdaptive>();
    const auto fitter = root->GetComponent<AspectFitter>();
    for (Vec2 minimised : {Vec2{0, 0}, Vec2{1080, 0}}) {
        Application::Get().screen = minimised;
        RunFrame(0.01);
        EXPECT_FLOAT_EQ(fitter->ratio, 0.5625f);
    }
    Application::Get().screen = {1000, 1000};
    RunFrame(0.01);
    EXPECT_EQ(scaler->match, 1);
    EXPECT_EQ(fitter->ratio, 1);
}

TEST_F(ScreenFit, CameraSeesTheDesignsWidth) {
    for (auto [screen, size] : {std::pair{Vec2{1080, 2400}, 8.0f}, {Vec2{1536, 2048}, 6.4f}}) {
        Application::Get().screen = screen;
        auto object = SceneObject::Create("camera");
        auto camera = object->AddComponent<Camera>();
        camera->size = 6.4f;
        object->AddComponent<UI::ScreenFitCamera>();
        RunFrame(0.01);
        EXPECT_FLOAT_EQ(camera->size, size);
        SceneObject::DestroyNow(object);
    }
}

} // namespace Velmira2
