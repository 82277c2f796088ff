#pragma once
// The picture behind somebody who is photographed. In a window of any shape it covers the canvas and all that the
// photo's camera sees, in its own proportions, and its floor lies under the person's feet as far as that allows. In a
// wide window it goes on to both sides, mirrored, so that the photo shows as much of it as anywhere.

#include "engine/drawing/camera.h"
#include "engine/drawing/graphic.h"

namespace Velmira2::UI::MainMenu {

class PhotoBackdrop : public Component {
public:
    SHARED_TYPE(PhotoBackdrop, Component)
    Ref<SceneObject> person; // a character; nobody: the picture stands in the middle

    void OnStart() override { Fit(); }
    void OnLateUpdate() override { Fit(); } // the window, the camera or the person may have moved

private:
    void Fit();
    void GoOnBeside(const SpriteRenderer& picture, bool isShown);
    Rect PhotoArea(); // on the canvas
    Ref<SpriteRenderer> beside[2];
    Ref<Camera> photoCamera;
};

} // namespace Velmira2::UI::MainMenu
