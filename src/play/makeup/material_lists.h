#pragma once
// The materials of a choice step: a row of cells at the bottom, and the same cells once more in a larger view that
// slides over it. The cells only grow in number; each step binds them anew.

#include "engine/widgets/widgets.h"
#include "play/makeup/cells/makeup_item.h"
#include "play/makeup/sliding_widget.h"

namespace Velmira2::UI::MainMenu {

class MainUI;

class MaterialLists {
public:
    explicit MaterialLists(MainUI& screen) : screen(screen) {}

    void Bind();
    void ShowStepMaterialList(); // those of the step in play, with Next and Back as it allows
    void BuildMaterialList();    // the same anew, or those of another kind of clothes
    void HideMaterialCells();
    void SetMakeupScrollViewVisible(bool isVisible);
    void SetMakeupNewScrollViewVisible(bool isVisible);
    bool IsNewViewShown() const; // touches on the customer don't count then

    // Frames a material in both views, by its own number: a list may leave some out.
    void ChangeMakeupItemSelect(int makeupItemIndex, bool isShown);
    void ShowFrames(bool isShown); // off: nothing is chosen
    void UpdateBtnBackOffVisible();
    void UpdateBtnBodyPreviewVisible(); // once the outfit is complete
    void CheckUnlocks();                // a package was bought
    static Routine ScrollTo(Ref<ScrollView> view, Ref<SceneObject> cell);
    void Dispose();

    std::vector<Ptr<MakeupItem>> makeupItemList, makeupNewItemList; // cell k shows the same in both

private:
    void FillCells(MakeupMaterialType type);
    void AddCells();
    void OnMakeupItemClick(MakeupItem& item);
    Routine Choose(Ptr<MakeupItem> item);
    void PutFramesOn(int place); // from 0
    void Invite();
    Ref<SceneObject> CellToPointAt() const;
    void ScrollToStart();

    MainUI& screen;
    std::optional<SlidingWidget> newView;     // rests where it stands at its first show
    const MakeupItemConfig* chosen = nullptr; // last
    double tappedAt = 0;
    int choices = 0; // so far
};

} // namespace Velmira2::UI::MainMenu
