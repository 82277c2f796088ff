#pragma once
// The way on after a game: make-up leads to clothes, clothes to nails, and what can't begin to the choice of a game.

namespace Velmira2::UI::MainMenu {

// Through the curtains, with the same customer.
void GoOnAfterGame();
void BackToGameChoice(); // which celebrates when she has played all three

} // namespace Velmira2::UI::MainMenu
