#pragma once
// The tool under the finger, and the still prop that some steps put beside it. What is asked for belongs to the step
// that asks: once the tool has been removed, a load or a delay that was still under way brings nothing any more.

#include "engine/motion/animation.h"

#include <functional>
#include <string>

namespace Velmira2::UI::MainMenu {

class ComponentTouch;
class MainUI;

class StepTool {
public:
    explicit StepTool(MainUI& screen) : screen(screen) {}
    void ListenToTouches(bool isListening);

    Ref<SceneObject> makeupMaterialObj, makeupActionObj; // the tool and the prop
    Ref<Skeleton> makeupMaterialAnim, makeupActionAnim;
    bool isMaterialReady = false; // it follows the finger
    bool isMissing = false;       // its file is damaged: the step can be passed without it
    Ptr<TrackEntry> materialTrack;

    // Where an effect of that name waits, below "MakeupMaterialRoot".
    struct Place {
        float x = 50, y = -400, scale = 100;
        bool playStart = true; // its "Start"
    };
    // `ready` gets the length of "Start", 0 when it isn't played. Without the template nothing is called and Next
    // comes.
    void LoadMakeupMaterial(const std::string& name, Place place, std::function<void(float)> ready);
    void LoadMakeupAction(const std::string& name, Place place, std::function<void()> ready = nullptr);
    // The same, and `ready` only when "Start" is over.
    void Bring(const std::string& name, Place place, std::function<void()> ready);
    void After(float seconds, std::function<void()> action); // unless the tool is removed before

    void RemoveMakeupMaterial();
    void RemoveMakeupAction();
    void RemoveAllMakeupMaterial();

    Ref<SceneObject> Tip() const;          // its first child, "Point"
    void PutTipOn(Ref<SceneObject> point); // the finger keeps out of the way
    bool hasReached = false;               // one of the points, in this touch
    void Play(const std::string& animation, bool loop, std::function<void()> complete = nullptr);
    // Treats a touch point: the tip lies on it while the clip plays, and the other points sleep.
    void WorkOn(Ref<SceneObject> point, const std::string& animation, std::function<void()> done);
    float GetAnimationDuration(const std::string& animation) const;
    void SetColor(Color color); // of every picture below it whose name ends with "-colour"

    // The glove that makes the movement is there while nobody touches and the tool is ready: on the frame, or on the
    // next point that waits. Here another place, also for a tool that follows no finger.
    void ShowHintAt(Ref<SceneObject> place) { hintPlace = place; }

    void EnableToolAndScratch();       // it follows the finger and paints
    void EnableToolScratchAndSlider(); // and shows how far the player is
    void EnableScratchTool();          // it follows, and paints by itself once its tip is in the frame

    // The finger that leads, in pixels
    void PlayTouchBegin(float x, float y);
    void PlayTouchMove(float x, float y);
    void PlayTouchEnd(float x, float y);

private:
    void Load(const std::string& name, Place place, const int& removals, std::function<void(Ref<SceneObject>)> loaded);
    void GoOnWithout();
    void MeasureTip();
    void Paint();
    void GlideTo(Vec3 place);
    Ref<ComponentTouch> NearestPoint(Vec3 place) const;
    bool IsOnPoint(Vec3 place) const;
    void TakeNearestPoint();
    void PutTipAt(Vec3 world);
    void KeepOnPart(bool isNewTouch);
    Ref<SceneObject> HintPlace() const;
    Routine ShowHints(Ref<SceneObject> hand);

    MainUI& screen;
    int toolRemovals = 0, propRemovals = 0;
    bool isHeld = false;    // by a finger
    bool isCovered = false; // the tip, by that finger
    Vec3 lastFinger, lead;  // where it was, and how far it is led from there; world units
    std::optional<Color> color;
    Ref<SceneObject> hintPlace;
    const Delegate<float, float> touched = [this](float x, float y) { PlayTouchBegin(x, y); },
                                 moved = [this](float x, float y) { PlayTouchMove(x, y); },
                                 lifted = [this](float x, float y) { PlayTouchEnd(x, y); };
};

} // namespace Velmira2::UI::MainMenu
