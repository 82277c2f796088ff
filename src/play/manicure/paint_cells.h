#pragma once
// The cells of the painting screen: the tabs of its steps, the materials, the colours, and a piece on the nail.

#include "play/manicure/manicure_game_event.h"
#include "presentation/screens/ui_object.h"

namespace Velmira2::UI::MainMenu {

class PaintStepItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(PaintStepItem, GameFrame::BaseItem)
    std::function<void(ManicureType)> onClick;
    void InitializeLater() override;
    void SetData(const ManicureStepConfig& row);
    void UpdateItem(ManicureType current);

private:
    ManicureType stepType = ManicureType::None;
};

class PaintGoodsItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(PaintGoodsItem, GameFrame::BaseItem)
    std::function<void(const ManicureItemConfig&)> onClick;
    void InitializeLater() override;
    void SetData(const ManicureItemConfig& row);
    void UpdateItem(ManicureType type, int sortIndex); // the chosen one applies itself to the nail
    void DoScaleAction();
    ManicureType Type() const { return ManicureType(row->Type); }

private:
    bool IsWorn() const; // the nail has that form
    void ShowLock();
    const ManicureItemConfig* row = nullptr;
};

class PaintColorItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(PaintColorItem, GameFrame::BaseItem)
    std::function<void(int sortIndex)> onClick;
    void InitializeLater() override;
    void SetData(const DiyColorConfig& row);
    void UpdateItem(int sortIndex);
    void DoScaleAction();

private:
    const DiyColorConfig* row = nullptr;
};

class PaintStickerItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(PaintStickerItem, GameFrame::BaseItem)
    ManicureStickersType MyManicureStickersType = ManicureStickersType::Stickers;
    int ColorOfConfigSortIndex = 1;
    std::string TexturePath;
    float ImgIconlocalScaleValue = 0.5f, ImgIconlocalEulerAnglesZValue = 0.5f; // as the sliders have them

    void SetData(ManicureStickersType type, const std::string& texturePath); // its picture follows
    void UpdateLocalScale(float value);
    void UpdateLocalEulerAnglesZ(float value);
    void UpdateImgIconColor(int sortIndex);
    void SetColliderVisible(ManicureStickersType mode); // takes touches only in the step of its kind

private:
    Color tint;
    bool isShown = false;
};

} // namespace Velmira2::UI::MainMenu
