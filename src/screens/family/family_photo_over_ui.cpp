#include "screens/family/family_photo_over_ui.h"

#include "game/base/button_clicks.h"
#include "game/base/game_event.h"
#include "game/base/game_screens.h"
#include "game/base/tip_control.h"
#include "game/base/video_button.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/photo_control.h"
#include "kernel/events/msg_dispatcher.h"
#include "play/common/at_quit.h"
#include "play/common/picture.h"
#include "screens/result/latest_photo.h"
#include "screens/result/likes.h"
#include "services/app_user_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;
using Tools::UIVideoBtn;

DEFINE_TYPE(FamilyPhotoOverUI)

FamilyPhotoOverUI::FamilyPhotoOverUI() {
    OpenAnim = EUIAnim::FadeIn;
    CloseAnim = EUIAnim::FadeOut;
    pause = 1; // a little less than from the shutter to here: who taps on slowly is to see the photo, too
}

void FamilyPhotoOverUI::InitializeLater() {
    family = GetArg<Family>();
    GameControl::I()->makeupModel->SetIsHadMixMakeup(true); // from now on mixing costs more
    MsgDispatcher::AddEventListener(GameEvent::Diamond_Change, On<&FamilyPhotoOverUI::OnDiamondChange>(this));
    CustomReportManager::Instance().EnterChildGameOverUIProgress();
    CustomReportManager::Instance().ChildSuccessClothTimesProgress(family.MixNum);
    RefreshDiamondText();
    static constexpr Click<FamilyPhotoOverUI> clicks[] = {
        {"BtnNext", &FamilyPhotoOverUI::OnNextClick},
        {"BtnHome", &FamilyPhotoOverUI::OnHomeClick},
        {"BtnShare", &FamilyPhotoOverUI::ShareFamilyPhoto},
    };
    BindClicks(this, clicks);
    UIExtension::AddClick(Get<UIVideoBtn>("BtnDoubleReward"), PlayClickSound);
    Get<UIVideoBtn>("BtnDoubleReward")->AddVideoPlayCallBack([this](bool isWatched) {
        OnDoubleRewardResult(isWatched);
    });
    gameObject->AddComponent<AtQuit>()->pay = [this] { Pay(1); };
    Run([this] { return RibbonEffectRoutine(); });
    ShowLatestPhoto(*this);
    ShowParents();
    likesSequence = RollLikes(*this, "LikesNums");
    Get<Text>("RewardTxt")->text = "X" + std::to_string(family.MixScore);
    Get("BtnDoubleReward")->SetActive(family.MixScore > 0); // no video for twice nothing
}

void FamilyPhotoOverUI::Dispose() {
    likesSequence.Kill();
    MsgDispatcher::RemoveEventListener(GameEvent::Diamond_Change, On<&FamilyPhotoOverUI::OnDiamondChange>(this));
    BaseUI::Dispose();
}

void FamilyPhotoOverUI::RefreshDiamondText() {
    Get<Text>("DiamondTxt")->text = std::to_string(GameControl::I()->GetDiamondsNum());
}

Routine FamilyPhotoOverUI::RibbonEffectRoutine() {
    co_await Seconds(0.3);
    if (!IsDisposed()) Get("Match_Effect_caidai")->SetActive(true);
}

void FamilyPhotoOverUI::ShowParents() {
    for (auto [outlet, id] : {std::pair{"Mother", family.MotherId}, {"Father", family.FatherId}}) {
        const auto parent = Get(outlet);
        const std::string file = std::to_string(id) + ".png";
        for (auto* hand : {"Hands/Left", "Hands/Right"}) Picture::Show(parent->ChildAt(hand), "Family/hand_" + file);
        Picture::Show(parent->ChildAt("Frame/Ground/Face"), "Family/glad_" + file,
                      [parent] { parent->SetActive(true); });
    }
}

// The ways out. A video may end after another one was taken.

bool FamilyPhotoOverUI::Pay(int factor) {
    if (std::exchange(isPaid, true)) return false;
    GameControl::I()->AddDiamonds(factor * family.MixScore);
    return true;
}

void FamilyPhotoOverUI::OnNextClick() {
    if (Pay(1)) GoNextFamily();
}

void FamilyPhotoOverUI::OnHomeClick() {
    if (Pay(1)) GameScreens::Replace(Ptr<FamilyPhotoOverUI>(this), "LoadingUI");
}

void FamilyPhotoOverUI::OnDoubleRewardResult(bool isWatched) {
    if (!isWatched) return TipControl::I()->ShowTip("Common.GetFalse");
    if (Pay(2)) GoNextFamily();
}

void FamilyPhotoOverUI::GoNextFamily() { GameScreens::Replace(Ptr<FamilyPhotoOverUI>(this), "FamilyChoiceUI"); }

void FamilyPhotoOverUI::ShareFamilyPhoto() {
    VexSDK::AppUserManager::ShowShareApp(2, "", "", PhotoControl::I()->NowMakeupPhotoPath());
}

} // namespace Velmira2::UI::MainMenu
