#include "play/makeup/touch_points.h"

#include "game/base/game_consts.h"
#include "game/play/game_helper.h"
#include "play/makeup/main_ui.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

Ref<SceneObject> TouchPoints::Group(const std::string& name) const { return screen.Get("TouchList")->ChildAt(name); }

void TouchPoints::Arm(const std::string& name, const std::string& parts,
                      std::function<void(int index, Ref<SceneObject> point)> reached) {
    const auto group = Group(name);
    if (!group) return;
    Clear();
    group->SetActive(true);
    armed = group->ChildCount();
    finished = 0;
    const auto places = screen.customer.Part(parts);
    const float turn = name == "FaceAcne" ? 6 : 8; // seconds
    for (int i = 0; i < group->ChildCount(); ++i) {
        const auto point = group->Child(i);
        point->GetOrAddComponent<ComponentTouch>()->StayOn(places ? places->Child(i) : nullptr);
        point->SetActive(true);
        if (const auto ring = point->ChildAt("frame")) GameHelper::TransformRoration360(ring, turn);
        ArmOne(point, [=] { reached(i, point); });
    }
}

void TouchPoints::ArmOne(Ref<SceneObject> point, std::function<void()> reached) {
    const auto area = point->GetOrAddComponent<ComponentTouch>();
    touchComponentList.push_back(area);
    area->SetEnabled(true);
    area->SetTouchParams(
        [this, area, reached = std::move(reached)] {
            area->SetEnabled(false);
            std::erase(touchComponentList, area);
            screen.tool.hasReached = true;
            reached();
        },
        point->GetRect(), point->LocalScale(), screen.tool.Tip());
    area->SetComponentCanTouch(true);
}

bool TouchPoints::FinishOne() {
    constexpr int Chord = 5;
    const bool isLast = ++finished == armed;
    PlaySound(AudioParams::TONES + (isLast ? Chord : finished));
    return isLast;
}

void TouchPoints::Clear() {
    for (auto& area : std::exchange(touchComponentList, {})) {
        if (area) area->SetComponentCanTouch(false);
    }
}

void TouchPoints::SetTouchComponentsEnabled(bool isEnabled) {
    for (auto& area : touchComponentList) {
        if (area) area->SetEnabled(isEnabled);
    }
}

void TouchPoints::HideTouchComponentList() {
    Clear();
    const auto groups = screen.Get("TouchList");
    for (int i = 0; groups && i < groups->ChildCount(); ++i) {
        if (const auto group = groups->Child(i)) group->SetActive(false);
    }
}

} // namespace Velmira2::UI::MainMenu
