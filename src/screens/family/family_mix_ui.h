#pragma once
// The washing machine mixes what both parents wear into pieces for their child, who then puts them on. Opened with the
// family.

#include "engine/motion/animation.h"
#include "engine/motion/tween.h"
#include "game/play/custom_report_manager.h"
#include "presentation/screens/base_ui.h"
#include "screens/family/family.h"
#include "screens/family/make_cloth_item.h"

namespace Velmira2::UI::MainMenu {

class FamilyMixUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(FamilyMixUI, GameFrame::BaseUI)
    FamilyMixUI();
    void InitializeLater() override;
    void CloseBefore() override;
    void Dispose() override;

    Family family;

private:
    // Mixing
    const BodyPartMixSystemConfig* NextMix() const; // null when all is made
    int MixCost() const;
    void RefreshMixCost();
    void OnMakeClick() { StartMix(false); }
    void OnMakeVideoPlayed(bool isWatched);
    void StartMix(bool isVideo);
    void StopMix();
    Routine MixPartRoutine(bool isVideo);
    Routine PlayMachine(std::string animation);
    void ThrowIn(GenderType parent);
    void TakeOutParts();
    void HandOver();
    void MoveChild(const std::string& clip); // of "child.anim"
    void LookAt(Ref<SceneObject> thing);     // the child; without a thing it looks ahead
    void FinishMix(bool isVideo);
    void SetMixButtonsEnabled(bool isEnabled);

    // Dressing
    void OnDressUpClick();
    void OnBackMixClick();
    void ShowView(ChildBackToLoadingType view);
    void OnClothCellClick(MakeClothItem& cell);
    void WearChildPart(ChildBodyPart part);

    void CreateClothCells();
    void RefreshDiamondText();
    void RefreshFingerTips();
    void OnDiamondChange(const Args&) { RefreshDiamondText(); }
    void OnTakePhotoClick();
    void OnHomeClick();

    static constexpr size_t maxMixNum = 6; // for one child
    ChildBackToLoadingType backType = ChildBackToLoadingType::Mix;
    RowList<BodyPartMixSystemConfig> mixConfigs; // the couple's, in the order of the mixes
    std::vector<Ptr<MakeClothItem>> clothItems;  // one each
    bool hasEnteredWear = false;
    bool takesParts = false; // the drum is open
    RoutineHandle makeRoutine;
    Sequence handOver;                    // of the new piece; it ends with the routine
    Ref<SceneObject> characterModelTrans; // the child
};

} // namespace Velmira2::UI::MainMenu
