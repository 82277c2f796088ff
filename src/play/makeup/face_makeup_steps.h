#pragma once
// A motif painted on the face, one half after the other, and stickers that the player places.

#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

class MainUI;
class MakeupItem;

class FaceMakeupSteps {
public:
    explicit FaceMakeupSteps(MainUI& screen) : screen(screen) {}

    void StartFaceMakeup();
    void SetLeftFaceMakeup();
    void StartRightFaceMakeup();
    void SetRightFaceMakeup();

    void StartSticks();
    void FinishStickers();
    void OnSelectSticker(int sticker);
    void OnRemoveSticker(int sticker);

    void selectFaceMakeupMaterialItem(MakeupItem& item);
    void selectSticksMaterialItem(MakeupItem& item);

private:
    void RemoveFaceMakeup();
    void selectSticker();
    void LetGoOfSticker();

    MainUI& screen;
};

} // namespace Velmira2::UI::MainMenu
