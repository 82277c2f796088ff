#include "engine/widgets/layout_group.h"
#include "game/base/game_event.h"
#include "game/play/game_control.h"
#include "play/makeup/touch/center_on_child.h"
#include "screen_test.h"

namespace Velmira2 {

using GameFrame::MsgDispatcher;
using testing::ElementsAre;

// Three characters, 200 wide and 20 apart, in a view of 600.
class Carousel : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        auto view = SceneObject::Create("view", canvas);
        view->UseRect();
        view->SetSizeDelta({600, 300});
        content = SceneObject::Create("content", view);
        content->UseRect();
        content->SetPivot({0, 0.5f});
        content->AddComponent<HorizontalGroup>()->spacing = 20;
        for (int i = 0; i < 3; ++i) {
            auto child = SceneObject::Create("child", content);
            child->UseRect();
            child->SetSizeDelta({200, 200});
        }
        view->AddComponent<ScrollView>()->content = content;
        carousel = view->AddComponent<CenterOnChild>();
        GameControl::I()->ModelIndex = 1;
        MsgDispatcher::SendMessage(GameEvent::UpdateCharacter_Scroll);
    }
    void TearDown() override {
        GameControl::I()->ModelIndex = 1;
        ScreenTest::TearDown();
    }
    float Place() const { return content->LocalPosition().x; }
    // A finger lets the content go there.
    int DropAt(float x) {
        PointerEvent event;
        carousel->OnBeginDrag(event);
        content->SetLocalPosition({x, 0, 0});
        carousel->OnDrag(event);
        carousel->OnEndDrag(event);
        Play(0.6);
        return GameControl::I()->ModelIndex;
    }

    Ref<SceneObject> content;
    Ref<CenterOnChild> carousel;
};

TEST_F(Carousel, PutsTheCurrentCharacterInTheMiddleAtOnce) {
    EXPECT_THAT(carousel->CentrePositions(), ElementsAre(200, -20, -240));
    EXPECT_FLOAT_EQ(Place(), 200);
    Play(0.2);
    EXPECT_FLOAT_EQ(content->Child(0)->LocalScale().x, carousel->CenterScale);
    EXPECT_FLOAT_EQ(content->Child(1)->LocalScale().x, carousel->UnCenterScale);
    MsgDispatcher::SendMessage(GameEvent::UpdateCharacter_Scroll);
    EXPECT_THAT(carousel->CentrePositions(), ElementsAre(200, -20, -240));
}

TEST_F(Carousel, SnapsToTheNearestCharacterAndMakesItTheCurrentOne) {
    struct {
        float dropped;
        int character;
        float snapped;
    } cases[] = {{-30, 2, -20}, {-500, 3, -240}, {900, 1, 200}, {90, 1, 200 /* halfway: the earlier */}};
    for (auto& [dropped, character, snapped] : cases) {
        EXPECT_EQ(DropAt(dropped), character) << dropped;
        EXPECT_FLOAT_EQ(Place(), snapped) << dropped;
    }
}

TEST_F(Carousel, GlidesToTheCharacterThatAnArrowAsksFor) {
    MsgDispatcher::SendMessage(GameEvent::UpdateCharacter_Click_Scroll, {2});
    EXPECT_EQ(GameControl::I()->ModelIndex, 3);
    EXPECT_FLOAT_EQ(Place(), 200);
    Play(0.6);
    EXPECT_FLOAT_EQ(Place(), -240);
    for (int outside : {3, -1}) MsgDispatcher::SendMessage(GameEvent::UpdateCharacter_Click_Scroll, {outside});
    Play(0.6);
    EXPECT_EQ(GameControl::I()->ModelIndex, 3);
    EXPECT_FLOAT_EQ(Place(), -240);
}

TEST_F(Carousel, ShowsWhomAnArrowAskedForWhileAThumbTrembles) {
    PointerEvent thumb;
    carousel->OnBeginDrag(thumb);
    MsgDispatcher::SendMessage(GameEvent::UpdateCharacter_Click_Scroll, {1});
    Play(0.05);
    carousel->OnDrag(thumb);
    Play(0.6);
    EXPECT_EQ(GameControl::I()->ModelIndex, 2);
}

TEST_F(Carousel, StaysInTheMiddleWhenTheWindowChanges) {
    carousel->sceneObject->SetSizeDelta({800, 300});
    Play(0.01);
    EXPECT_FLOAT_EQ(Place(), 300);
}

} // namespace Velmira2
