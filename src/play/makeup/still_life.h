#pragma once
// What lies on the table before her: the things of the big step at hand. Her tools come out of it.

#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

class MainUI;

class StillLife {
public:
    explicit StillLife(MainUI& screen) : screen(screen) {}
    void SetOut(int bigProcess);
    void HandOver(Ref<SceneObject> tool); // which flies from there to its place

private:
    MainUI& screen;
};

} // namespace Velmira2::UI::MainMenu
