#pragma once
// Rubs polish onto the nail of the painting screen. It hears the events of the cells and buttons and never calls the
// screen.

#include "engine/motion/animation.h"
#include "engine/motion/particles.h"
#include "engine/text/text.h"
#include "play/common/repeated_sound.h"
#include "play/manicure/manicure_game_event.h"
#include "play/manicure/painted_nail.h"

namespace Velmira2 {

class ManicureDrawComponent : public Component {
public:
    SHARED_TYPE(ManicureDrawComponent, Component, rectTransform, rawImage, StarEffect, ImgTipRect, Next, Gleam)
    Ref<SceneObject> rectTransform; // the nail's rectangle, on its root
    Ref<RawImage> rawImage;
    Ref<ParticleSystem> StarEffect; // under the finger
    Ref<SceneObject> ImgTipRect;    // the glove that rubs; away while the player does
    Ref<Animator> Next;             // asks to go on once most of the nail is covered, and jumps when all of it is
    Ref<Animator> Gleam;            // runs over the nail then

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;
    bool IsPainted() const { return bool(nail); } // there is a picture to keep

private:
    void Listen(bool isListening);
    std::optional<Vec2> PointOnNail(Vec2 screen) const; // fractions; nothing beside the nail
    void BeginStroke(float x, float y);
    void GoOn(float x, float y);
    void EndStroke(float, float);
    void LookAtNail();
    void ShowDone() const;
    void Invite(bool isInviting);

    void OnStartManicure(const Args&) { canPaint = isPolishing = true; }
    void OnEndManicure(const Args&);
    void OnChangeOil(const Args& arguments);
    void OnChangeWholeOil(const Args& arguments);
    void OnChangeNailForm(const Args& arguments);
    void OnChangeBrushSize(const Args& arguments);
    void OnClearOil(const Args&);

    // Of two loads for the same purpose the one asked for last counts.
    void LoadPicture(const std::string& name, std::string& wanted, std::function<void(const Pixels&)> ready);

    Ptr<PaintedNail> nail;
    Pixels bare, base; // the second: what a pattern begins with
    Pixels brush;      // the polish
    float radius = 0.08f, restTime = 0;
    float covered = 0;        // share of the nail
    float untilLook = 0;      // while the player rubs
    bool isDecorated = false; // by a pattern, or an earlier visit: it needs no polish
    bool canPaint = false, isPolishing = false, isTouching = false;
    bool isNextAsking = true; // as every button that asks begins
    Vec2 lastPoint;
    std::string wantedForm, wantedBrush, wantedPattern;
    RepeatedSound sound;
    const Delegate<float, float> begun = [this](float x, float y) { BeginStroke(x, y); },
                                 stays = [this](float x, float y) { GoOn(x, y); },
                                 lifted = [this](float x, float y) { EndStroke(x, y); };
};

} // namespace Velmira2
