#pragma once
// The family photo: the dressed child between its parents, before a background of the player's choice. Opened with the
// child's figure, which it takes over, and the family.

#include "play/common/select_background_item.h"
#include "presentation/screens/base_ui.h"
#include "screens/family/family.h"

namespace Velmira2::UI::MainMenu {

class FamilyTakePhotoUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(FamilyTakePhotoUI, GameFrame::BaseUI)
    FamilyTakePhotoUI();
    void InitializeLater() override;
    void Dispose() override;

private:
    void PlaceFamilyModel();
    void BuildFamilyBackgroundList();
    void PutFrame(const SelectBackgroundItem& cell);
    void SelectFamilyBackground(SelectBackgroundItem& cell);
    void OpenCameraPanel();
    void OnShutterClick();
    Routine FamilyShootRoutine();

    Family family;
    std::vector<Ptr<SelectBackgroundItem>> backgroundItems;
};

} // namespace Velmira2::UI::MainMenu
