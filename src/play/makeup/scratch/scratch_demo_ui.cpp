#include "play/makeup/scratch/scratch_demo_ui.h"

#include "engine/system/preferences.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/base/game_screens.h"
#include "kernel/events/msg_dispatcher.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(ScratchDemoUI)

namespace {
constexpr const char *IsUnmeasured = "Toggle", *ChosenBrush = "Brush"; // settings of the player
void Show(Ref<Text> label, std::string text) {
    if (label && label->sceneObject->IsActiveInTree()) label->text = std::move(text);
}
} // namespace

void ScratchDemoUI::OnCreate() {
    MsgDispatcher::AddEventListener(GameEvent::Change_Brush_Size, On<&ScratchDemoUI::OnChangeBrushSize>(this));
    EraseProgress->OnProgress.Add(On<&ScratchDemoUI::OnProgressChanged>(this));
    if (BrushScaleSlider) {
        BrushScaleSlider->minValue = ScratchCardConsts::MinBrushSize;
        BrushScaleSlider->maxValue = ScratchCardConsts::MaxBrushSize;
        BrushScaleSlider->onValueChanged.Add(On<&ScratchDemoUI::SetBrushScale>(this));
    }
    if (ProgressToggle) {
        ProgressToggle->isOn = Preferences::GetInt(IsUnmeasured) == 0;
        ProgressToggle->onValueChanged.Add(On<&ScratchDemoUI::OnCheck>(this));
    }
    if (ScratchModeDropdown) ScratchModeDropdown->onValueChanged.Add(On<&ScratchDemoUI::OnScratchModeChanged>(this));
    for (auto& toggle : BrushToggles) toggle->onValueChanged.Add(On<&ScratchDemoUI::OnBrushToggleChanged>(this));
    SetBrushScale(ScratchCardConsts::InitialBrushSize);
}

void ScratchDemoUI::OnDestroy() {
    MsgDispatcher::RemoveEventListener(GameEvent::Change_Brush_Size, On<&ScratchDemoUI::OnChangeBrushSize>(this));
}

void ScratchDemoUI::SetBrushScale(float wanted) {
    const float scale = std::clamp(wanted, ScratchCardConsts::MinBrushSize, ScratchCardConsts::MaxBrushSize);
    if (BrushScaleSlider) BrushScaleSlider->value = scale;
    CardManager->Card->BrushScale = {scale, scale};
    Show(BrushScaleText, TextForm(scale));
}

void ScratchDemoUI::OnProgressChanged(float hidden, bool) {
    Show(ProgressText, Format("Progress: {0}%", int(std::nearbyint(hidden * 100))));
    if (!MakeupProgressSlider) return;
    const float done = CardManager->Card->Mode == ScratchMode::Erase ? hidden : 1 - hidden;
    MakeupProgressSlider->SetValue(done / EraseProgress->CompleteRatio()); // full when it is enough
}

void ScratchDemoUI::OnBrushToggleChanged(bool) {
    const auto chosen = std::ranges::find_if(BrushToggles, [](auto& toggle) { return toggle->isOn; });
    const auto index = size_t(chosen - BrushToggles.begin());
    if (index >= Brushes.size()) return;
    CardManager->SetEraseTexture(Brushes[index]);
    Preferences::SetInt(ChosenBrush, int(index));
}

void ScratchDemoUI::OnCheck(bool isMeasured) {
    EraseProgress->SetEnabled(isMeasured);
    Preferences::SetInt(IsUnmeasured, isMeasured ? 0 : 1);
}

void ScratchDemoUI::Restart() { GameScreens::Open("LoadingUI", {true}); }

} // namespace Velmira2
