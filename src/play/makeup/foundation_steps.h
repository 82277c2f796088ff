#pragma once
// Foundation in dabs, spread and powdered; then shadow and light on the nose.

#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

class MainUI;

class FoundationSteps {
public:
    explicit FoundationSteps(MainUI& screen) : screen(screen) {}

    void StartFoundationPowder();
    // Each child of `parts` appears on her when the tip reaches its point in the tool's own group of touch points.
    void Dab(const std::string& tool, const std::string& parts);

    void StartFoundationTrowelling();
    void FinishFoundationTrowellingEvent(); // also with dabs that the player didn't reach

    void StartFoundationLoosePowder1();

    void StartNoseShadow();
    void StartNoseHighlight();

private:
    void PutOn(const std::string& part, Ref<SceneObject> point);
    void SpreadDabs();

    MainUI& screen;
};

} // namespace Velmira2::UI::MainMenu
