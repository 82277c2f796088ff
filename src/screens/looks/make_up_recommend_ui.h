#pragma once
// Looks to try: one for each customer, some of them behind frosted glass until a video was watched; a tap shows one
// large. Nothing opens it yet; it takes no arguments.

#include "presentation/screens/base_ui.h"
#include "screens/common/list_cells.h"

namespace Velmira2 {
struct CharacterModelConfig;
}

namespace Velmira2::UI::MainMenu {

// A tap on the lock sends "Recommend_Lock_Start" with the cell, one on the picture "Recommend_Open" with its name.
class Recommend_Item : public ClickedItem<Recommend_Item> {
public:
    SHARED_TYPE(Recommend_Item, GameFrame::BaseItem)
    void InitializeLater() override;
    void SetData(const CharacterModelConfig& row);
    void SetImagePhoto();
    void CloseLockImg(); // for ever

private:
    void ShowLock(bool isShown);
    Routine SizePhoto();
    int modelIndex = 0;
    std::string photoName;
};

class MakeUpRecommendUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(MakeUpRecommendUI, GameFrame::BaseUI)
    MakeUpRecommendUI();
    void InitializeLater() override;
    void Dispose() override;

private:
    void Close();
    void HideVideo() { Get("Video_Parent")->SetActive(false); }
    void HidePhoto() { Get("Mask_Btn")->SetActive(false); }
    void ShowFaces() { ShowTab(false); }
    void ShowBodies() { ShowTab(true); }
    void ShowTab(bool isBody);

    void OnLockStart(const Args& arguments);
    void OnOpenPhoto(const Args& arguments);
    void OnVideoPlayed(bool isWatched);

    std::vector<Ptr<Recommend_Item>> items;
    Ptr<Recommend_Item> selectedItem; // whose video is under way
};

} // namespace Velmira2::UI::MainMenu
