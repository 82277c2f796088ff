#pragma once
// The gift tree: what the looks that were sent in have earned, and those looks themselves. Opened with true by who has
// just sent one in, and hasn't told the player yet.

#include "presentation/screens/base_ui.h"
#include "screens/christmas/christamas_reward_item.h"

namespace Velmira2::UI::MainMenu {

// A look in the gallery.
class ChristmasPhotoItem : public GameFrame::BaseItem {
public:
    SHARED_TYPE(ChristmasPhotoItem, GameFrame::BaseItem)
    std::function<void(Ptr<Sprite> picture, const std::string& name)> onClick;
    void InitializeLater() override;
    void SetData(const std::string& photo);

private:
    std::string photoName;
};

class ChristmasActivityUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(ChristmasActivityUI, GameFrame::BaseUI)
    ChristmasActivityUI() { CloseAnim = GameFrame::EUIAnim::FadeOut; }
    void InitializeLater() override;
    void Dispose() override;

private:
    Ptr<GameFrame::BaseUI> ShowNewRewards(); // absent when there are none
    void BuildRewardTrack();
    void WelcomePoints(int points, Ptr<GameFrame::BaseUI> newRewards);
    void ShowScore(int score, float filledRows, float markerRows);
    void CountUp(int score, int points); // from the score before the points
    void ShakeNextGift() {
        if (nextGift) nextGift->ShowAsNext();
    }
    Task<void> ShowNewestLook();
    Routine WelcomeLookRoutine(int points);
    Routine ScrollTrackRoutine(int row);
    Routine FingerTipRoutine();

    void ShowRewardTab() { ShowTab(true); }
    void ShowMyMakeupTab();
    void ShowTab(bool isRewards);
    void BuildChristmasGallery();
    void ShowBigPhoto(Ptr<Sprite> picture, const std::string& name);
    void CloseBigPhoto();
    void SavePhoto();
    void SharePhoto();

    void OpenRules();
    void GoChristmasMakeup();
    void GoHome();

    std::vector<Ptr<ChristamasRewardItem>> rewardItems;
    Ptr<ChristamasRewardItem> nextGift; // absent when all are reached
    std::vector<Ptr<ChristmasPhotoItem>> photoItems;
    bool isGalleryBuilt = false;
    std::string selectedPhotoName;
};

} // namespace Velmira2::UI::MainMenu
