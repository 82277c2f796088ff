#include "screens/family/make_cloth_item.h"

#include "engine/motion/tween.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/tip_control.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(MakeClothItem)

void MakeClothItem::InitializeLater() {
    UIExtension::AddClick(Get<Button>("MakeupBtn"), [this] { OnMakeupBtnClick(); });
    UIExtension::AddClick(Get<Button>("BtnNotMake"), [this] { OnNotMakeClick(); });
}

void MakeClothItem::SetData(const BodyPartMixSystemConfig& row, int place) {
    partId = row.BodyPart;
    index = place;
    gameObject->SetActive(false);
    UIExtension::SetSprite(Get<Image>("MakeupImage"), "Child_" + std::to_string(row.ID), UIAtlasName::UIAtlas_Family,
                           true);
}

void MakeClothItem::DoScaleAction() {
    if (std::exchange(isShown, true)) return;
    gameObject->SetLocalScale({});
    gameObject->SetActive(true);
    Tweens::Scale(gameObject, 1, 0.5f).SetDelay(0.1f * float(index));
}

void MakeClothItem::SetIsMix(bool isMixView) {
    isMix = isMixView;
    gameObject->SetLocalPosition({});
    gameObject->SetActive(!isMix || isShown);
    if (!isMix && !isShown) gameObject->SetLocalScale({1, 1, 1});
    Get("SuccessWearImg")->SetActive(!isMix && isWorn);
}

void MakeClothItem::SuccessMix() {
    Get("UnlockParent")->SetActive(false);
    Get("MakeupBg")->SetActive(true);
}

void MakeClothItem::OnMakeupBtnClick() {
    if (isMix) return onWish();
    if (isWorn) return;
    isWorn = true;
    onClick(*this);
    Get("SuccessWearImg")->SetActive(true);
}

void MakeClothItem::OnNotMakeClick() {
    PlayClickSound();
    TipControl::I()->ShowTip(isMix ? "Child.NotSuccesMake" : "Child.CanBackToMake");
}

} // namespace Velmira2::UI::MainMenu
