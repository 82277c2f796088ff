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
#include "screens/album/kept_photo.h"
#include "screens/christmas/reward_track.h"
#include "screens/common/list_cells.h"
#include "services/app_user_manager.h"

#include <ranges>

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ChristmasPhotoItem)
DEFINE_TYPE(ChristmasActivityUI)

namespace {
RowList<ChristmasSystemConfig> Gifts() { return ChristmasSystemManager::Instance().GetChristmasSystemConfigList(); }
} // namespace

void ChristmasPhotoItem::InitializeLater() {
    UIExtension::AddClick(Get<Image>("PhotoImg"), [this] {
        if (onClick) onClick(Get<Image>("PhotoImg")->sprite, photoName);
    });
}

void ChristmasPhotoItem::SetData(const std::string& photo) {
    photoName = photo;
    ShowInSight(gameObject, Get<Image>("PhotoImg"), photo);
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
    TakeTapsSoon(); // its way to a make-up lies where the tree was
    const auto newRewards = ShowNewRewards();
    BuildRewardTrack();
    Run([this] { return FingerTipRoutine(); });

    WelcomePoints(std::exchange(GameControl::I()->christmas.NewChristmasPoints, 0), newRewards);
}

// They are counted when the gifts that they brought have been looked at.
void ChristmasActivityUI::WelcomePoints(int points, Ptr<BaseUI> newRewards) {
    if (points == 0) {
        ShowNewestLook();
        ShakeNextGift();
        return;
    }
    const int before = GameControl::I()->activityModel->ChristmasScore() - points;
    const RewardTrack track(Gifts(), before);
    ShowScore(before, track.filledRows, track.markerRows);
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
    const auto icons = GameControl::I()->activityModel->TakeNewRewards();
    return icons.empty() ? nullptr : GameScreens::Open("ChirstmasRewardUI", {icons});
}

// The rows hang from above, so the highest gift comes first.
void ChristmasActivityUI::BuildRewardTrack() {
    const int score = GameControl::I()->activityModel->ChristmasScore();
    const auto gifts = Gifts();
    const RewardTrack track(gifts, score);
    const int count = int(gifts.size());
    const auto rows = Get("ScoreProgress"), branch = Get("ChristamasRewardItem");
    const auto setHeight = [](Ref<SceneObject> node, float height) { node->SetSize({node->GetRect().width, height}); };

    // On a long phone the branches lie further apart, so that the tree still reaches the sky.
    constexpr float Foot = 100, Crown = 180;
    const float room = Get("ChristmasScrollView")->GetRect().height - Foot - Crown;
    const float rowHeight = std::max(branch->GetRect().height, room / float(std::max(count, 1)));
    setHeight(branch, rowHeight);
    setHeight(rows, rowHeight * float(count));
    setHeight(Get("ChristmasRewardContent"), rowHeight * float(count) + Foot);
    for (int i = count - 1; i >= 0; --i) {
        const auto row = New<ChristamasRewardItem>();
        row->Instantiate(Get<UIOutlet>("ChristamasRewardItem"), rows);
        row->SetData(*gifts[size_t(i)], i >= track.reached);
        AppearInTurn(row->gameObject, i);
        if (i == track.reached) nextGift = row;
        rewardItems.push_back(row);
    }

    Get("ProgressFill")->SetActive(track.filledRows > 0);
    Get("FullHook")->SetActive(track.IsComplete());
    const auto marker = Get("NowScoreBg");
    marker->SetActive(track.hasMarker);
    marker->SetSiblingIndex(rows->ChildCount() - 1);
    ShowScore(score, track.filledRows, track.markerRows);
    if (track.filledRows > 0) Run([this, row = std::max(track.reached, 1)] { return ScrollTrackRoutine(row); });
}

void ChristmasActivityUI::ShowScore(int score, float filledRows, float markerRows) {
    const auto fill = Get("ProgressFill"), marker = Get("NowScoreBg");
    const float rowHeight = Get("ChristamasRewardItem")->GetRect().height;
    const float border = filledRows == float(rewardItems.size()) ? 5 : 0;
    fill->SetSize({fill->GetRect().width, filledRows * rowHeight - border});
    marker->SetPosition(Get("ScoreBgPos")->Position());
    marker->SetAnchoredPosition(marker->AnchoredPosition() + Vec2(0, (markerRows - filledRows) * rowHeight));
    Get<Text>("NowScoreTxt")->text = std::to_string(score);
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
Task<void> ChristmasActivityUI::ShowNewestLook() {
    const Ptr<ChristmasActivityUI> self(this);
    const auto looks = PhotoControl::I()->GetChristmasPhotoList();
    if (looks.empty()) co_return;
    const auto picture = co_await PhotoControl::I()->LoadSmallPhoto(looks.back().name);
    if (!picture || IsDisposed()) co_return;
    Get<Image>("NewestLookImg")->sprite = picture;
    Get("NewestLook")->SetActive(true);
}

// It flies there, stars run from it into the marker, and the track fills.
Routine ChristmasActivityUI::WelcomeLookRoutine(int points) {
    co_await ShowNewestLook();
    if (IsDisposed()) co_return;
    Get<Animator>("NewestLook")->Play("arrive");
    co_await Seconds(0.6);
    if (IsDisposed()) co_return;

    PlaySound(AudioParams::STEP_FINISH);
    Tweens::Scale(Get("NowScoreBg"), 1, 0.3f).SetEase(Ease::OutBack);
    const Vec3 start = Get("NewestLook")->Position(), end = Get("NowScoreBg")->Position();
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
    CountUp(GameControl::I()->activityModel->ChristmasScore(), points);
    co_await Seconds(0.6);
    if (IsDisposed()) co_return;
    ShakeNextGift();
    if (GetArg<bool>(0)) TipControl::I()->ShowTip("Common.UploadSuccess", TipPlace::Middle); // not over her photo
}

void ChristmasActivityUI::CountUp(int score, int points) {
    const RewardTrack before(Gifts(), score - points), now(Gifts(), score);
    Tweens::Value(0, 1, 0.6f, [self = Ptr<ChristmasActivityUI>(this), before, now, score, points](float part) {
        if (self->IsDisposed()) return;
        self->ShowScore(score - points + int(float(points) * part), std::lerp(before.filledRows, now.filledRows, part),
                        std::lerp(before.markerRows, now.markerRows, part));
    });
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
    IgnoreDoubleTap(Get(isRewards ? "BtnMyMakeup" : "BtnReward")); // each lies where the other was
}

void ChristmasActivityUI::ShowMyMakeupTab() {
    ShowTab(false);
    if (!std::exchange(isGalleryBuilt, true)) BuildChristmasGallery();
}

void ChristmasActivityUI::BuildChristmasGallery() {
    const auto looks = PhotoControl::I()->GetChristmasPhotoList();
    for (auto& look : std::views::reverse(looks)) { // the newest first
        const auto cell = New<ChristmasPhotoItem>();
        cell->Instantiate(Get<UIOutlet>("ChristmasPhotoItem"), Get("ChristmasContent"));
        cell->SetData(look.name);
        cell->Get("Lights")->SetActive(photoItems.size() % 2 == 0); // they hang behind both looks of a row
        cell->onClick = [this](Ptr<Sprite> picture, const std::string& name) { ShowBigPhoto(picture, name); };
        photoItems.push_back(cell);
    }
}

void ChristmasActivityUI::ShowBigPhoto(Ptr<Sprite> picture, const std::string& name) {
    PlayClickSound();
    selectedPhotoName = name;
    ShowLarge(Get<Image>("BigPhotoImg"), picture, name);
    Get("BigPhotoParent")->SetActive(true);
    IgnoreDoubleTap(Get("BigPhotoParent")); // it must not close it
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
    const int next = game->makeupModel->JumpMakeupStep();
    if (!game->IsInvited(next) || !game->CharacterIsUnlock(next)) game->ModelIndex = 1;
    game->GotoMakeup(true);
}

// After a look was sent in there is no home below. One that is there shows who is current now: a gift may have led to
// another guest.
void ChristmasActivityUI::GoHome() {
    if (!GameFrameEntry::GetModule<UIModule>()->GetUI("LoadingUI"))
        return GameScreens::Replace(Ptr<ChristmasActivityUI>(this), "LoadingUI");
    MsgDispatcher::SendMessage(GameEvent::UpdateCharacter_Scroll);
    CloseSelf();
}

} // namespace Velmira2::UI::MainMenu
