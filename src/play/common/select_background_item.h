#pragma once
// A picture to stand before, in the lists of photo backgrounds.

#include "game/tables/config_rows.h"
#include "presentation/screens/ui_object.h"

namespace Velmira2::UI::MainMenu {

class SelectBackgroundItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(SelectBackgroundItem, GameFrame::BaseItem)
    std::function<void(SelectBackgroundItem&)> onClick;
    static inline int ChoiceBackgroundId = 15; // tapped last, in any game
    int backgroundId = 0;
    std::string textureName; // in "PhotoBackground/"

    void InitializeLater() override;
    void SetSelectBackgroundItemConfig(const PhotoBgConfig& row, bool isWholeBody);

private:
    void OnClickSelectBackgroundItem();
    void OfferVideo(const PhotoBgConfig& row);
};

} // namespace Velmira2::UI::MainMenu
