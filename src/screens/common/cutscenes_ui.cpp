#include "screens/common/cutscenes_ui.h"

#include "engine/system/heap.h"
#include "engine/system/log.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(CutscenesUI)

namespace {
// An error in a callback must not leave the curtains closed for ever.
void Call(const Action& action) {
    if (action) Guard("callback of a change of screens", action);
}
} // namespace

void CutscenesUI::InitializeLater() {
    coveredAction = GetArg<Action>(0);
    finishedAction = GetArg<Action>(1);
    if (const float hold = GetArg<float>(2); hold > 0) holdTime = hold;
    animator = Get<Animator>("fx_sceneLoading");
    routine = Run([this] { return CutsceneRoutine(); });
    FitEffectScale();
}

Routine CutscenesUI::CutsceneRoutine() {
    co_await Seconds(0.8);
    Call(coveredAction);
    if (IsDisposed()) co_return; // the callback may close every screen
    animator->speed = 0;
    co_await Seconds(holdTime);
    Heap::GiveBack(); // nothing moves yet, and the next screen has taken what it needs
    animator->speed = 1;
    co_await Seconds(1.2);
    Call(finishedAction);
    CloseSelf();
}

void CutscenesUI::FitEffectScale() {
    const Vec2 canvas = GameFrameEntry::GetModule<UIModule>()->canvas->GetRect().Size();
    const auto effect = animator->sceneObject;
    effect->SetLocalScale(effect->LocalScale() * std::max(canvas.x / 1080, (canvas.y + 200) / 1920));
}

void CutscenesUI::Dispose() {
    routine.Stop();
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
