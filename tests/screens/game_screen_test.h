#pragma once
// Screens on layouts made in the test, for a player with saved progress.

#include "game/game_test.h"
#include "game/play/game_control.h"
#include "game/play/photo_control.h"
#include "screen_test.h"

namespace Velmira2 {

class GameScreenTest : public GameTest, protected WithCanvas {
protected:
    void SetUp() override {
        GameTest::SetUp();
        MakeCanvas();
        GameControl::I()->OnInit();
    }
    void TearDown() override {
        Screens()->CloseAllNow();
        PhotoControl::I()->OnDispose();
        GameControl::I()->OnDispose();
        GameTest::TearDown();
    }
};

} // namespace Velmira2
