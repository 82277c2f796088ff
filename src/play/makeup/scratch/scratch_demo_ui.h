#pragma once
// The panel of the painting: gives the brush the size that a step asks for, and shows how far the player is. Where a
// layout has the controls, brushes, their size and the mode can be tried there.

#include "engine/base/value.h"
#include "engine/widgets/widgets.h"
#include "play/makeup/scratch/scratch_card_manager.h"

namespace Velmira2 {

class ScratchDemoUI : public Component {
public:
    SHARED_TYPE(ScratchDemoUI, Component, CardManager, Brushes, BrushToggles, ProgressToggle, ProgressText,
                ScratchModeDropdown, BrushScaleSlider, BrushScaleText, EraseProgress, MakeupProgressSlider)
    Ref<ScratchCardManager> CardManager;
    std::vector<Ptr<Texture>> Brushes;
    std::vector<Ref<Toggle>> BrushToggles; // one for each
    Ref<Toggle> ProgressToggle;            // off: nothing is measured
    Ref<Text> ProgressText, BrushScaleText;
    Ref<Dropdown> ScratchModeDropdown;
    Ref<Slider> BrushScaleSlider, MakeupProgressSlider;
    Ref<Velmira2::EraseProgress> EraseProgress;

    void OnCreate() override;
    void OnDestroy() override;
    void SetBrushScale(float scale);
    void OnCheck(bool);
    void Restart();

private:
    void OnChangeBrushSize(const Args& arguments) { SetBrushScale(arguments.Get<float>(0)); }
    void OnBrushToggleChanged(bool);
    void OnScratchModeChanged(int mode) { CardManager->SetScratchMode(ScratchMode(mode)); }
    void OnProgressChanged(float hidden, bool);
};

} // namespace Velmira2
