#pragma once
// What frames the steps: Next, Back, the large green button, home and settings, the row of the small steps, the slider
// that shows how far the player is, and the lists and buttons that come and go at the edges.

#include "game/play/game_control.h"
#include "play/makeup/sliding_widget.h"

namespace Velmira2::UI::MainMenu {

class MainUI;

class PlayControls {
public:
    explicit PlayControls(MainUI& screen) : screen(screen) {}

    void AdaptToBanner(); // what stands at the bottom rises above it; before anybody asks where it rests
    void Bind();          // buttons, resting places, first state

    InvitingButton next, bodyPreview, backgroundNext;
    SlidingWidget back, shutter, bodyList, backFullBody;
    SlidingWidget stepButtons; // Next and Back together

    void ShowWayOut(bool isShown); // home, diamonds and the counter: not before the camera
    void SetBtnSaveVisible(bool isVisible);
    void SetMakeupProgress();                 // the row for the current big step
    void UpdateMakeupProgress(int smallStep); // from 1; one past the end: all done
    void HideStepHeader();
    void SetMakeupProgressSliderVisible(bool isVisible);
    void PlayCompleteEffect(bool isShown);
    void ShowDiamonds();
    void PointAtNext(); // at each touch on the picture
    float banner = 0;   // its height, by which all at the bottom stands higher
    void ShowLamps(bool areShown);

private:
    void BindButtons();
    void GoHome();
    void LeaveSmallStep(void (GameControl::*to)()); // Next or Back
    static bool HasReward();
    static bool TakeReward(int diamonds); // false: it was taken already
    void SaveAndSwitchProcess(int diamonds);
    MainUI& screen;
    double leftStepAt = 0, firstHintAt = 0; // seconds
    int hints = 0;                          // at Next, since it is there
};

} // namespace Velmira2::UI::MainMenu
