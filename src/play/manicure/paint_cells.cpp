#include "play/manicure/paint_cells.h"

#include "game/base/button_clicks.h"
#include "game/base/video_button.h"
#include "play/common/picture.h"
#include "play/manicure/manicure_game_control.h"
#include "play/manicure/manicure_game_helper.h"
#include "play/manicure/pop_in.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;
using namespace ManicureGameEvent;

DEFINE_TYPE(PaintStepItem)
DEFINE_TYPE(PaintGoodsItem)
DEFINE_TYPE(PaintColorItem)
DEFINE_TYPE(PaintStickerItem)

namespace {

constexpr Color UnderWhite{0.976f, 0.541f, 0.576f, 1}; // shapes are white until they are coloured

Action LogAndHide(Ref<SceneObject> cell, const std::string& error) {
    return [=] {
        CLog::Error(error);
        cell->SetActive(false);
    };
}

bool IsLockedByVideo(int unlockCondition) {
    return ManicureUnlockType(unlockCondition) == ManicureUnlockType::Video && !ManicureGameHelper::IsDesignMode() &&
           ManicureGameHelper::IsHaveVideoAds;
}

void ShowVideoLock(const Ref<Tools::UIVideoBtn>& button, bool isLocked, int videoId) {
    if (isLocked) button->ResetVideoBtnData(videoId); // before it is shown: without a row it hides for good
    button->sceneObject->SetActive(isLocked);
}

// A tap chooses; so does a video that was watched to its end.
void BindChoice(const BaseItem& cell, Action choose) {
    UIExtension::AddClick(cell.gameObject, [choose] {
        PlayClickSound();
        choose();
    });
    const auto video = cell.Get<Tools::UIVideoBtn>("BtnAD");
    video->AddVideoPlayCallBack([video, choose](bool isWatched) {
        if (!isWatched) return;
        const bool isInSight = video->IsActiveAndEnabled();
        video->sceneObject->SetActive(false);
        if (isInSight) choose(); // else it came late: the player has gone on to another step
    });
}

} // namespace

// Tabs

void PaintStepItem::InitializeLater() {
    UIExtension::AddClick(gameObject, [this] {
        PlayClickSound();
        onClick(stepType);
    });
}

void PaintStepItem::SetData(const ManicureStepConfig& row) {
    stepType = ManicureType(row.ID);
    Picture::Show(Get("ImgStepIcon"), "Manicure/meijia_icon" + std::to_string(row.TextureIndex) + ".png", nullptr,
                  LogAndHide(gameObject, "美甲步骤配置错误，检查配置和纹理名字"));
}

void PaintStepItem::UpdateItem(ManicureType current) {
    const bool isCurrent = current == stepType;
    UIExtension::SetSprite(Get<Image>("ImgBg"), isCurrent ? "meijia_base01" : "meijia_base02",
                           ManicureAltasName::ManicureCommom, true);
    if (isCurrent) CHANGE_STEP.Send(stepType);
}

// Materials

void PaintGoodsItem::InitializeLater() {
    BindChoice(*this, [this] { onClick(*row); });
}

bool PaintGoodsItem::IsWorn() const {
    return Type() == ManicureType::NailForm && row->TextureIndex == ManicureGameControl::I()->CurSelectNailForm;
}

void PaintGoodsItem::SetData(const ManicureItemConfig& data) {
    row = &data;
    const bool isPolish = Type() == ManicureType::BrushOil;
    Get("ImgSelectRect")->SetActive(IsWorn());
    Get("ImgOilSelectRect")->SetActive(false);
    Get("ImgBg")->SetActive(!isPolish);
    if (Type() == ManicureType::Diy) Get<Image>("ImgBg")->color = UnderWhite;
    gameObject->SetSizeDelta(Get(isPolish ? "ImgOilSelectRect" : "ImgSelectRect")->GetRect().Size());
    const auto picture = Get<Image>("ImgGoods");
    if (isPolish) picture->sceneObject->SetLocalPosition(Get("ImgOilSelectRect")->LocalPosition());
    picture->sceneObject->SetLocalScale({float(row->ScaleX), float(row->ScaleY), 1});
    const std::string icon =
        ManicureGameHelper::GetManicureItemIconName(Type()) + std::to_string(row->TextureIndex) + ".png";
    Picture::Show(
        picture->sceneObject, icon, nullptr,
        LogAndHide(gameObject, "美甲原料配置错误，检查配置和纹理名字  类型：" + EnumText(Type()) + "  下标：" + icon));
    ShowLock();
    DoScaleAction();
}

void PaintGoodsItem::ShowLock() {
    ShowVideoLock(Get<Tools::UIVideoBtn>("BtnAD"), IsLockedByVideo(row->UnlockCondition) && !IsWorn(), row->VideoID);
}

void PaintGoodsItem::DoScaleAction() { PopIn(gameObject, row->SortIndex); }

void PaintGoodsItem::UpdateItem(ManicureType type, int sortIndex) {
    if (type != Type()) return; // the form that the nail wears keeps its frame
    const bool isChosen = sortIndex == row->SortIndex;
    Get("ImgSelectRect")->SetActive(isChosen && type == ManicureType::NailForm);
    Get("ImgOilSelectRect")->SetActive(isChosen && type == ManicureType::BrushOil);
    if (!isChosen) return;
    const std::string texture =
        ManicureGameHelper::GetManicureItemTextureName(type) + std::to_string(row->TextureIndex) + ".png";
    switch (type) {
    case ManicureType::BrushOil:
        CHANGE_OIL.Send(texture);
        return START_MANICURE.Send();
    case ManicureType::NailForm:
        ManicureGameControl::I()->CurSelectNailForm = row->TextureIndex;
        return CHANGE_NAIL_FORM.Send(ManicureGameControl::I()->BareNail(row->TextureIndex), DrawType::Clear);
    case ManicureType::Stickers:
        return CREATE_STICKERS.Send(texture);
    case ManicureType::Diamond:
        return CREATE_DIAMOND.Send(texture);
    case ManicureType::WholeOil:
        return CHANGE_WHOLE_OIL.Send(texture);
    case ManicureType::Diy:
        return CREATE_DIY.Send(texture);
    default:
        return;
    }
}

// Colours

void PaintColorItem::InitializeLater() {
    BindChoice(*this, [this] { onClick(row->SortIndex); });
}

void PaintColorItem::SetData(const DiyColorConfig& data) {
    row = &data;
    UpdateItem(1);
    Picture::Show(Get("ImgColor"), "Manicure/diy_icon" + std::to_string(row->TextureIndex) + ".png", nullptr,
                  LogAndHide(gameObject, "diy颜色配置错误，检查配置和纹理名字"));
    ShowVideoLock(Get<Tools::UIVideoBtn>("BtnAD"), IsLockedByVideo(row->UnlockCondition), row->VideoID);
    DoScaleAction();
}

void PaintColorItem::UpdateItem(int sortIndex) { Get("ImgSelect")->SetActive(sortIndex == row->SortIndex); }
void PaintColorItem::DoScaleAction() { PopIn(gameObject, row->SortIndex); }

// Pieces

void PaintStickerItem::SetData(ManicureStickersType type, const std::string& texturePath) {
    MyManicureStickersType = type;
    TexturePath = texturePath;
    const auto icon = Get<Image>("ImgIcon");
    icon->color = {1, 1, 1, 0}; // not a white box while it loads
    Picture::Show(icon->sceneObject, texturePath, [self = Ptr<PaintStickerItem>(this), icon] {
        self->isShown = true;
        icon->color = self->tint;
        self->UpdateLocalScale(self->ImgIconlocalScaleValue);
    });
}

void PaintStickerItem::UpdateLocalScale(float value) {
    constexpr float FrameMargin = 100;
    ImgIconlocalScaleValue = value;
    const auto icon = Get("ImgIcon");
    const float scale = MyManicureStickersType == ManicureStickersType::Diy ? 2 * value : value;
    icon->SetLocalScale({scale, scale, scale});
    Get("ImgRect")->SetSizeDelta(icon->GetRect().Size() * scale + Vec2(FrameMargin, FrameMargin));
}

void PaintStickerItem::UpdateLocalEulerAnglesZ(float value) {
    ImgIconlocalEulerAnglesZValue = value;
    Get("ImgIcon")->SetLocalEuler({0, 0, (value - 0.5f) * -360});
}

void PaintStickerItem::UpdateImgIconColor(int sortIndex) {
    ColorOfConfigSortIndex = sortIndex;
    tint = ManicureConfigManager::Instance().GetColorBySortIndex(sortIndex);
    if (isShown) Get<Image>("ImgIcon")->color = tint;
}

void PaintStickerItem::SetColliderVisible(ManicureStickersType mode) {
    Get<Image>("ImgIcon")->raycast = mode == MyManicureStickersType;
}

} // namespace Velmira2::UI::MainMenu
