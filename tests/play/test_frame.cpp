// The frame of the play screen: what slides, and what lies behind her.

#include "play/common/photo_backdrop.h"
#include "play/makeup/sliding_widget.h"
#include "screens/screen_test.h"

#include "engine/system/application.h"
#include "engine/widgets/widgets.h"

namespace Velmira2::UI::MainMenu {

class SlidingButton : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        object = SceneObject::Create("BtnNextStep", canvas);
        object->UseRect();
        object->SetAnchors({1, 0}, {1, 0});
        object->SetAnchoredPosition({-111, 430});
        object->AddComponent<Button>();
        button = {object, SlidingWidget::Edge::Right};
    }
    bool TakesTaps() const { return object->IsActive() && object->GetComponent<Button>()->interactable; }

    Ref<SceneObject> object;
    SlidingWidget button;
};

TEST_F(SlidingButton, ComesBackWhenItIsAskedForOnItsWayOut) {
    button.Show(false, true);
    Play(0.2);
    EXPECT_FALSE(TakesTaps());
    button.Show(true, true);
    Play(0.1);
    EXPECT_FALSE(TakesTaps());
    Play(0.6);
    EXPECT_TRUE(TakesTaps());
    EXPECT_EQ(object->AnchoredPosition(), Vec2(-111, 430));
}

TEST_F(SlidingButton, StaysAwayWhenItIsHiddenOnItsWayIn) {
    button.Show(false, false);
    button.Show(true, true);
    button.Show(false, true);
    Play(0.7);
    EXPECT_FALSE(object->IsActive());
    button.Show(true, false);
    EXPECT_TRUE(TakesTaps());
    EXPECT_EQ(object->AnchoredPosition(), Vec2(-111, 430));
}

TEST_F(SlidingButton, LeavesTheScreenFromWhereverItStands) {
    const auto reach = SceneObject::Create("Reach", canvas);
    reach->UseRect();
    reach->SetSize({400, 400}); // much narrower than the screen
    object->SetParent(reach);
    for (const auto edge : {SlidingWidget::Edge::Left, SlidingWidget::Edge::Right}) {
        const float side = edge == SlidingWidget::Edge::Left ? 0 : 1;
        object->SetAnchors({side, 0}, {side, 0});
        button = {object, edge};
        button.Show(false, true);
        Play(0.7);
        const float outside = canvas->GetRect().width / 2 + object->GetRect().width / 2;
        EXPECT_NEAR(canvas->PointToLocal(object->Position()).x, side > 0 ? outside : -outside, 0.1);
        button.Show(true, false);
    }
}

TEST_F(ScreenTest, BackdropCoversWindowAndPhotoInItsOwnProportions) {
    const auto root = SceneObject::Create("root");
    const auto camera = SceneObject::Create("UICamera", root);
    camera->AddComponent<Camera>();
    const auto photo = SceneObject::Create("MakeupScreenshot");
    photo->AddComponent<Camera>()->target = New<RenderTarget>(864, 1344);
    const auto screen = SceneObject::Create("screen", root);
    screen->AddComponent<Canvas>()->camera = camera->GetComponent<Camera>();
    screen->AddComponent<CanvasScaler>();
    const auto backdrop = SceneObject::Create("ScratchBackground", screen);
    const auto picture = backdrop->AddComponent<SpriteRenderer>();
    picture->sprite = Sprite::Create(New<Texture>(Pixels(90, 160)));
    backdrop->AddComponent<PhotoBackdrop>();
    const auto person = SceneObject::Create("person", screen);
    backdrop->GetComponent<PhotoBackdrop>()->person = person;

    for (const Vec2 window : {Vec2{540, 960}, Vec2{540, 1200}, Vec2{900, 1200}, Vec2{1366, 728}, Vec2{2560, 1080}}) {
        for (const float raised : {0.f, 0.38f, 0.75f}) {
            for (const float height : {-3000.f, 0.f, 3000.f}) {
                Application::Get().screen = window;
                photo->SetPosition({0, raised, 0});
                person->SetLocalPosition({0, height, 0});
                Play(0.05);
                const Rect area = picture->WorldBounds();
                float left = area.x, right = area.Max().x;
                for (auto& part : backdrop->GetComponentsBelow<SpriteRenderer>()) {
                    left = std::min(left, part->WorldBounds().x);
                    right = std::max(right, part->WorldBounds().Max().x);
                }
                const float reach = 5 * 864 / 1344.f, edge = 5 * window.x / window.y;
                EXPECT_LT(left, -std::max(reach, edge)) << window.y;
                EXPECT_GT(right, std::max(reach, edge)) << window.y;
                EXPECT_LT(area.x, -reach) << window.y;
                EXPECT_GT(area.Max().x, reach) << window.y;
                EXPECT_LT(area.width, 3 * reach) << "little of it is in the photo";
                EXPECT_LT(area.y, -5) << window.y << raised;
                EXPECT_GT(area.Max().y, 5 + raised) << window.y << raised;
                EXPECT_NEAR(area.width / area.height, 90 / 160.f, 1e-3);
            }
        }
    }
}

} // namespace Velmira2::UI::MainMenu
