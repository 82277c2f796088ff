#include "play/makeup/still_life.h"

#include "play/makeup/main_ui.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

namespace {

// By big process; the others are make-up.
constexpr std::pair<int, const char*> Things[] = {
    {1, "care"},
    {8, "hair"},
    {6, "hair"},
    {7, "jewels"},
};

constexpr float Way = 0.45f; // in seconds

// A tool that isn't taken from the table has another way to come and go.
Ref<SceneObject> Held(const Ref<SceneObject>& tool) {
    const auto body = tool->ChildAt(tool->name), held = body ? body->ChildAt("Tool") : nullptr;
    return held && held->GetComponent<Animator>() ? held : nullptr;
}

} // namespace

void StillLife::SetOut(int bigProcess) {
    const auto* found = std::ranges::find(Things, bigProcess, [](auto& things) { return things.first; });
    const auto things = screen.Get<Image>("StillLife");
    const std::string sprite = found == std::end(Things) ? "makeup" : found->second;
    if (things->sprite && things->sprite->name == sprite) return;
    UIExtension::SetSprite(things, sprite, "table");
    things->sceneObject->GetComponent<Animator>()->Play("set_out");
}

Vec3 StillLife::Behind() const {
    const auto things = screen.Get("StillLife");
    return things->PointToWorld({0, things->GetRect().height / 4, 0});
}

void StillLife::HandOver(Ref<SceneObject> tool) {
    const auto held = Held(tool), things = screen.Get("StillLife");
    if (!held || !things->IsActiveInTree()) return;
    const auto body = held->Parent();
    body->SetPosition(body->Position() + Behind() - held->Position());
    Tweens::MoveLocal(body, {}, Way).SetEase(Ease::OutSine);
    things->GetComponent<Animator>()->Play("give");
}

void StillLife::TakeBack(Ref<SceneObject> tool) {
    const auto held = Held(tool);
    if (held && screen.Get("StillLife")->IsActiveInTree()) {
        held->GetComponent<Animator>()->SetEnabled(false); // it may still be arriving
        held->SetParent(tool->Parent(), true);
        PutAway(held);
    }
    SceneObject::Destroy(tool);
}

void StillLife::PutAway(Ref<SceneObject> thing) {
    Tweens::Scale(thing, thing->LocalScale() * 0.3f, Way).SetEase(Ease::InQuad);
    Tweens::Move(thing, Behind(), Way).SetEase(Ease::InSine).OnComplete([thing] { SceneObject::Destroy(thing); });
}

} // namespace Velmira2::UI::MainMenu
