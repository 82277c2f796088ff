#pragma once
// The home screen: a row of characters to choose from, and the ways to everything else. The start opens it with true.

#include "game/progress/activity_model.h"
#include "game/progress/makeup_model.h"
#include "presentation/screens/base_ui.h"
#include "screens/home/character_item.h"

namespace Velmira2::UI::MainMenu {

class LoadingUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(LoadingUI, GameFrame::BaseUI)
    LoadingUI();
    void InitializeLater() override;
    void OpenLater() override;
    void Dispose() override;

private:
    void BindButtons();
    void ShowOutlet(const std::string& outlet, bool isShown) const { Get(outlet)->SetActive(isShown); }

    // The carousel: one card a frame. The arrows step from the card in the middle.
    Routine CharacterCarouselRoutine();
    bool IsInSight() const;
    void AddCard(const CharacterModelConfig& row);
    void RefreshModelArrows();
    void ShowStartButtonSoon();
    Routine StartButtonDelayRoutine();
    void InviteToStart();
    void ShowPreviousModel() { Step(-1); }
    void ShowNextModel() { Step(1); }
    void Step(int direction);
    void OnUpdateCharacterName(const Args&);
    void OnCheckModelLockEffect(const Args&);

    // The buttons
    void StartCharacter();
    void OpenSetting();
    void OpenPhotos();
    void OpenShop();
    void OpenMoreGames();
    void OpenFamilyMode();
    void OpenChristmasActivity();
    void OnUnlockVideoPlayed(bool isWatched);
    void AskResetCharacter();
    void ResetCharacter(int modelIndex);

    // The Christmas activity
    void RefreshChristmasButton();
    void ShowChristmasEntry();
    void ShowDailyChristmasTips();

    Ptr<MakeupModel> makeupModel;
    Ptr<ActivityModel> activityModel;
    std::vector<Ptr<CharacterItem>> characterItems;
    int currentItemIndex = -1, shownModelIndex = -1;
    RoutineHandle carouselRoutine, startButtonRoutine;
};

} // namespace Velmira2::UI::MainMenu
