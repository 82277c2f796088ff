#include "engine/widgets/input.h"
#include "game/base/game_event.h"
#include "kernel/kernel_test.h"
#include "play/common/closed_hat.h"
#include "play/makeup/hair/hair_cut.h"
#include "play/makeup/hair/hair_wash.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2 {
namespace {

using namespace GameFrame;
using testing::ElementsAre;

class Hair : public KernelTest {
protected:
    static void Play(double seconds) {
        for (int i = 0; i < int(std::lround(seconds * 50)); ++i) RunFrame(0.02);
    }
};

TEST_F(Hair, ItsTopIsHiddenUnderClosedHats) {
    const auto top = SceneObject::Create("top"), frog = SceneObject::Create("frog"),
               beret = SceneObject::Create("beret");
    for (auto& hat : {frog, beret}) {
        hat->SetActive(false);
        hat->AddComponent<ClosedHat>()->hides = {nullptr, top};
    }
    frog->SetActive(true);
    EXPECT_FALSE(top->IsActive());
    frog->SetActive(false);
    beret->SetActive(true);
    EXPECT_FALSE(top->IsActive());
    beret->SetActive(false);
    EXPECT_TRUE(top->IsActive());
}

class HairCut : public Hair {
protected:
    void SetUp() override {
        Hair::SetUp();
        const auto hair = SceneObject::Create("haircut");
        const auto check = hair->AddComponent<HairCutCompleteCheck>();
        check->leftCompleteCount = check->rightComleteCount = 2;
        table = SceneObject::Create("table");
        for (auto& strand : strands) {
            const auto picture = SceneObject::Create("strand", hair)->AddComponent<SpriteRenderer>();
            strand = picture->sceneObject->AddComponent<HairCutTrigger>();
            strand->table = table;
        }
        for (int i = 0; i < 4; ++i) {
            const int first = i / 2 * 2;
            strands[i]->direction = first == 0 ? HairDirection::Left : HairDirection::Right;
            strands[i]->triggerGroup = {strands[first], nullptr, strands[first + 1]};
        }
        MsgDispatcher::AddEventListener(GameEvent::Hair_Cut_Finish, [this](const Args&) { ++finished; });
    }
    // A finger drawn across it.
    void Cut(int strand) {
        PointerEvent event;
        event.entered = strands[strand]->sceneObject;
        strands[strand]->OnPointerEnter(event);
        strands[strand]->OnPointerExit(event);
    }
    std::vector<bool> Shown() const {
        std::vector<bool> shown;
        for (auto& strand : strands) shown.push_back(strand->sceneObject->IsActive());
        return shown;
    }

    Ref<SceneObject> table;
    std::array<Ref<HairCutTrigger>, 4> strands; // two on the left, two on the right
    int finished = 0;
};

TEST_F(HairCut, OneStrandOfASideFallsAtATime) {
    Cut(0);
    Play(1);
    EXPECT_THAT(Shown(), ElementsAre(true, true, true, true)) << "the scissors aren't there yet";

    MsgDispatcher::SendMessage(GameEvent::Start_Hair_Cut);
    Cut(0);
    Cut(1); // waits for the first
    Cut(2);
    Play(0.8);
    EXPECT_THAT(Shown(), ElementsAre(true, true, true, true)) << "they are still falling";
    Play(0.2);
    EXPECT_THAT(Shown(), ElementsAre(false, true, false, true));
    EXPECT_EQ(finished, 0);

    Cut(3);
    Play(1);
    EXPECT_EQ(finished, 0) << "one is still on";
    Cut(1);
    Play(1);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(table->ChildCount(), 4) << "all lie there until the table is cleared";
}

TEST_F(HairCut, ScissorsThatWereLedThereCutOnceNoFingerIsDown) {
    MsgDispatcher::SendMessage(GameEvent::Start_Hair_Cut);
    for (int strand : {0, 1, 2}) strands[strand]->PutScissorsOn();
    Play(1);
    EXPECT_THAT(Shown(), ElementsAre(false, true, false, true)) << "one of a side";
    Play(1);
    EXPECT_THAT(Shown(), ElementsAre(false, true, false, true)) << "the other wants a touch of its own";
}

TEST_F(HairCut, TheWashPutsTheScissorsAway) {
    MsgDispatcher::SendMessage(GameEvent::Start_Hair_Cut);
    MsgDispatcher::SendMessage(GameEvent::Start_Wash_Hair);
    Cut(0);
    Play(1);
    EXPECT_THAT(Shown(), ElementsAre(true, true, true, true));
}

class HairWash : public Hair {
protected:
    void SetUp() override {
        Hair::SetUp();
        camera = SceneObject::Create("camera")->AddComponent<Camera>();
        GameFrameEntry::GetModule<UIModule>()->UICamera = camera;
        area = SceneObject::Create("WashHair");
        area->UseRect();
        area->SetSizeDelta({300, 300});
        area->SetLocalScale({0.01f, 0.01f, 1});
        hair = area->AddComponent<WashHairTrigger>();
        hair->SetPressParams([this] { ++rubs; }, [this] { ++washed; });
    }
    void Rub(std::initializer_list<Vec2> places) {
        for (auto& place : places) {
            PointerEvent event;
            event.position = camera->WorldToScreen(area->PointToWorld(place));
            hair->OnPointerDown(event);
        }
    }

    Ref<Camera> camera;
    Ref<SceneObject> area;
    Ref<WashHairTrigger> hair;
    int rubs = 0, washed = 0;
};

TEST_F(HairWash, EndsOnceSixOfNinePlacesWereRubbed) {
    Rub({{0, 0}});
    EXPECT_EQ(rubs, 0) << "it isn't armed";

    hair->SetComponentCanPress(true);
    Rub({{-100, -100}, {0, -100}, {100, -100}, {-100, 0}, {0, 0}, {10, 10}, {200, 0}, {0, -151}});
    EXPECT_EQ(rubs, 6) << "two were beside the hair";
    Play(3);
    EXPECT_EQ(washed, 0) << "five places only";

    Rub({{100, 0}});
    Play(1.5);
    Rub({{100, 100}});
    Play(1.5);
    EXPECT_EQ(washed, 0) << "new places are still found";
    Play(0.6);
    EXPECT_EQ(washed, 1);
    EXPECT_FALSE(hair->CanPress());
}

// The places reach over her face.
TEST_F(HairWash, IsntDoneByOneStrokeAboveHerForehead) {
    Pixels drawn(3, 3);
    for (int x = 0; x < 3; ++x) drawn.At(x, 2) = {255, 0, 0, 255};
    const auto picture = SceneObject::Create("tophair", area)->AddComponent<SpriteRenderer>();
    picture->sprite = Sprite::Create(New<Texture>(drawn));
    picture->sceneObject->SetLocalScale({100 * picture->sprite->unit, 100 * picture->sprite->unit, 1});
    hair->LeaveOutBareSkin(*picture);
    hair->SetComponentCanPress(true);
    Rub({{-100, 100}, {0, 100}, {100, 100}});
    Play(3);
    EXPECT_EQ(washed, 0);
    Rub({{-100, 0}, {0, 0}, {100, 0}});
    Play(3);
    EXPECT_EQ(washed, 1);
}

} // namespace
} // namespace Velmira2
