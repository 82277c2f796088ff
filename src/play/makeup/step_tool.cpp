#include "play/makeup/step_tool.h"

#include "engine/system/time.h"
#include "engine/widgets/input.h"
#include "engine/widgets/pointer.h"
#include "game/base/game_event.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/play/interstitial_rules.h"
#include "game/play/scratch_surface.h"
#include "kernel/events/input_manager.h"
#include "kernel/events/msg_dispatcher.h"
#include "play/common/leading_finger.h"
#include "play/makeup/main_ui.h"
#include "play/makeup/scratch/scratch_card_manager.h"
#include "play/makeup/steps.h"
#include "presentation/audio/ui_audio_manager.h"
#include "resources/bundles/res_load_helper.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

namespace {

const StepPlay::Touch* TouchNow() {
    const auto* play = StepInPlay();
    return play && play->touch ? &*play->touch : nullptr;
}

void PlayTouchSound(const StepPlay::Touch& touch) {
    if (touch.isSoundRepeated)
        MsgDispatcher::SendMessage(GameEvent::Scrath_Audio_Start_Play, {touch.sound});
    else if (touch.sound)
        GameFrame::PlaySound(touch.sound);
}

// How far the place lies from the point's area
float Miss(const ComponentTouch& point, Vec3 place) { return (point.Nearest(place) - place).Length(); }

const Delegate<float, float> forgetAd = [](float, float) { BannerManager::I()->IsPlayInterst = false; };

} // namespace

// Coming and going

void StepTool::Load(const std::string& name, Place place, const int& removals,
                    std::function<void(Ref<SceneObject>)> loaded) {
    const std::string path = "Effect/Prefabs/" + name + ".prefab";
    ResLoadHelper::LoadAsset(
        path, [=, this, open = Ref<MainUI>(&screen), asked = removals, &removals](Ptr<ResourcesInfo> info) {
            if (!open || open->IsDisposed() || asked != removals) return;
            const auto effect = info ? info->Instantiate(false) : nullptr;
            if (!effect) {
                CLog::Error("动画资源" + path + "找不到");
                return loaded(nullptr);
            }
            effect->name = name;
            effect->SetParent(screen.Get("MakeupMaterialRoot"));
            effect->SetLocalPosition({place.x, place.y, 0});
            effect->SetLocalScale({place.scale, place.scale, 0});
            effect->SetActive(true);
            loaded(effect);
        });
}

void StepTool::LoadMakeupMaterial(const std::string& name, Place place, std::function<void(float)> ready) {
    Load(name, place, toolRemovals, [=, this](Ref<SceneObject> tool) {
        if (!tool) return GoOnWithout();
        makeupMaterialObj = tool;
        const auto body = tool->ChildAt(name);
        makeupMaterialAnim = body ? body->GetComponent<Skeleton>() : nullptr;
        MeasureTip();
        Paint();
        screen.stillLife.HandOver(tool);
        if (const auto hand = body ? body->ChildAt("hand") : nullptr) screen.DoStartCoroutine(ShowHints(hand));
        if (place.playStart) Play("Start", false);
        if (ready) ready(place.playStart ? GetAnimationDuration("Start") : 0);
    });
}

// The player isn't to be stuck.
void StepTool::GoOnWithout() {
    isMissing = true;
    screen.scratchFrame.SetScratchAreaVisible(false);
    screen.cleansing.ClearAway();
    if (const auto surface = ScratchSurface::Instance) surface->SetScratchSurfaceSpriteVisible(false);
    screen.controls.next.Show(true, true);
}

void StepTool::LoadMakeupAction(const std::string& name, Place place, std::function<void()> ready) {
    Load(name, place, propRemovals, [=, this](Ref<SceneObject> prop) {
        if (!prop) return;
        makeupActionObj = prop;
        const auto body = prop->ChildAt(name);
        makeupActionAnim = body ? body->GetComponent<Skeleton>() : nullptr;
        if (place.playStart && makeupActionAnim) makeupActionAnim->SetAnimation(0, "Start", false);
        if (ready) ready();
    });
}

void StepTool::Bring(const std::string& name, Place place, std::function<void()> ready) {
    LoadMakeupMaterial(name, place, [=, this](float start) { After(start, ready); });
}

void StepTool::After(float seconds, std::function<void()> action) {
    screen.DoStartCoroutine(seconds, [this, asked = toolRemovals, action] {
        if (asked == toolRemovals && action) action();
    });
}

void StepTool::RemoveMakeupMaterial() {
    ++toolRemovals;
    if (makeupMaterialObj) screen.stillLife.TakeBack(std::exchange(makeupMaterialObj, nullptr));
    makeupMaterialAnim = nullptr;
    materialTrack = nullptr;
    isMissing = isMaterialReady = isHeld = GameControl::I()->CanScratch = false;
    color.reset();
    hintPlace = nullptr;
}

void StepTool::RemoveMakeupAction() {
    ++propRemovals;
    if (makeupActionObj) screen.stillLife.PutAway(std::exchange(makeupActionObj, nullptr));
    makeupActionAnim = nullptr;
}

void StepTool::RemoveAllMakeupMaterial() {
    RemoveMakeupMaterial();
    RemoveMakeupAction();
}

// What it does

Ref<SceneObject> StepTool::Tip() const { return makeupMaterialObj ? makeupMaterialObj->Child(0) : nullptr; }

void StepTool::MeasureTip() {
    const auto tip = makeupMaterialObj->ChildAt("Point");
    GameControl::I()->CurSpinePositionOffset = tip ? tip->Position() - makeupMaterialObj->Position() : Vec3();
}

void StepTool::PutTipOn(Ref<SceneObject> point) {
    if (makeupMaterialObj && point) GlideTo(point->Position() - GameControl::I()->CurSpinePositionOffset);
}

// It is there at once, and works; what is seen of it catches up.
void StepTool::GlideTo(Vec3 place) {
    constexpr float Seconds = 0.13f;
    const auto seen = makeupMaterialAnim ? makeupMaterialAnim->sceneObject : makeupMaterialObj;
    const Vec3 before = seen->Position();
    makeupMaterialObj->SetPosition(place);
    if (seen == makeupMaterialObj) return;
    seen->SetPosition(before);
    Tweens::KillAll(seen);
    Tweens::MoveLocal(seen, {}, Seconds);
}

void StepTool::Play(const std::string& animation, bool loop, std::function<void()> complete) {
    materialTrack = makeupMaterialAnim ? makeupMaterialAnim->SetAnimation(0, animation, loop) : nullptr;
    if (materialTrack)
        materialTrack->complete = std::move(complete);
    else if (complete)
        complete(); // nothing to wait for
}

void StepTool::WorkOn(Ref<SceneObject> point, const std::string& animation, std::function<void()> done) {
    PutTipOn(point);
    isMaterialReady = isHeld = false; // a finger that lifts now doesn't end the clip
    screen.touchPoints.SetTouchComponentsEnabled(false);
    point->SetActive(false);
    Play(animation, false, [this, done] {
        isMaterialReady = true;
        screen.touchPoints.SetTouchComponentsEnabled(true);
        const auto finger = LeadingFinger::Touch();
        if (finger && finger != LeadingFinger::Position()) PutTipAt(GameHelper::ScreenPosToWorldPos(*finger)); // back
        if (done) done();
    });
}

float StepTool::GetAnimationDuration(const std::string& animation) const {
    return makeupMaterialAnim ? makeupMaterialAnim->Duration(animation) : 0;
}

void StepTool::SetColor(Color chosen) {
    color = chosen;
    Paint();
}

void StepTool::Paint() {
    if (!color || !makeupMaterialObj) return;
    for (auto& picture : makeupMaterialObj->GetComponentsBelow<SpriteRenderer>(true)) {
        if (picture->sprite && picture->sprite->name.ends_with("-colour"))
            picture->color = {color->r, color->g, color->b, picture->color.a};
    }
}

void StepTool::EnableToolAndScratch() {
    isMaterialReady = GameControl::I()->CanScratch = true;
    isHeld = false; // a finger that is still down begins anew
}

void StepTool::EnableToolScratchAndSlider() {
    EnableToolAndScratch();
    screen.controls.SetMakeupProgressSliderVisible(true);
}

void StepTool::EnableScratchTool() {
    isMaterialReady = true;
    screen.scratchFrame.ArmTwoStrokes();
}

// The finger

void StepTool::ListenToTouches(bool isListening) {
    const auto set = [=](auto& listeners, auto& listener) {
        isListening ? listeners.Add(listener) : listeners.Remove(listener);
    };
    set(LeadingFinger::onBegin, touched);
    set(LeadingFinger::onStay, moved);
    set(LeadingFinger::onEnd, lifted);
    isListening ? InputManager::AddTouchBeginListener(forgetAd) : InputManager::RemoveTouchBeginListener(forgetAd);
}

void StepTool::PlayTouchBegin(float x, float y) {
    if (screen.lists.IsNewViewShown()) screen.lists.SetMakeupNewScrollViewVisible(false); // back to the guest
    isHeld = hasReached = false;
    screen.controls.PointAtNext();
    if (!makeupMaterialObj || !TouchNow()) return;
    MeasureTip(); // the window may have another shape by now
    // The tip lies above the finger, in sight, unless that comes down on the very thing, as a pimple.
    const Vec3 finger = GameHelper::ScreenPosToWorldPos({x, y});
    if (!GameControl::I()->CanScratch && IsOnPoint(finger)) PutTipAt(finger);
    const Vec2 told = LeadingFinger::Position().value_or(Vec2{x, y});
    PlayTouchMove(told.x, told.y);
}

// Of those that wait
Ref<ComponentTouch> StepTool::NearestPoint(Vec3 place) const {
    Ref<ComponentTouch> nearest;
    for (auto& point : screen.touchPoints.touchComponentList) {
        if (point && point->IsActiveAndEnabled() && (!nearest || Miss(*point, place) < Miss(*nearest, place)))
            nearest = point;
    }
    return nearest;
}

bool StepTool::IsOnPoint(Vec3 place) const {
    const auto point = NearestPoint(place);
    return point && point->Nearest(place) == place;
}

void StepTool::PutTipAt(Vec3 world) {
    const Vec3 handle = world - GameControl::I()->CurSpinePositionOffset;
    if (const auto touch = LeadingFinger::Touch())
        LeadingFinger::Shift(PointerCamera(*makeupMaterialObj)->WorldToScreen(handle) - *touch);
}

// Each touch paints: the tip, or the finger if that is nearer, is led to what is left. Then the tool comes back to the
// finger, the sooner the more that moves, but stays on the part.
void StepTool::KeepOnPart(bool isNewTouch) {
    const auto mask = ScratchCardManager::Instance();
    const auto touch = LeadingFinger::Touch();
    if (!touch || !GameControl::I()->CanScratch || !mask || !mask->IsOpen()) return;
    const auto& card = *mask->Card;
    const Vec3 finger = GameHelper::ScreenPosToWorldPos(*touch),
               tip = finger + GameControl::I()->CurSpinePositionOffset;
    const auto miss = [&](Vec3 world) { return (card.NearestOnPicture(world) - world).Length(); };
    constexpr float Edge = 0.5f; // world units: a tip that misses by less is meant
    if (isNewTouch) isCovered = IsOnPoint(finger) || miss(finger) + Edge < miss(tip);
    const Vec3 aim = card.NearestOnPicture(isCovered ? finger : tip);
    constexpr float Haste = 3, PerSecond = 2; // times the finger's way, and world units while it rests
    const float moved = Vec2(finger - std::exchange(lastFinger, finger)).Length(), way = lead.Length(),
                back = Haste * moved + PerSecond * float(Time::Delta());
    if (isNewTouch)
        lead = card.NearestLeft(aim) - aim;
    else
        lead = way > back ? lead * (1 - back / way) : Vec3();
    PutTipAt(aim + lead);
}

void StepTool::PlayTouchMove(float x, float y) {
    const auto* touch = TouchNow();
    const bool isTaken = touch && makeupMaterialObj && isMaterialReady && !screen.lists.IsNewViewShown() &&
                         GameControl::I()->CurGameState == GameState::Start;
    const bool wasHeld = std::exchange(isHeld, isTaken);
    if (!isTaken) return;
    KeepOnPart(!wasHeld);
    const Vec2 finger = LeadingFinger::Position().value_or(Vec2{x, y});
    if (touch->eyesFollow) screen.customer.EyesFollowFinger(finger.x);
    const auto root = screen.Get("MakeupMaterialRoot");
    const Vec3 place = root->PointToWorld(GameHelper::ScreenPosToLocalPos(root, finger));
    wasHeld ? makeupMaterialObj->SetPosition(place) : GlideTo(place);
    if (const auto glitter = root->ChildAt("Glitter")) glitter->SetPosition(Tip()->Position());
    if (wasHeld) return;
    PlayTouchSound(*touch);
    if (touch->mood) screen.customer.Feel(touch->mood);
    if (touch->isWorking) Play("Loop", true);
}

void StepTool::PlayTouchEnd(float, float) {
    MsgDispatcher::SendMessage(GameEvent::Scrath_Audio_Stop_Play);
    const auto* touch = TouchNow();
    if (!std::exchange(isHeld, false) || !touch) return;
    if (touch->isWorking) {
        if (makeupMaterialAnim) makeupMaterialAnim->ClearTracks(); // its pose stays, or it would jump
        materialTrack = nullptr;
    }
    // A hand that only holds the tablet hasn't lifted when it gives way, nor has a touch that the device takes.
    const bool lifts = std::ranges::count(Input::Touches(), TouchPhase::Ended, &Touch::phase) > 0;
    if (lifts && !hasReached && !GameControl::I()->CanScratch) TakeNearestPoint();
}

// Each touch works, even one beside her: what is nearest to the finger or to the tip is meant.
void StepTool::TakeNearestPoint() {
    const Vec3 finger = makeupMaterialObj->Position(), tip = finger + GameControl::I()->CurSpinePositionOffset;
    const auto covered = NearestPoint(finger), seen = NearestPoint(tip);
    if (!covered) return;
    const auto meant = Miss(*covered, finger) < Miss(*seen, tip) ? covered : seen;
    PutTipOn(meant->sceneObject);
    meant->Touch();
}

// The hint

Ref<SceneObject> StepTool::HintPlace() const {
    if (hintPlace) return hintPlace;
    if (const auto frame = screen.scratchFrame.Area(); frame && frame->IsActiveInTree()) return frame;
    for (auto& point : screen.touchPoints.touchComponentList) {
        if (point && point->IsActiveAndEnabled()) return point->sceneObject;
    }
    return nullptr;
}

Routine StepTool::ShowHints(Ref<SceneObject> hand) {
    while (hand) {
        const bool isWanted = (isMaterialReady || hintPlace) && Input::Touches().empty();
        if (const auto place = isWanted ? HintPlace() : nullptr)
            hand->SetPosition(place->Position() - GameControl::I()->CurSpinePositionOffset);
        hand->SetActive(isWanted);
        co_await NextFrame();
    }
}

} // namespace Velmira2::UI::MainMenu
