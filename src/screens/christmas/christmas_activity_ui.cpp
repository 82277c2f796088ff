#include "screens/christmas/christmas_activity_ui.h"

#include "engine/motion/animation.h"
#include "engine/motion/tween.h"
#include "engine/text/text.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/base/game_screens.h"
#include "game/base/tip_control.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/play/photo_control.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/screens/ui_module.h"
#include "screens/christmas/reward_track.h"
#include "screens/result/next_game.h"
#include "services/app_user_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ChristmasPhotoItem)
DEFINE_TYPE(ChristmasActivityUI)

void ChristmasPhotoItem::InitializeLater() {
    UIExtension::AddClick(Get<Image>("PhotoImg"), [this] {
        if (onClick) onClick(photoName);
    });
}

void ChristmasPhotoItem::SetData(Ptr<Sprite> photo, const std::string& name) {
    Get<Image>("PhotoImg")->sprite = photo;
    photoName = name;
}

void ChristmasActivityUI::InitializeLater() {
    GameHelper::SetBannerVisibile(false);
    static constexpr Click<ChristmasActivityUI> clicks[] = {
        {"BtnHome", &ChristmasActivityUI::GoHome},
        {"BtnTip", &ChristmasActivityUI::OpenRules},
        {"BtnMyMakeup", &ChristmasActivityUI::ShowMyMakeupTab},
        {"BtnReward", &ChristmasActivityUI::ShowRewardTab},
        {"BtnJoin", &ChristmasActivityUI::GoChristmasMakeup},
        {"BtnGoMakeup", &ChristmasActivityUI::GoChristmasMakeup},
        {"Share_Btn", &ChristmasActivityUI::SharePhoto},
        {"Save_Btn", &ChristmasActivityUI::SavePhoto},
        {"CloseBigPhotoBtn", &ChristmasActivityUI::CloseBigPhoto},
    };
    BindClicks(this, clicks);
    const auto newRewards = ShowNewRewards();
    BuildRewardTrack();
    Run([this] { return FingerTipRoutine(); });

    const int points = std::exchange(GameControl::I()->NewChristmasPoints, 0);
    if (points == 0) {
        ShowNewestLook();
        ShakeNextGift();
        return;
    }
    ShowArrived(points, 0);
    Get("NowScoreBg")->SetLocalScale({0, 0, 1});
    const auto welcome = [self = Ptr<ChristmasActivityUI>(this), points] {
        if (!self->IsDisposed()) self->Run([self, points] { return self->WelcomeLookRoutine(points); });
    };
    if (newRewards)
        newRewards->CloseAction = welcome;
    else
        welcome();
}

void ChristmasActivityUI::Dispose() {
    UIExtension::Dispose(rewardItems);
    UIExtension::Dispose(photoItems);
    BaseUI::Dispose();
}

// The track

Ptr<BaseUI> ChristmasActivityUI::ShowNewRewards() {
    const auto icons = GameControl::I()->activityModel->GetGiftGetRewardList();
    return icons.empty() ? nullptr : GameScreens::Open("ChirstmasRewardUI", {icons});
}

// The rows hang from above, so the highest gift comes first.
void ChristmasActivityUI::BuildRewardTrack() {
    const int score = GameControl::I()->activityModel->ChristmasScore();
    const auto gifts = ChristmasSystemManager::Instance().GetChristmasSystemConfigList();
    const RewardTrack track(gifts, score);
    const int count = int(gifts.size());
    const auto rows = Get("ScoreProgress");
    const float rowHeight = Get("ChristamasRewardItem")->GetRect().height;
    const auto setHeight = [](Ref<SceneObject> node, float height) { node->SetSize({node->GetRect().width, height}); };

    Get<Text>("NowScoreTxt")->text = std::to_string(score);
    setHeight(rows, rowHeight * float(count));
    setHeight(Get("ChristmasRewardContent"), rowHeight * float(count) + 100);
    for (int i = count - 1; i >= 0; --i) {
        const auto row = New<ChristamasRewardItem>();
        row->Instantiate(Get<UIOutlet>("ChristamasRewardItem"), rows);
        row->SetData(*gifts[size_t(i)], i >= track.reached);
        row->Appear(i);
        if (i == track.reached) nextGift = row;
        rewardItems.push_back(row);
    }

    Get("ProgressFill")->SetActive(track.filledRows > 0);
    Get("FullHook")->SetActive(track.IsComplete());
    const auto marker = Get("NowScoreBg");
    marker->SetActive(track.hasMarker);
    marker->SetSiblingIndex(rows->ChildCount() - 1);
    FillTrack(track.filledRows);
    if (track.filledRows > 0) Run([this, row = std::max(track.reached, 1)] { return ScrollTrackRoutine(row); });
}

void ChristmasActivityUI::FillTrack(float rows) {
    const auto fill = Get("ProgressFill");
    const float rowHeight = Get("ChristamasRewardItem")->GetRect().height;
    const float border = rows == float(rewardItems.size()) ? 5 : 0;
    fill->SetSize({fill->GetRect().width, rows * rowHeight - border});
    Get("NowScoreBg")->SetPosition(Get("ScoreBgPos")->Position());
}

// Once the rows lie in their places.
Routine ChristmasActivityUI::ScrollTrackRoutine(int row) {
    co_await EndOfFrame();
    const auto rows = Get("ScoreProgress"), content = Get("ChristmasRewardContent");
    if (IsDisposed() || row >= rows->ChildCount()) co_return;
    const float view = Get("ChristmasScrollView")->GetRect().height, length = content->GetRect().height;
    const float y = rows->Child(row)->LocalPosition().y;
    const float offset = std::max(0.0f, std::min(-0.5f * view - y, length - view));
    content->SetAnchoredPosition({content->AnchoredPosition().x, -offset});
}

// The look sent in last hangs at the top of the tree.
void ChristmasActivityUI::ShowNewestLook() {
    const auto photos = PhotoControl::I();
    const auto looks = photos->GetChristmasPhotoList();
    const auto picture = looks.empty() ? photos->_spriteDic.end() : photos->_spriteDic.find(looks.back().name);
    if (picture == photos->_spriteDic.end()) return;
    Get<Image>("NewestLookImg")->sprite = picture->second;
    Get("NewestLook")->SetActive(true);
}

// The track as it was before the last points came, and on its way from there.
void ChristmasActivityUI::ShowArrived(int points, float part) {
    const auto gifts = ChristmasSystemManager::Instance().GetChristmasSystemConfigList();
    const int score = GameControl::I()->activityModel->ChristmasScore();
    const float from = RewardTrack(gifts, score - points).filledRows, to = RewardTrack(gifts, score).filledRows;
    FillTrack(from + (to - from) * part);
    Get<Text>("NowScoreTxt")->text = std::to_string(score - int(float(points) * (1 - part)));
}

// It flies there, stars run from it into the marker, and the track fills.
Routine ChristmasActivityUI::WelcomeLookRoutine(int points) {
    ShowNewestLook();
    Get<Animator>("NewestLook")->Play("arrive");
    co_await Seconds(0.6);
    if (IsDisposed()) co_return;

    UIAudioManager::Instance().Play(AudioCompositeType::Parallel, {AudioParams::STEP_FINISH});
    Tweens::Scale(Get("NowScoreBg"), 1, 0.3f).SetEase(Ease::OutBack);
    const Vec3 start = Get("NewestLook")->Position(), end = Get("ScoreBgPos")->Position();
    const Vec3 bow{end.x, start.y, start.z};
    const auto stars = Get("Stars");
    stars->SetActive(true);
    for (int i = 0; i < stars->ChildCount(); ++i) {
        const auto star = stars->Child(i);
        star->SetPosition(start);
        Tweens::Path(star, {start + (bow - start) * 0.6f, end}, 0.5f, true)
            .SetDelay(0.06f * float(i))
            .OnComplete([star] { star->SetActive(false); });
    }
    co_await Seconds(0.45);
    if (IsDisposed()) co_return;
    Tweens::Value(0, 1, 0.6f, [self = Ptr<ChristmasActivityUI>(this), points](float part) {
        if (!self->IsDisposed()) self->ShowArrived(points, part);
    });
    co_await Seconds(0.6);
    if (IsDisposed()) co_return;
    ShakeNextGift();
    if (GetArg<bool>(0)) TipControl::I()->ShowTip("Common.UploadSuccess"); // earlier it would hide the top of the tree
}

Routine ChristmasActivityUI::FingerTipRoutine() {
    co_await Seconds(2);
    if (IsDisposed()) co_return;
    Get("FingerTip")->SetActive(true);
    Tweens::MoveLocal(Get("FingerTip"), {162, 15, 0}, 0.5f).SetEase(Ease::Linear).SetLoops(-1, Loop::PingPong);
}

// The gallery

void ChristmasActivityUI::ShowTab(bool isRewards) {
    for (auto* outlet : {"BtnMyMakeup", "RewardParent"}) Get(outlet)->SetActive(isRewards);
    for (auto* outlet : {"BtnReward", "PhotoParent"}) Get(outlet)->SetActive(!isRewards);
}

void ChristmasActivityUI::ShowMyMakeupTab() {
    ShowTab(false);
    if (!std::exchange(isGalleryBuilt, true)) BuildChristmasGallery();
}

void ChristmasActivityUI::BuildChristmasGallery() {
    const auto photos = PhotoControl::I();
    auto looks = photos->GetChristmasPhotoList();
    std::ranges::reverse(looks); // the newest first
    for (auto& look : looks) {
        const auto picture = photos->_spriteDic.find(look.name);
        if (picture == photos->_spriteDic.end()) continue;
        const auto cell = New<ChristmasPhotoItem>();
        cell->Instantiate(Get<UIOutlet>("ChristmasPhotoItem"), Get("ChristmasContent"));
        cell->SetData(picture->second, look.name);
        cell->onClick = [this](const std::string& name) { ShowBigPhoto(name); };
        photoItems.push_back(cell);
    }
}

void ChristmasActivityUI::ShowBigPhoto(const std::string& name) {
    PlayClickSound();
    selectedPhotoName = name;
    const auto photos = PhotoControl::I();
    Get<Image>("BigPhotoImg")->sprite = photos->_spriteDic[name]; // until the whole one is read
    photos->LoadWholePhoto(name, [self = Ptr<ChristmasActivityUI>(this), name](Ptr<Sprite> whole) {
        if (whole && !self->IsDisposed() && name == self->selectedPhotoName)
            self->Get<Image>("BigPhotoImg")->sprite = whole;
    });
    Get("BigPhotoParent")->SetActive(true);
}

void ChristmasActivityUI::CloseBigPhoto() { Get("BigPhotoParent")->SetActive(false); }
void ChristmasActivityUI::SavePhoto() {
    GameControl::I()->Copy2SystemDCIM(PhotoConst::PhotoPath() + selectedPhotoName);
}
void ChristmasActivityUI::SharePhoto() {
    VexSDK::AppUserManager::ShowShareApp(2, "", "", PhotoConst::PhotoPath() + selectedPhotoName);
}

// The ways on

void ChristmasActivityUI::OpenRules() { GameScreens::Open("ChristmasActivityTipUI"); }

void ChristmasActivityUI::GoChristmasMakeup() {
    CustomReportManager::Instance().ChristmasGoMakeupProgress();
    const auto game = GameControl::I();
    if (!game->CharacterIsUnlock(game->makeupModel->JumpMakeupStep())) game->ModelIndex = 1;
    game->GotoMakeup(true);
}

// After a look was sent in there is no home below. One that is there shows who is current now: a gift may have led to
// another guest.
void ChristmasActivityUI::GoHome() {
    if (!GameFrameEntry::GetModule<UIModule>()->GetUI("LoadingUI")) return MainMenu::GoHome();
    MsgDispatcher::SendMessage(GameEvent::UpdateCharacter_Scroll);
    CloseSelf();
}

} // namespace Velmira2::UI::MainMenu
