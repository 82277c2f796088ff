#pragma once
// One nail, large: polish rubbed on, forms, patterns, stickers, jewels and own shapes.

#include "play/manicure/manicure_model.h"
#include "play/manicure/paint_cells.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2 {
class ManicureStickerControl;
}

namespace Velmira2::UI::MainMenu {

class ManicureDrawUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(ManicureDrawUI, GameFrame::BaseUI)
    void InitializeLater() override;
    void OpenLater() override;
    void CloseBefore() override;
    void Dispose() override;

private:
    void BindWidgets();
    void Listen(bool isListening);

    // Steps and their materials
    Routine BuildStepsAndRestoreRoutine();
    void ChangeStep(ManicureType step);
    void ShowStepGoods(ManicureType step);
    Routine BuildGoodsRoutine(ManicureType step);
    Routine BuildColorsRoutine();
    void SelectGoods(ManicureType type, int sortIndex, int unlockCondition);
    void ShowEraser(bool isChosen);
    void OnClickEraser();
    void ChooseBrush(BrushType size);
    void OnClickBrushBig() { ChooseBrush(BrushType::Big); }
    void OnClickBrushSmall() { ChooseBrush(BrushType::Small); }

    // Pieces
    using Piece = Ptr<PaintStickerItem>;
    Piece AddPiece(ManicureStickersType type, const std::string& texturePath, Ref<SceneObject> parent);
    void RestorePiece(const ManicureStickersDataParams& data);
    void CreatePiece(ManicureStickersType type, const std::string& texturePath);
    void OnCreateStickers(const Args& arguments);
    void OnCreateDiamond(const Args& arguments);
    void OnCreateDiy(const Args& arguments);
    void OnSelectSticker(const Args& arguments);
    void OnRemoveSticker(const Args& arguments);
    void OnRefreshStickersState(const Args&);
    void OnShowColorScroll(const Args& arguments);
    void OnUpdateSliderValue(const Args& arguments);
    void SetStickersEditMode(ManicureStickersType mode);
    void SelectColor(int sortIndex);
    static Ref<ManicureStickerControl> ControlOf(const Piece& piece);

    // The ways out: both keep the nail.
    bool SubmitNail();
    void OnClickNext();
    void OnClickBack();

    ManicureType currentStep = ManicureType::None;
    std::vector<Ptr<PaintColorItem>> colorItems;
    std::vector<Ptr<PaintStepItem>> stepItems;
    std::vector<Ptr<PaintGoodsItem>> goodsItems;
    std::vector<Piece> stickerItems; // the one edited last is the last
    std::vector<Piece> removingStickerItems;
    Piece editedSticker;
    std::vector<ManicureType> goodsBuilt;
    std::vector<RoutineHandle> routines;
    bool isLeaving = false;
};

} // namespace Velmira2::UI::MainMenu
