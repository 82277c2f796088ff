#pragma once
// New materials: a single one flies into the collection before the next customer comes, those of a package are shown
// side by side. Nothing opens it yet. Arguments: the rows of the materials; for a package also what follows, and true.

#include "engine/motion/tween.h"
#include "game/tables/config_mgr.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class MakeupMaterialUnlockUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(MakeupMaterialUnlockUI, GameFrame::BaseUI)
    MakeupMaterialUnlockUI() { OpenAnim = GameFrame::EUIAnim::ScaleIn; }
    using Materials = std::vector<MakeupItemConfig>;
    void InitializeLater() override;
    void Dispose() override;

private:
    void ShowPackage();
    void ShowSingle();
    void Collect();
    void CollectPackage();
    void GoToNextGuest();

    Materials materials;
    Sequence flySequence;
};

} // namespace Velmira2::UI::MainMenu
