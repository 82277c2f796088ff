#pragma once
// Foundation in dabs, spread and powdered; then shadow and light on the nose.

#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

class MainUI;

class FoundationSteps {
public:
    explicit FoundationSteps(MainUI& screen) : screen(screen) {}

    void StartFoundationPowder();

    void StartFoundationTrowelling();
    void FinishFoundationTrowellingEvent(); // also with dabs that she didn't reach

    void StartFoundationLoosePowder1();

    void StartNoseShadow();
    void StartNoseHighlight();

private:
    void PutDabOn(Ref<SceneObject> point);
    void SpreadDabs();

    MainUI& screen;
};

} // namespace Velmira2::UI::MainMenu
