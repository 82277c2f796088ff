#pragma once
// What lies on the table before her: the things of the big step at hand. Her tools come out of it and go back there.

#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

class MainUI;

class StillLife {
public:
    explicit StillLife(MainUI& screen) : screen(screen) {}
    void SetOut(int bigProcess);
    void HandOver(Ref<SceneObject> tool); // which flies from there to its place
    void TakeBack(Ref<SceneObject> tool); // which ends it
    void PutAway(Ref<SceneObject> thing); // the same for what isn't held

private:
    Vec3 Behind() const; // the things, where tools come and go

    MainUI& screen;
};

} // namespace Velmira2::UI::MainMenu
