#include "screens/family/family_mix_ui.h"

#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/base/game_screens.h"
#include "game/base/tip_control.h"
#include "game/base/video_button.h"
#include "game/play/game_control.h"
#include "kernel/events/msg_dispatcher.h"
#include "play/common/figure.h"
#include "play/common/picture.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;
using Tools::UIVideoBtn;

DEFINE_TYPE(FamilyMixUI)

namespace {

std::string ChildPicture(int rowId) { return "Child_" + std::to_string(rowId); }

} // namespace

FamilyMixUI::FamilyMixUI() {
    OpenAnim = EUIAnim::FadeIn;
    CloseAnim = EUIAnim::FadeOut;
}

void FamilyMixUI::InitializeLater() {
    family = GetArg<Family>();
    MsgDispatcher::AddEventListener(GameEvent::Diamond_Change, On<&FamilyMixUI::OnDiamondChange>(this));
    static constexpr Click<FamilyMixUI> clicks[] = {
        {"BtnMake", &FamilyMixUI::OnMakeClick},       {"BtnMakeup", &FamilyMixUI::OnDressUpClick},
        {"BtnBackMix", &FamilyMixUI::OnBackMixClick}, {"BtnTakePhoto", &FamilyMixUI::OnTakePhotoClick},
        {"BtnHome", &FamilyMixUI::OnHomeClick},
    };
    BindClicks(this, clicks);
    UIExtension::AddClick(Get<UIVideoBtn>("BtnMakeVideo"), PlayClickSound);
    Get<UIVideoBtn>("BtnMakeVideo")->AddVideoPlayCallBack([this](bool isWatched) { OnMakeVideoPlayed(isWatched); });

    mixConfigs = ParentRandomSystemManager::Instance().GetMixConfigByParent(family.MotherId, family.FatherId);
    RefreshDiamondText();
    RefreshMixCost();
    RefreshFingerTips();
    CreateClothCells();
    const int child = mixConfigs.empty() ? 1 : mixConfigs.front()->PrefabIndex;
    LoadFigure("Character_c00" + std::to_string(child), Get("ChildModelParent"), {}, 42,
               [self = Ptr<FamilyMixUI>(this)](Ref<SceneObject> figure) { self->characterModelTrans = figure; });
    const auto showParent = [this](const char* picture, const char* bed, int id) {
        Picture::Show(Get(picture), "Family/" + std::to_string(id) + ".png",
                      [bed = Get(bed)] { bed->SetActive(true); });
    };
    showParent("MotherImg", "MotherBed", family.MotherId);
    showParent("FatherImg", "FatherBed", family.FatherId);
}

void FamilyMixUI::CloseBefore() {
    BaseUI::CloseBefore();
    StopMix();
}

void FamilyMixUI::Dispose() {
    MsgDispatcher::RemoveEventListener(GameEvent::Diamond_Change, On<&FamilyMixUI::OnDiamondChange>(this));
    UIExtension::Dispose(clothItems);
    BaseUI::Dispose();
}

void FamilyMixUI::RefreshDiamondText() {
    Get<Text>("DiamondTxt")->text = std::to_string(GameControl::I()->GetDiamondsNum());
}

// Each points until its first use ever. From then on the glove comes when the player waits, to the one next thing.
void FamilyMixUI::RefreshFingerTips() {
    const auto& model = GameControl::I()->makeupModel;
    const bool canDress = family.MixNum > 0;
    Get("FingerImg")->SetActive(!model->IsMixShowFingerTip() && Get("BtnMake")->IsActive()); // never to a video
    Get("ChildFingerTip")->SetActive(!model->IsChildShowFingerTip() && canDress);
    const bool canMix = model->IsMixShowFingerTip() && Get<Button>("BtnMake")->IsEnabled();
    const auto ask = [this](const char* button, bool isNext) { Get<Animator>(button)->Play(isNext ? "ask" : "rest"); };
    ask("BtnMake", canMix && NextMix());
    ask("BtnMakeup", canMix && canDress && !Get("BtnMake")->IsActive()); // all made, or no diamonds left
    ask("BtnBackMix", !canDress);
    ask("BtnTakePhoto", model->IsChildShowFingerTip() && canDress);
}

void FamilyMixUI::CreateClothCells() {
    const auto places = Get("MakeClothParent");
    for (auto* row : mixConfigs) {
        const int index = int(clothItems.size());
        const auto place = places->ChildAt("Cloth_" + std::to_string(index + 1));
        if (!place) return;
        const auto cell = New<MakeClothItem>();
        cell->Instantiate(Get<UIOutlet>("MakeClothItem"), place);
        cell->SetData(*row, index);
        cell->onClick = [this](MakeClothItem& clicked) { OnClothCellClick(clicked); };
        cell->onWish = [this] { Get<Animator>("WayToDress")->Play("hop", 1); };
        clothItems.push_back(cell);
    }
}

// Mixing

const BodyPartMixSystemConfig* FamilyMixUI::NextMix() const {
    const auto made = size_t(family.MixNum);
    return made < std::min(maxMixNum, mixConfigs.size()) ? mixConfigs[made] : nullptr;
}

int FamilyMixUI::MixCost() const {
    const auto* next = NextMix();
    return GameControl::I()->makeupModel->IsHadMixMakeup() ? next->MixCost : next->FirstMixCost;
}

void FamilyMixUI::RefreshMixCost() {
    const auto* next = NextMix();
    const bool isAffordable = next && GameControl::I()->GetDiamondsNum() >= MixCost();
    Get("MixTipsParent")->SetActive(next);
    Get("BtnMake")->SetActive(isAffordable);
    Get("BtnMakeVideo")->SetActive(false);
    Get<Animator>("WayToDress")->Play(next ? "beside" : "near");
    if (!next) return;
    UIExtension::SetSprite(Get<Image>("MixTipImg"), "Part_" + std::to_string(next->BodyPart),
                           UIAtlasName::UIAtlas_Family, true);
    if (isAffordable) {
        Get<Text>("CostTxt")->text = std::to_string(MixCost());
    } else {
        Get<UIVideoBtn>("BtnMakeVideo")->ResetVideoBtnData(next->VideoId);
        Get("BtnMakeVideo")->SetActive(true);
    }
}

void FamilyMixUI::OnMakeVideoPlayed(bool isWatched) {
    if (!isWatched) return TipControl::I()->ShowTip("Child.MakeFlase");
    StartMix(true);
}

void FamilyMixUI::StartMix(bool isVideo) {
    if (!NextMix()) return;
    makeRoutine = Run([this, isVideo] { return MixPartRoutine(isVideo); });
}

// Nothing paid, nothing won.
void FamilyMixUI::StopMix() {
    makeRoutine.Stop();
    handOver.Kill();
}

void FamilyMixUI::SetMixButtonsEnabled(bool isEnabled) {
    for (auto* button : {"BtnMake", "BtnMakeVideo", "BtnMakeup"}) Get<Button>(button)->SetEnabled(isEnabled);
    Get<Animator>("MixButtons")->Play(isEnabled ? "ready" : "busy");
    RefreshFingerTips();
}

Routine FamilyMixUI::MixPartRoutine(bool isVideo) {
    GameControl::I()->makeupModel->SetIsMixShowFingerTip(true);
    SetMixButtonsEnabled(false);
    UIExtension::SetSprite(Get<Image>("SuccessClothImg"), ChildPicture(NextMix()->ID), UIAtlasName::UIAtlas_Family,
                           true);
    takesParts = true;
    MoveChild("stand");
    ThrowIn(GenderType::Woman);
    ThrowIn(GenderType::Man);
    co_await EndOfFrame();
    co_await Seconds(2);
    TakeOutParts();
    co_await PlayMachine("close");
    MoveChild("bounce");
    co_await PlayMachine("work");
    HandOver();
    co_await PlayMachine("open");
    co_await Until([this] { return !handOver.IsActive(); });
    FinishMix(isVideo);
}

Routine FamilyMixUI::PlayMachine(std::string animation) {
    const auto machine = Get<Skeleton>("WashingMachine");
    machine->SetAnimation(0, animation, false);
    co_await Seconds(machine->Duration(animation));
}

namespace {

struct ThrownPart {
    const char *picture, *start, *middle;
    float turn, wait; // the child's eyes follow one, then the other
};
constexpr ThrownPart ThrownParts[] = {{"MontherMoveImg", "MotherStartMoveParent", "MotherMiddlePos", 30, 0},
                                      {"FatherMoveImg", "FatherStartMoveParent", "FatherMiddlePos", -30, 0.6f}};

float GetPartScale(ChildBodyPart part) {
    switch (part) {
    case ChildBodyPart::Pants:
    case ChildBodyPart::Shoe:
        return 0.5f;
    case ChildBodyPart::Hair:
        return 0.2f;
    case ChildBodyPart::Necklace:
        return 0.7f;
    default:
        return 1;
    }
}

} // namespace

// What the parent gives flies into the drum. Not everybody has a thing of each kind.
void FamilyMixUI::ThrowIn(GenderType parent) {
    const auto& thrown = ThrownParts[int(parent)];
    const auto* mix = NextMix();
    const int number = int(parent) < int(mix->MixOrigin.size()) ? mix->MixOrigin[size_t(parent)] : 0;
    const auto start = Get(thrown.start)->ChildAt("Pos_" + std::to_string(mix->BodyPart));
    if (number <= 0 || !start) return;
    const auto picture = Get(thrown.picture);
    const float scale = GetPartScale(ChildBodyPart(mix->BodyPart));
    Picture::Show(
        picture, "Family/makeup_" + std::to_string(number) + ".png", [=, &thrown, self = Ptr<FamilyMixUI>(this)] {
            if (self->IsDisposed() || !self->takesParts) return;
            picture->SetLocalScale({scale, scale, 0});
            picture->SetPosition(start->Position());
            const Vec3 middle = self->Get(thrown.middle)->Position(), drum = self->Get("MoveEndPos")->Position();
            Sequence()
                .Interval(thrown.wait)
                .Call([=] {
                    if (picture) picture->SetActive(self->takesParts); // else the player went home meanwhile
                })
                .Interval(0.2f)
                .Append(Tweens::Path(picture, {middle, drum}, 0.6f, true).OnUpdate([=] { self->LookAt(picture); }))
                .Insert(thrown.wait + 0.5f, Tweens::Rotate(picture, {0, 0, thrown.turn}, 0.3f));
        });
}

void FamilyMixUI::TakeOutParts() {
    takesParts = false;
    for (auto& thrown : ThrownParts) {
        Get(thrown.picture)->SetActive(false);
        Get(thrown.picture)->SetLocalEuler({});
    }
}

// The new piece leaps out of the drum into the child's hands, is held up, and goes to its cell.
void FamilyMixUI::HandOver() {
    const auto cloth = Get("SuccessClothImg");
    const auto cell = clothItems[size_t(family.MixNum)]->gameObject;
    const Vec3 from = Get("SuccessImgStartPos")->Position(), hands = Get("HandsPos")->Position();
    cloth->SetPosition(from);
    cloth->SetLocalScale({0.3f, 0.3f, 1});
    handOver = Sequence();
    handOver.OnUpdate([this, cloth] { LookAt(cloth); }).OnComplete([this] { LookAt(nullptr); });
    handOver.Interval(0.12f)
        .Call([cloth] { cloth->SetActive(true); })
        .Append(Tweens::Path(cloth, {Get("LeapPos")->Position(), hands}, 0.33f, true))
        .Join(Tweens::Scale(cloth, 1.25f, 0.33f))
        .Call([this] {
            MoveChild("cheer");
            PlaySound(AudioParams::CHANGE_CLOTHES);
        })
        .Append(Tweens::Scale(cloth, 1.45f, 0.1f))
        .Append(Tweens::Scale(cloth, 1.3f, 0.1f))
        .Interval(0.18f)
        .Append(Tweens::Move(cloth, cell->Position(), 0.27f).SetEase(Ease::InOutQuad))
        .Join(Tweens::Scale(cloth, 0.72f, 0.27f))
        .Call([cloth] { cloth->SetActive(false); });
}

void FamilyMixUI::MoveChild(const std::string& clip) {
    if (characterModelTrans) characterModelTrans->GetComponent<Animator>()->Play(clip);
}

void FamilyMixUI::LookAt(Ref<SceneObject> thing) {
    if (!characterModelTrans) return;
    const Vec3 way = thing ? thing->Position() - characterModelTrans->Position() : Vec3{};
    const float distance = std::hypot(way.x, way.y);
    for (auto [part, reach] : {std::pair{"face/irises", 0.2f}, {"face/pupils", 0.36f}})
        characterModelTrans->ChildAt(part)->SetLocalPosition(distance > 0 ? way * (reach / distance) : Vec3{});
}

void FamilyMixUI::FinishMix(bool isVideo) {
    const auto* mix = NextMix();
    family.MixScore += mix->DressReward;
    if (!isVideo) GameControl::I()->ReduceDiamonds(MixCost());
    clothItems[size_t(family.MixNum)]->SuccessMix();
    for (auto& cell : clothItems) cell->DoScaleAction();
    CustomReportManager::Instance().MixClothSuccessProgress(ChildBodyPart(mix->BodyPart));
    ++family.MixNum;
    RefreshMixCost();
    SetMixButtonsEnabled(true);
}

// Dressing

void FamilyMixUI::OnDressUpClick() {
    const auto& model = GameControl::I()->makeupModel;
    if (!std::exchange(hasEnteredWear, true)) model->SetEnterChildWearClothTimes(model->EnterChildWearClothTimes() + 1);
    ShowView(ChildBackToLoadingType::DressUp);
}

void FamilyMixUI::OnBackMixClick() { ShowView(ChildBackToLoadingType::Mix); }

void FamilyMixUI::ShowView(ChildBackToLoadingType view) {
    backType = view;
    const bool isMix = view == ChildBackToLoadingType::Mix;
    Get("MakeParent")->SetActive(isMix);
    Get("ChildWearParent")->SetActive(!isMix);
    if (const auto size = Get<Animator>("ChildModelParent")) size->Play(isMix ? "mix" : "dress");
    const auto places = Get(isMix ? "MakeClothParent" : "ChildChangeClothParent");
    for (size_t i = 0; i < clothItems.size(); ++i) {
        clothItems[i]->gameObject->SetParent(places->ChildAt("Cloth_" + std::to_string(i + 1)));
        clothItems[i]->SetIsMix(isMix);
    }
    RefreshFingerTips();
}

void FamilyMixUI::OnClothCellClick(MakeClothItem& cell) {
    PlaySound(AudioParams::CHANGE_CLOTHES);
    const auto& model = GameControl::I()->makeupModel;
    if (!model->IsChildShowFingerTip()) model->SetIsChildShowFingerTip(true);
    RefreshFingerTips();
    CustomReportManager::Instance().MixClothWearProgress(ChildBodyPart(cell.partId));
    Get<ParticleSystem>("FullBodyCompleteEffect")->Play();
    WearChildPart(ChildBodyPart(cell.partId));
}

void FamilyMixUI::WearChildPart(ChildBodyPart part) {
    struct Change {
        ChildBodyPart part;
        const char* path;
        bool isWorn;
    };
    using enum ChildBodyPart;
    static constexpr Change changes[] = {
        {Cloth, "cloth_fullbody/undies", false},       {Cloth, "cloth_fullbody/cloth/cloth_1", true},
        {Pants, "cloth_fullbody/shorts", false},       {Pants, "cloth_fullbody/pants/pants_1", true},
        {Shoe, "cloth_fullbody/shoe/shoe_1", true},    {Hair, "hair/hair_0", false},
        {Hair, "headgear/headgear_1", true},           {Hair, "hair/hair_1", true},
        {Necklace, "necklace/necklace_1", true},       {Earring, "earring/earring_1", true},
        {Dress, "cloth_fullbody/undies", false},       {Dress, "cloth_fullbody/shorts", false},
        {Dress, "cloth_fullbody/dress/dress_1", true},
    };
    if (!characterModelTrans) return;
    for (auto& change : changes) {
        if (change.part == part) Look::SetBodyPartVisible(change.path, change.isWorn, characterModelTrans);
    }
}

// The ways out

// The next screen takes the child over.
void FamilyMixUI::OnTakePhotoClick() {
    GameScreens::Replace(Ptr<FamilyMixUI>(this), "FamilyTakePhotoUI", {characterModelTrans, family});
}

void FamilyMixUI::OnHomeClick() {
    StopMix(); // a mix may end before home has come
    CustomReportManager::Instance().ChildStepBackToLodingProgress(backType);
    GameScreens::Replace(Ptr<FamilyMixUI>(this), "LoadingUI");
}

} // namespace Velmira2::UI::MainMenu
