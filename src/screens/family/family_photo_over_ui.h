#pragma once
// The family photo with its likes and the diamonds that the family has earned, which are paid on the way out. Opened
// with the family; before it stand the photo's scale and height (float, int) when they differ from the layout's.

#include "engine/motion/tween.h"
#include "presentation/screens/base_ui.h"
#include "screens/family/family.h"

namespace Velmira2::UI::MainMenu {

class FamilyPhotoOverUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(FamilyPhotoOverUI, GameFrame::BaseUI)
    FamilyPhotoOverUI();
    void InitializeLater() override;
    void Dispose() override;

private:
    void RefreshDiamondText();
    void OnDiamondChange(const Args&) { RefreshDiamondText(); }
    Routine RibbonEffectRoutine();
    void ShowParents();

    void OnNextClick();
    void OnHomeClick();
    void OnDoubleRewardResult(bool isWatched);
    void ShareFamilyPhoto();
    void GoNextFamily();
    bool Pay(int factor); // once

    Family family;
    Sequence likesSequence;
    bool isPaid = false;
};

} // namespace Velmira2::UI::MainMenu
