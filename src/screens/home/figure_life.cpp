#include "screens/home/figure_life.h"

#include "engine/base/random.h"
#include "engine/base/time.h"
#include "engine/scene/scene_object.h"

#include <numbers>

namespace Velmira2::UI::MainMenu {

DEFINE_TYPE(FigureLife)

namespace {
constexpr float Feet = 23.4f; // below the middle of her face, in her own units
constexpr float BreathTime = 3.2f, Breath = 0.012f;
constexpr float SwayTime = 7.3f, Sway = 0.7f; // degrees

float Wave(float time, float period) { return std::sin(time / period * 2 * std::numbers::pi_v<float>); }
} // namespace

void FigureLife::OnUpdate() {
    if (!figure && !FindFigure()) return;
    time += Time::Delta();
    Breathe();
    Gesture();
}

bool FigureLife::FindFigure() {
    for (int i = 0; i < sceneObject->ChildCount() && !figure; ++i) {
        const auto child = sceneObject->Child(i);
        const auto animator = child ? child->GetComponent<Animator>() : nullptr;
        if (!animator || animator->Length("wave") == 0) continue;
        figure = animator;
        place = child->LocalPosition();
        size = child->LocalScale();
        time = Random::Range(0.f, SwayTime * BreathTime);
        untilBlink = Random::Range(0.5f, 3.f);
        untilWave = Random::Range(0.8f, 5.f);
    }
    return bool(figure);
}

// Her feet stay where they are.
void FigureLife::Breathe() {
    const float height = Feet * size.y, taller = 1 + Breath * (1 + Wave(time, BreathTime)) / 2;
    const float lean = Sway * Wave(time, SwayTime), angle = lean * std::numbers::pi_v<float> / 180;
    const auto body = figure->sceneObject;
    body->SetLocalScale({size.x, size.y * taller, size.z});
    body->SetLocalEuler({0, 0, lean});
    body->SetLocalPosition(place +
                           Vec3(-std::sin(angle) * height * taller, std::cos(angle) * height * taller - height, 0));
}

void FigureLife::Gesture() {
    if ((untilBlink -= Time::Delta()) < 0) {
        figure->Play("blink", 1);
        untilBlink = Random::Range(0, 5) == 0 ? 0.3f : Random::Range(2.f, 5.f);
    }
    if ((untilWave -= Time::Delta()) < 0) {
        figure->Play("wave", 2);
        untilWave = Random::Range(7.f, 14.f);
    }
}

} // namespace Velmira2::UI::MainMenu
