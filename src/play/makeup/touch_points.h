#pragma once
// The places below "TouchList" that wait for the tip of the tool, each with a turning ring. While one is worked on, all
// others sleep (StepTool::WorkOn).

#include "play/makeup/touch/component_touch.h"

#include <string>

namespace Velmira2::UI::MainMenu {

class MainUI;

class TouchPoints {
public:
    explicit TouchPoints(MainUI& screen) : screen(screen) {}

    Ref<SceneObject> Group(const std::string& name) const; // "TouchList/FaceAcne"
    // Puts the points of a group on the parts of the customer that lie below `parts` in the same order, and wakes them.
    // `reached` gets the point whose ring the tip has entered; it is taken out of the list by then.
    void Arm(const std::string& group, const std::string& parts,
             std::function<void(int index, Ref<SceneObject> point)> reached);
    void ArmOne(Ref<SceneObject> point, std::function<void()> reached);
    // One more of the group is done. Each rings a note higher than the one before; the last is a chord, and true.
    bool FinishOne();
    void Clear();

    std::vector<Ref<ComponentTouch>> touchComponentList; // those that still wait
    void SetTouchComponentsEnabled(bool isEnabled);
    void HideTouchComponentList(); // every group

private:
    MainUI& screen;
    int armed = 0, finished = 0; // of the group
};

} // namespace Velmira2::UI::MainMenu
