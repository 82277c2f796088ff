#include "play/manicure/manicure_draw_component.h"

#include "engine/system/time.h"
#include "engine/widgets/pointer.h"
#include "game/base/game_consts.h"
#include "play/common/leading_finger.h"
#include "play/common/picture.h"
#include "play/manicure/manicure_game_control.h"
#include "play/manicure/rubbing_hint.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2 {

using namespace GameFrame;
using namespace ManicureGameEvent;

DEFINE_TYPE(ManicureDrawComponent)

namespace {

constexpr float HintAfter = 2; // seconds without a touch
constexpr float LookEvery = 0.25f;

constexpr float Mostly = 0.7f, Wholly = 0.93f; // of the nail

std::string BareNail() { return ManicureGameControl::I()->BareNail(ManicureGameControl::I()->CurSelectNailForm); }

} // namespace

void ManicureDrawComponent::OnCreate() {
    Listen(true);
    OnChangeNailForm({BareNail(), DrawType::Full});
}

void ManicureDrawComponent::OnDestroy() { Listen(false); }

void ManicureDrawComponent::Listen(bool isListening) {
    const auto hear = [&](auto& event, MsgDispatcher::EventHandler handler) {
        isListening ? event.Add(handler) : event.Remove(handler);
    };
    hear(START_MANICURE, On<&ManicureDrawComponent::OnStartManicure>(this));
    hear(END_MANICURE, On<&ManicureDrawComponent::OnEndManicure>(this));
    hear(CHANGE_OIL, On<&ManicureDrawComponent::OnChangeOil>(this));
    hear(CHANGE_WHOLE_OIL, On<&ManicureDrawComponent::OnChangeWholeOil>(this));
    hear(CHANGE_NAIL_FORM, On<&ManicureDrawComponent::OnChangeNailForm>(this));
    hear(CHANGE_BRUSH_SIZE, On<&ManicureDrawComponent::OnChangeBrushSize>(this));
    hear(CLEAR_OIL, On<&ManicureDrawComponent::OnClearOil>(this));
    const auto follow = [&](auto& finger, auto& listener) {
        isListening ? finger.Add(listener) : finger.Remove(listener);
    };
    follow(LeadingFinger::onBegin, begun);
    follow(LeadingFinger::onStay, stays);
    follow(LeadingFinger::onEnd, lifted);
}

// Strokes

std::optional<Vec2> ManicureDrawComponent::PointOnNail(Vec2 screen) const {
    const Vec2 point = PointerCamera(*rectTransform)->ScreenToLocal(*rectTransform, screen);
    const Rect rect = rectTransform->GetRect();
    if (!rect.Contains(point)) return std::nullopt;
    return Vec2((point.x - rect.x) / rect.width, (point.y - rect.y) / rect.height);
}

void ManicureDrawComponent::BeginStroke(float x, float y) {
    restTime = HintAfter; // a touch beside the nail is a question
    const auto point = canPaint && nail ? PointOnNail({x, y}) : std::nullopt;
    if (!point) return LeadingFinger::Decline();
    isTouching = true;
    lastPoint = *point;
    sound.Start(AudioParams::BUSH);
    if (StarEffect) StarEffect->Play();
    GoOn(x, y);
}

void ManicureDrawComponent::GoOn(float x, float y) {
    if (!isTouching) return;
    restTime = 0;
    const auto point = canPaint ? PointOnNail({x, y}) : std::nullopt;
    if (!point) return;
    if (StarEffect) StarEffect->sceneObject->SetPosition(PointerCamera(*rectTransform)->ScreenToWorld({x, y}));
    nail->Stroke(lastPoint, *point, radius);
    lastPoint = *point;
}

void ManicureDrawComponent::EndStroke(float, float) {
    if (std::exchange(isTouching, false)) LookAtNail();
    sound.Stop();
    if (StarEffect) StarEffect->Stop();
}

void ManicureDrawComponent::LookAtNail() {
    untilLook = LookEvery;
    const float before = std::exchange(covered, nail->Covered(bare));
    if (before < Wholly && covered >= Wholly) ShowDone();
}

void ManicureDrawComponent::ShowDone() const {
    Gleam->Play("gleam");
    Next->Play("jump", 1);
    PlaySound(AudioParams::NAIL_DONE);
}

// The glove shows how to rub until the player does, and the way on when there is nothing left to rub.
void ManicureDrawComponent::OnUpdate() {
    restTime += Time::Delta();
    if (isTouching && (untilLook -= Time::Delta()) < 0) LookAtNail();
    const bool isResting = isPolishing && canPaint && !isTouching && restTime >= HintAfter;
    const bool isWiping = wantedBrush.empty();
    const bool isDone = isWiping ? covered < 1 - Wholly : isDecorated || covered >= Mostly;
    ImgTipRect->SetActive(isResting && !isDone);
    Invite(isResting && isDone && !isWiping); // a bare nail isn't finished
}

void ManicureDrawComponent::Invite(bool isInviting) {
    if (std::exchange(isNextAsking, isInviting) != isInviting) Next->Play(isInviting ? "ask" : "rest");
}

// What is painted with, and on

void ManicureDrawComponent::LoadPicture(const std::string& name, std::string& wanted,
                                        std::function<void(const Pixels&)> ready) {
    if (name.empty()) return;
    wanted = name;
    UI::MainMenu::Picture::Load(name,
                                [self = Ref<ManicureDrawComponent>(this), name, &wanted, ready](Ptr<Texture> texture) {
                                    if (self && texture && wanted == name) ready(texture->GetPixels());
                                });
}

void ManicureDrawComponent::OnChangeNailForm(const Args& arguments) {
    const bool isKept = CHANGE_NAIL_FORM.ReadSecond(arguments) == DrawType::Full;
    LoadPicture(CHANGE_NAIL_FORM.Read(arguments), wantedForm, [this, isKept](const Pixels& form) {
        const auto control = ManicureGameControl::I();
        const auto painted = isKept ? control->GetManicureFingerNailTexture(control->CurManicureFingerIndex) : nullptr;
        bare = form;
        base = painted ? painted->GetPixels() : bare;
        nail = New<PaintedNail>();
        nail->Begin(base);
        // Polish or eraser may have been chosen before the nail came.
        nail->SetBrush(isPolishing && wantedBrush.empty() ? bare : brush);
        covered = 0;
        isDecorated = nail->Covered(bare) > 0;
        rawImage->texture = nail;
        UIExtension::SetSprite(ImgTipRect->GetComponent<Image>(),
                               "nail_hint" + std::to_string(control->CurSelectNailForm),
                               ManicureAltasName::ManicureCommom);
    });
}

void ManicureDrawComponent::OnChangeOil(const Args& arguments) {
    LoadPicture(CHANGE_OIL.Read(arguments), wantedBrush, [this](const Pixels& polish) {
        if (!isPolishing) return; // the player has gone on to another step
        brush = polish;
        if (nail) nail->SetBrush(brush);
        canPaint = true;
        restTime = 0;
        ImgTipRect->GetComponent<RubbingHint>()->HoldBrush(polish);
    });
}

void ManicureDrawComponent::OnClearOil(const Args&) {
    wantedBrush.clear();
    if (!nail) return;
    base = bare;
    nail->SetBrush(bare);
    covered = nail->Covered(bare);
    isDecorated = false;
    restTime = 0;
    ImgTipRect->GetComponent<RubbingHint>()->HoldSponge();
}

void ManicureDrawComponent::OnChangeWholeOil(const Args& arguments) {
    LoadPicture(CHANGE_WHOLE_OIL.Read(arguments), wantedPattern, [this](const Pixels& pattern) {
        if (!nail) return;
        nail->Begin(base);
        nail->Cover(pattern);
        isDecorated = true;
        ShowDone();
    });
}

void ManicureDrawComponent::OnChangeBrushSize(const Args& arguments) {
    radius = CHANGE_BRUSH_SIZE.Read(arguments) == BrushType::Small ? 0.04f : 0.08f;
}

void ManicureDrawComponent::OnEndManicure(const Args&) {
    canPaint = isPolishing = false;
    EndStroke(0, 0);
}

} // namespace Velmira2
