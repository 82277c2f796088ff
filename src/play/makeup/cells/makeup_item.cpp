#include "play/makeup/cells/makeup_item.h"

#include "game/base/button_clicks.h"
#include "game/base/game_event.h"
#include "game/base/game_screens.h"
#include "game/base/video_button.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/progress/config_lookups.h"
#include "game/progress/unlock_model.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/lang/lang_module.h"
#include "sdk/analytics/report_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;
using Tools::UIVideoBtn;

DEFINE_TYPE(MakeupItem)

namespace {

struct Lock {
    MakeupUnlockType type{}; // 0: none
    int value = 0;
};

Lock LockOf(const MakeupItemConfig& row) {
    if (row.UnlockCondition.empty() || row.UnlockCondition[0].datas.size() < 2) return {};
    const auto& condition = row.UnlockCondition[0].datas;
    return {MakeupUnlockType(condition[0]), condition[1]};
}

bool IsLocked(const MakeupItemConfig& row) {
    if (!GameHelper::IsHaveVideoAds || GameHelper::IsDesignMode()) return false;
    const auto [type, value] = LockOf(row);
    const auto game = GameControl::I();
    switch (type) {
    case MakeupUnlockType::Video:
        return true;
    case MakeupUnlockType::Character: {
        const auto* character = CharacterModelConfigManager::Instance().GetCharacterModelConfigByID(value);
        return character && !game->makeupModel->IsFinishMakeupSuccess(character->ModelIndex);
    }
    case MakeupUnlockType::Purchase:
        return !UnlockManager::Instance().CheckItemUnlockState(row.MakeupMaterialID) && GameHelper::IsSupportPay;
    case MakeupUnlockType::ChristmasScore:
        // Out of season nobody could open it.
        return ABTest::IsOpenCristmasActivity() && game->activityModel->ChristmasScore() < value;
    }
    return false;
}

} // namespace

void MakeupItem::InitializeLater() {
    MsgDispatcher::AddEventListener(GameEvent::MakeupItem_VideoBtn_Unlock,
                                    On<&MakeupItem::OnMaterialVideoUnlock>(this));
    static constexpr Click<MakeupItem> clicks[] = {
        {"MakeupIcon", &MakeupItem::OnClickBtnMakeupItemIcon},
        {"BtnBuy", &MakeupItem::OnClickBtnBuy, false},
        {"BtnChristmas", &MakeupItem::OnClickBtnChristmas},
    };
    BindClicks(this, clicks);
    const auto video = Get<UIVideoBtn>("BtnVideo");
    video->AddVideoBtnEvent([this](bool isReady) {
        if (isReady) watchedMaterialID = makeupMaterialID;
    });
    video->AddVideoPlayCallBack(On<&MakeupItem::OnVideoPlayResult>(this));
    UIExtension::AddClick(video, PlayClickSound); // the video itself is the button's affair
}

void MakeupItem::Dispose() {
    MsgDispatcher::RemoveEventListener(GameEvent::MakeupItem_VideoBtn_Unlock,
                                       On<&MakeupItem::OnMaterialVideoUnlock>(this));
    onClick = nullptr;
    BaseItem::Dispose();
}

// What it shows

void MakeupItem::setMakeupItemConfig(const MakeupItemConfig& row, MakeupMaterialType type, int place,
                                     bool isInNewView) {
    if (isInNewView) gameObject->SetLocalScale({0.85f, 0.85f, 0.85f});
    makeupItemConfig = &row;
    makeupMaterialType = type;
    makeupItemIndex = row.MakeupMaterialLocation;
    touchIndex = place;
    makeupMaterialID = row.MakeupMaterialID;
    unlockType = int(LockOf(row).type);
    isActivity = row.IsActivityMaterial;

    const auto game = GameControl::I();
    const bool isChristmas = ABTest::IsOpenCristmasActivity();
    Show("BestMatch", game->look.isBestMatchMaterial(row));
    Show("IsNew", row.IsNewMaterial);
    Show("ChristmasHatImg", isChristmas);
    Show("ImgChristmas", isChristmas && isActivity);
    ShowIcon();
    ShowLock();
    gameObject->SetActive(true);
}

void MakeupItem::ShowIcon() {
    const auto icon = Get<Image>("MakeupIcon");
    if (!gameObject->Parent()->IsActiveInTree()) icon->sprite = nullptr; // the list doesn't come with the last step's
    const auto type = MakeupMaterialType(makeupItemConfig->MakeupMaterialType);
    if (type >= MakeupMaterialType::FullBody_Cloth && type <= MakeupMaterialType::FullBody_Wing) {
        UIExtension::SetSprite(icon, GameHelper::GetMakeupMaterialFullBodyIconByType(*makeupItemConfig), "Com_Fullbody",
                               true);
    } else {
        const auto& character = *GameControl::I()->CurCharacterModelBean->characterModelConfig;
        UIExtension::SetSprite(icon, GameHelper::GetMakeupMaterialIconByType(*makeupItemConfig), character.ModelName,
                               true);
    }
}

void MakeupItem::ShowLock() {
    const auto [type, value] = LockOf(*makeupItemConfig);
    const bool isLocked = IsLocked(*makeupItemConfig);
    const bool isForNextGuest = type == MakeupUnlockType::Character;
    const bool isForVideo = isLocked && (type == MakeupUnlockType::Video || isForNextGuest);
    if (isForVideo) {
        const auto video = Get<UIVideoBtn>("BtnVideo");
        if (video->videoID != value) video->ResetVideoBtnData(value);
        Show("NormalVideoIcon", !isForNextGuest);
        Show("LevelUnlock", isForNextGuest);
        Get<Text>("UnlockLevel")->text = GameFrameEntry::GetModule<LangModule>()->GetFormat("Main.Day", value);
    }
    Show("BtnVideo", isForVideo);
    Show("BtnBuy", isLocked && type == MakeupUnlockType::Purchase);
    Show("BtnChristmas", isLocked && type == MakeupUnlockType::ChristmasScore);
}

void MakeupItem::CheckUnlock() {
    if (makeupItemConfig) Show("BtnBuy", unlockType == int(MakeupUnlockType::Purchase) && IsLocked(*makeupItemConfig));
}

bool MakeupItem::IsFree() const {
    return gameObject->IsActive() && !Get("BtnVideo")->IsActive() && !Get("BtnBuy")->IsActive() &&
           !Get("BtnChristmas")->IsActive();
}

// What it does

void MakeupItem::OnClickBtnMakeupItemIcon() {
    if (onClick) onClick(*this);
}

void MakeupItem::OnClickBtnBuy() {
    GameHelper::SetBannerVisibile(false);
    GameScreens::Open("ShopUI", {[] { GameHelper::SetBannerVisibile(true); }});
}

void MakeupItem::OnClickBtnChristmas() { GameScreens::Open("ChristmasMainTipUI"); }

void MakeupItem::OnVideoPlayResult(bool isWatched) {
    if (!isWatched || watchedMaterialID != makeupMaterialID) return; // it came late: another material lies here
    MsgDispatcher::SendMessage(GameEvent::MakeupItem_VideoBtn_Unlock, {makeupMaterialID});
    VexSDK::ReportManager::Instance->Report("develop_trail", {{"develop_type", "Makeup"},
                                                              {"develop_type2", EnumText(makeupMaterialType)},
                                                              {"develop_type3", std::to_string(makeupItemIndex)},
                                                              {"develop_lv", GameControl::I()->ModelNumber()},
                                                              {"economy_type", "Video"}});
    const bool isWorn = GameControl::I()->look.worn[makeupMaterialType] == makeupItemIndex;
    if (onClick && !isWorn) onClick(*this); // else it would be taken off
}

void MakeupItem::OnMaterialVideoUnlock(const Args& arguments) {
    if (arguments[0].As<int>() == makeupMaterialID) Show("BtnVideo", false);
}

} // namespace Velmira2::UI::MainMenu
