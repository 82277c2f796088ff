#pragma once
// Clothes for the whole body, kind by kind, and the choice of the picture behind her for the photo.

#include "play/common/select_background_item.h"
#include "play/makeup/body_item.h"

namespace Velmira2::UI::MainMenu {

class MainUI;
class MakeupItem;

class DressUp {
public:
    explicit DressUp(MainUI& screen) : screen(screen) {}

    void StartFullBody();
    void StartSelectCloth();
    void StartSelectBackground();
    void OnClickBtnBodyPreview();
    void OnClickBtnBackFullBody();
    void OnClickBackgroundNextStep();

    void selectClothMaterialItem(MakeupItem& item);
    void selectBodyClothMaterialItem(MakeupItem& item) { Wear(MakeupMaterialType::FullBody_Cloth, item); }
    void selectBodyPantsMaterialItem(MakeupItem& item) { Wear(MakeupMaterialType::FullBody_Pants, item); }
    void selectBodyKiltMaterialItem(MakeupItem& item) { Wear(MakeupMaterialType::FullBody_Kilt, item); }
    void selectBodyDressMaterialItem(MakeupItem& item) { Wear(MakeupMaterialType::FullBody_Dress, item); }
    void selectBodyShoeMaterialItem(MakeupItem& item) { Wear(MakeupMaterialType::FullBody_Shoe, item); }
    void selectBodyBagMaterialItem(MakeupItem& item) { Wear(MakeupMaterialType::FullBody_Bag, item); }
    void selectBodyWingMaterialItem(MakeupItem& item) { Wear(MakeupMaterialType::FullBody_Wing, item); }

private:
    void Wear(MakeupMaterialType type, MakeupItem& item); // a second tap takes it off
    void TakeOff(MakeupMaterialType type);

    void BuildBodyItemList();
    void OnClickBodyItem(BodyItem& item);
    void ReportFullBodyCategory(MakeupMaterialType type);

    void PutFrame(const std::string& frame, Ref<SceneObject> cell) const;

    void BuildBackgroundList();
    void SetSelectBackgroundScrollViewVisible(bool isVisible);
    void OnSelectBackgroundItem(SelectBackgroundItem& item);

    MainUI& screen;
    std::vector<Ptr<BodyItem>> bodyItems;
    std::vector<Ptr<SelectBackgroundItem>> backgroundItems;
    int chosenBackgroundIndex = 0;
};

} // namespace Velmira2::UI::MainMenu
