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

} // namespace

void StillLife::SetOut(int bigProcess) {
    const auto* found = std::ranges::find(Things, bigProcess, [](auto& things) { return things.first; });
    const auto things = screen.Get<Image>("StillLife");
    const std::string sprite = found == std::end(Things) ? "makeup" : found->second;
    if (things->sprite && things->sprite->name == sprite) return;
    UIExtension::SetSprite(things, sprite, "table");
    things->sceneObject->GetComponent<Animator>()->Play("set_out");
}

// A tool that isn't taken from the table has another way to arrive.
void StillLife::HandOver(Ref<SceneObject> tool) {
    constexpr float Way = 0.45f;
    const auto body = tool->ChildAt(tool->name), held = body ? body->ChildAt("Tool") : nullptr;
    const auto things = screen.Get("StillLife");
    if (!held || !held->GetComponent<Animator>() || !things->IsActiveInTree()) return;
    const Vec3 behind = things->PointToWorld({0, things->GetRect().height / 4, 0});
    body->SetPosition(body->Position() + behind - held->Position());
    Tweens::MoveLocal(body, {}, Way).SetEase(Ease::OutSine);
    things->GetComponent<Animator>()->Play("give");
}

} // namespace Velmira2::UI::MainMenu
