#pragma once
// The way on after a game: make-up leads to clothes, clothes to nails, and what can't begin to the choice of a game.

#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

// Through the curtains, with the same customer.
void GoOnAfterGame();
void BackToGameChoice(); // which celebrates when all three have been played

// For who leaves a result another way: home opens on the next guest, if she is news.
void LeaveNewsForHome();

// Through the curtains, behind which `prepare` runs; a new guest's padlock bursts there.
void GoHome(Action prepare = {});

// From a result screen: by way of the next guest, where one is news or has to be earned.
void LeaveResult(Ptr<GameFrame::BaseUI> result, Action goOn);

} // namespace Velmira2::UI::MainMenu
