#pragma once
// The end of every game: her photo, the likes it gets, and the way on. Opened with the photo's scale and height (float,
// int) when they differ from the layout's.

#include "engine/motion/tween.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class GameOverUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(GameOverUI, GameFrame::BaseUI)
    GameOverUI();
    void InitializeLater() override;
    void Dispose() override;

private:
    void SetupAvatar();
    void SetupChristmasOffer();
    Routine GameOverReportRoutine();
    Routine ChristmasOverTipRoutine();
    Routine LetGoOnRoutine();
    static bool IsManicure();

    void OnClickBtnNext();
    void OnClickSaveBtn();
    void OnClickShareBtn();
    void OnClickBtnUpload();

    Sequence likesSequence;
    bool nextEnabled = false, isDecided = false; // the second: about sending the look in
};

} // namespace Velmira2::UI::MainMenu
