#pragma once
// Clothes for the whole body, kind by kind, and the choice of the picture behind her for the photo.

#include "play/common/select_background_item.h"
#include "play/makeup/cells/body_item.h"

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

    MakeupMaterialType Missing() const; // what an outfit still lacks; `None`: it is complete
    void PointAtMissing();

    void selectClothMaterialItem(MakeupItem& item);
    void selectBodyMaterialItem(MakeupItem& item); // a second tap takes it off

private:
    void BuildBodyItemList();
    void OnClickBodyItem(BodyItem& item);
    void ReportFullBodyCategory(MakeupMaterialType type);

    void PutFrame(const std::string& frame, Ref<SceneObject> cell) const;

    void BuildBackgroundList();
    void FrameTheme(int theme); // if it is in the list
    void SetSelectBackgroundScrollViewVisible(bool isVisible);
    void OnSelectBackgroundItem(SelectBackgroundItem& item);

    MainUI& screen;
    std::vector<Ptr<BodyItem>> bodyItems;
    std::vector<Ptr<SelectBackgroundItem>> backgroundItems;
    int chosenBackgroundIndex = 0;
};

} // namespace Velmira2::UI::MainMenu
