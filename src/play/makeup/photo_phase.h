#pragma once
// From the last step to the photo: the camera's panel, the invitation to dress her, and the shutter, which ends the
// game.

#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

class MainUI;

class PhotoPhase {
public:
    explicit PhotoPhase(MainUI& screen) : screen(screen) {}

    void OnOpenCamera();
    void OpenPhotoBackground();
    void GoOnWithFullBody();
    // Takes the picture that the result shows, and a second later the one that is kept. From here on the screen takes
    // no touch and she keeps still.
    void PressShutter();

private:
    void ShowFullBodyTip();
    void TypeFullBodyTip();
    static Routine ShutterCaptureRoutine();
    MainUI& screen;
};

} // namespace Velmira2::UI::MainMenu
