#pragma once
// Strands of the character's hair that a finger cuts, and what tells when enough of them are off.

#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "engine/widgets/pointer.h"

namespace Velmira2 {

enum class HairDirection { Left = 1, Right };

// Cut when a finger that came down on it, or was drawn over it, leaves it or lifts; and when one lifts that has led the
// scissors there from beside. While one strand falls, its group waits. All that wait for the scissors sway.
class HairCutTrigger : public Component,
                       public PointerEnterHandler,
                       public PointerExitHandler,
                       public PointerDownHandler,
                       public PointerUpHandler {
public:
    SHARED_TYPE(HairCutTrigger, Component, triggerGroup, direction, hairCutEffect, lightEffect)
    std::vector<Ref<HairCutTrigger>> triggerGroup; // itself included
    HairDirection direction = HairDirection::Left;
    Ref<ParticleSystem> hairCutEffect, lightEffect; // shown while it falls
    Ref<SceneObject> table;                         // in whose rectangle its picture comes to lie
    bool isNext = false;                            // it sways more than the others

    void OnCreate() override;
    void OnDestroy() override;
    void OnUpdate() override;
    bool CanHairCut() const { return canHairCut; }
    void SetCanHairCut(bool can) { canHairCut = can; }
    bool StartHairCut() const { return startHairCut; }
    void PutScissorsOn() { startHairCut = true; } // cut once no finger leads them any more
    void OnPointerDown(PointerEvent&) override { PutScissorsOn(); }
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent&) override { touchCompleteEvent(); }
    void OnPointerUp(PointerEvent&) override { touchCompleteEvent(); }

private:
    void touchCompleteEvent();
    void OnStartHairCut(const Args&) { canHairCut = true; }
    void OnStartWashHair(const Args&) { canHairCut = false; }
    void SetGroupCanHairCut(bool can);
    Vec2 UpperCorner() const; // where the blades meet
    void Sway();
    void HangAt(float degrees);
    void CutAndFall();
    void PlaceCutEffects();
    void DropPicture();
    void EndFall();

    bool canHairCut = false, startHairCut = false;
    float reach = 0; // of its swaying, in degrees
    Tween fall;
};

enum class DetectionMode { CompleteCount = 1, VisibleStatus };

// Told of each strand that is off; tells in turn when enough are.
class HairCutCompleteCheck : public Component {
public:
    SHARED_TYPE(HairCutCompleteCheck, Component, mode, leftCompleteCount, rightComleteCount, hairCutCompleteNodes)
    DetectionMode mode = DetectionMode::CompleteCount;
    int leftCompleteCount = 0, rightComleteCount = 0;   // by sides, or
    std::vector<Ref<SceneObject>> hairCutCompleteNodes; // when none of these is shown any more

    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnHairCutFinishCheck(const Args& arguments);
    bool IsComplete(const Args& arguments);
    int leftCount = 0, rightCount = 0;
};

} // namespace Velmira2
