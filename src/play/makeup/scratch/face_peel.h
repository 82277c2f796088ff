#pragma once
// The facial mask that the player pulls off: it folds over from the edge behind the finger's way, and flies off when it
// is pulled far, fast or often enough.

#include "engine/drawing/graphic.h"
#include "engine/widgets/pointer.h"

namespace Velmira2 {

// Draws what lies before the fold or, turned over, what lies behind it.
class PeeledImage : public Image {
public:
    SHARED_TYPE(PeeledImage, Image, isBack)
    bool isBack = false;
    Vec2 way{0, 1};     // of the finger
    float fold = -1e6f; // how far along it the fold has come
    void Draw(Painter& painter) override;
};

class FacePeel : public Component, public PointerDownHandler, public PointerEnterHandler {
public:
    SHARED_TYPE(FacePeel, Component, front, back)
    Ref<PeeledImage> front, back;
    Ref<SceneObject> glove; // shows the pull while nobody pulls

    void OnEnable() override;
    void OnPointerDown(PointerEvent& event) override { Follow(event); }
    void OnPointerEnter(PointerEvent& event) override { Follow(event); } // also a finger that slides onto it
    void OnUpdate() override;                                            // sends "Finish_SpriteCard_Drag" in the end

private:
    void Follow(const PointerEvent& event);
    void Fold(Vec2 pull); // in pixels of the picture
    void Loosen(Vec2 place);
    void FlyOff();
    void SpringBack();

    static constexpr int EnoughTugs = 3;
    int tugs = 0; // that didn't take it off
    Vec2 pull;
    std::optional<int> finger;
    Vec2 start; // where it took hold, in pixels
    double startTime = 0;
    float shownAt = 0;
    bool isOff = false;
};

} // namespace Velmira2
