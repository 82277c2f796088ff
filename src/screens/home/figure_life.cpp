#include "screens/home/figure_life.h"

#include "engine/motion/rest.h"
#include "engine/system/random.h"
#include "engine/system/time.h"
#include "game/base/game_consts.h"
#include "play/common/figure.h"
#include "presentation/audio/ui_audio_manager.h"

#include <numbers>

namespace Velmira2::UI::MainMenu {

DEFINE_TYPE(FigureLife)

namespace {
// Below the middle of her face, in her own units
constexpr float Feet = 23.4f, Neck = 4.9f;
constexpr float BreathTime = 3.2f, Breath = 0.012f;
constexpr float SwayTime = 7.3f, Sway = 0.7f; // degrees
constexpr float NodTime = 5.1f, Nod = 1.3f;
constexpr float ActEvery = 6;
constexpr const char* Acts[] = {"wave", "blow", "look", "dance"};
constexpr std::string_view BelowHead[] = {"fullbody", "cloth_fullbody", "necklace"};

float Wave(float time, float period) { return std::sin(time / period * 2 * std::numbers::pi_v<float>); }

Vec3 Turned(Vec3 point, float degrees) { return Quat::FromEuler({0, 0, degrees}) * point; }
} // namespace

void FigureLife::OnCreate() {
    const auto handles = acting->sceneObject;
    body = handles->ChildAt("Body");
    head = handles->ChildAt("Head");
    eyes = handles->ChildAt("Eyes");
}

void FigureLife::OnUpdate() {
    if (!figure && !FindFigure()) return;
    const bool isAwake = !IsAtRest(*sceneObject);
    if (isAwake) time += Time::Delta();
    MoveBody(); // at rest, too: what she does comes to its end
    MoveHead();
    if (isAwake) Gesture();
}

bool FigureLife::FindFigure() {
    for (int i = 0; i < sceneObject->ChildCount() && !figure; ++i) {
        const auto child = sceneObject->Child(i);
        const auto animator = child ? child->GetComponent<Animator>() : nullptr;
        if (!animator || animator->Length("blink") == 0) continue;
        figure = animator;
        place = child->LocalPosition();
        size = child->LocalScale();
        headParts.clear();
        for (int k = 0; k < child->ChildCount(); ++k) {
            const auto part = child->Child(k);
            if (part && std::ranges::find(BelowHead, part->name) == std::end(BelowHead))
                headParts.push_back({part, part->LocalPosition(), part->name == "eye"});
        }
        time = Random::Range(0.f, SwayTime * BreathTime);
        untilBlink = Random::Range(0.5f, 3.f);
        untilAct = Random::Range(0.8f, ActEvery);
        PlayEvents(acting, figure);
    }
    return bool(figure);
}

// Her feet stay where they are, unless she jumps.
void FigureLife::MoveBody() {
    const Vec3 stretch = body->LocalScale();
    const float taller = stretch.y * (1 + Breath * (1 + Wave(time, BreathTime)) / 2);
    const float lean = Sway * Wave(time, SwayTime) + body->LocalEuler().z, height = Feet * size.y;
    const auto figureNode = figure->sceneObject;
    figureNode->SetLocalScale({size.x * stretch.x, size.y * taller, size.z});
    figureNode->SetLocalEuler({0, 0, lean});
    figureNode->SetLocalPosition(place + body->LocalPosition() + Turned({0, height * taller, 0}, lean) -
                                 Vec3(0, height, 0));
}

// It is many parts, which turn together on her neck.
void FigureLife::MoveHead() {
    const float angle = head->LocalEuler().z + Nod * Wave(time, NodTime);
    const Vec3 neck{0, -Neck, 0};
    for (auto& part : headParts) {
        if (!part.node) continue;
        const Vec3 look = part.areEyes ? eyes->LocalPosition() : Vec3();
        part.node->SetLocalEuler({0, 0, angle});
        part.node->SetLocalPosition(neck + head->LocalPosition() + Turned(part.place + look - neck, angle));
    }
}

void FigureLife::Gesture() {
    if ((untilBlink -= Time::Delta()) < 0) {
        PlayClip(figure, "blink");
        untilBlink = Random::Range(0, 5) == 0 ? 0.3f : Random::Range(2.f, 5.f);
    }
    if ((untilAct -= Time::Delta()) < 0) Act(Acts[acts++ % std::size(Acts)]);
}

void FigureLife::Act(const std::string& clip) {
    if (!figure && !FindFigure()) return;
    acting->Play(clip);
    untilAct = ActEvery;
    untilBlink = std::max(untilBlink, 2.f); // not into a laugh
}

void FigureLife::OnPointerClick(PointerEvent&) {
    if (!figure) return;
    Act("giggle");
    GameFrame::PlaySound(AudioParams::GIGGLE);
}

} // namespace Velmira2::UI::MainMenu
