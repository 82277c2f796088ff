// What a mix costs and brings.

#include "game/base/video_button.h"
#include "game_screen_test.h"
#include "screens/family/family_mix_ui.h"

namespace Velmira2::UI::MainMenu {
namespace {

using namespace GameFrame;

class FamilyMix : public GameScreenTest {
protected:
    Ref<SceneObject> OpenMachine(int diamonds) {
        Get<MakeupModel>()->SetDiamonds(diamonds);
        const auto machine = Outlet("WashingMachine"), video = SceneObject::Create("BtnMakeVideo");
        machine->AddComponent<Skeleton>()->animations = New<AnimationSet>();
        video->AddComponent<Tools::UIVideoBtn>();
        const auto places = Outlet("MakeClothParent");
        for (int i = 1; i <= 6; ++i) SceneObject::Create("Cloth_" + std::to_string(i), places);
        const auto cell = Cell(
            "MakeClothItem", {"MakeupBg", "MakeupImage", "MakeupBtn", "SuccessWearImg", "UnlockParent", "BtnNotMake"});
        std::vector<Ref<SceneObject>> outlets{machine, video, places, cell};
        for (auto* place :
             {"MotherBed", "MotherImg", "FatherBed", "FatherImg", "MotherStartMoveParent", "FatherStartMoveParent",
              "MontherMoveImg", "FatherMoveImg", "SuccessClothImg", "SuccessImgStartPos", "LeapPos", "HandsPos"})
            outlets.push_back(Outlet(place));
        const auto layout = Layout(outlets, {"BtnMake", "BtnMakeup", "BtnBackMix", "BtnTakePhoto", "BtnHome",
                                             "WayToDress", "MixButtons", "CostTxt", "DiamondTxt", "MixTipsParent",
                                             "MixTipImg", "FingerImg", "ChildFingerTip", "ChildModelParent"});
        layout->ChildAt("HandsPos")->SetAnchoredPosition({300, 0});
        machineScreen = Open<FamilyMixUI>(layout, {Family{1, 7}});
        return layout;
    }
    Ptr<FamilyMixUI> machineScreen;
};

TEST_F(FamilyMix, WhoWatchedAVideoPaysNoDiamonds) {
    host->answers["isShowVideoStatic"] = host->answers["isVideoReadyStatic"] = true;
    const auto video = OpenMachine(5)->ChildAt("BtnMakeVideo")->GetComponent<Tools::UIVideoBtn>();
    ASSERT_TRUE(video->sceneObject->IsActive());
    video->SetButtonState(BtnState::Active);
    Play(10); // the last video is over
    PointerEvent tap;
    video->OnPointerClick(tap);
    Play(0.5);
    Host::Post("afterVideo", R"({"videoFlag":"0","result":"0"})");
    Play(4);
    EXPECT_EQ(machineScreen->family.MixNum, 1);
    EXPECT_EQ(GameControl::I()->GetDiamondsNum(), 5);
}

TEST_F(FamilyMix, WhoLeavesWhileThePieceFliesGetsNone) {
    const auto layout = OpenMachine(200);
    const auto piece = layout->ChildAt("SuccessClothImg");
    piece->SetActive(false);
    layout->ChildAt("BtnMake")->GetComponent<Button>()->Press();
    for (int i = 0; i < 400 && !piece->IsActive(); ++i) RunFrame(0.01);
    Play(0.1);
    layout->ChildAt("BtnHome")->GetComponent<Button>()->Press();
    const Vec3 place = piece->Position();
    EXPECT_GT(place.x, 0);
    Play(0.3);
    EXPECT_EQ(piece->Position(), place);
    EXPECT_EQ(machineScreen->family.MixNum, 0);
}

} // namespace
} // namespace Velmira2::UI::MainMenu
