#include "play/common/leading_finger.h"

#include "engine/system/application.h"
#include "engine/system/frame.h"
#include "engine/system/time.h"
#include "engine/widgets/input.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/screens/ui_module.h"
#include "presentation/widgets/click_is_over_ui.h"

#include <set>

namespace Velmira2 {

using namespace GameFrame;

namespace {

struct Finger {
    int id;
    Vec2 position, shift;
    Vec2 restPlace = position;
    double restStart = Time::Unscaled();

    Vec2 Told() const { return position + shift; }
    bool IsResting() const { return Time::Unscaled() - restStart > LeadingFinger::RestTime; }
    void MoveTo(Vec2 place) {
        constexpr float Slip = 20; // pixels: a palm never lies quite still
        position = place;
        if ((position - restPlace).Length() < Slip) return;
        restPlace = position;
        restStart = Time::Unscaled();
    }
};
std::optional<Finger> leading;

std::set<int> atTop; // those that came down in the strip there, beside its buttons

// Comes onto the picture: down from nowhere, or out of the strip.
bool Arrives(const Touch& touch) {
    const auto screens = GameFrameEntry::HaveModule<UIModule>();
    const bool wasAtTop = atTop.erase(touch.finger) > 0 && !touch.IsOver();
    if (!screens || !screens->canvas || (touch.phase != TouchPhase::Began && !wasAtTop)) return false;
    if (ClickIsOverUI::Instance().IsPointerOverUIObject(touch.position)) return false;
    const float height = Application::ScreenSize().y;
    const float strip = LeadingFinger::TopStrip * height / screens->canvas->GetRect().height;
    if (touch.position.y <= height - strip) return true;
    atTop.insert(touch.finger);
    return false;
}

void End() {
    const auto [x, y] = leading->Told();
    leading.reset();
    LeadingFinger::onEnd(x, y);
}

void Follow(const std::vector<Touch>& touches) {
    const auto touch = std::ranges::find(touches, leading->id, &Touch::finger);
    const bool isOver = touch == touches.end() || touch->IsOver();
    if (touch != touches.end()) leading->MoveTo(touch->position);
    if (isOver) return End();
    const auto [x, y] = leading->Told();
    LeadingFinger::onStay(x, y);
}

void LookAtFingers() {
    const auto touches = Input::Touches(); // a listener may reset the input
    if (leading) Follow(touches);
    for (auto& touch : touches) {
        if (!Arrives(touch)) continue;
        if (leading && leading->IsResting()) End();
        if (leading) return;
        leading = {touch.finger, touch.position};
        LeadingFinger::onBegin(touch.position.x, touch.position.y);
    }
}

// Before the pointer events, which may take away what lies under the finger.
[[maybe_unused]] const bool isInFrame = (InPhase(Phase::Start, LookAtFingers), true);

} // namespace

std::optional<Vec2> LeadingFinger::Position() { return leading ? std::optional(leading->Told()) : std::nullopt; }

std::optional<Vec2> LeadingFinger::Touch() { return leading ? std::optional(leading->position) : std::nullopt; }

void LeadingFinger::Decline() { leading.reset(); }

void LeadingFinger::Shift(Vec2 pixels) {
    if (leading) leading->shift = pixels;
}

} // namespace Velmira2
