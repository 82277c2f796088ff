#include "play/common/leading_finger.h"

#include "engine/base/application.h"
#include "engine/base/frame.h"
#include "engine/widgets/input.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/screens/ui_module.h"
#include "presentation/widgets/click_is_over_ui.h"

namespace Velmira2 {

using namespace GameFrame;

namespace {

struct Finger {
    int id;
    Vec2 position, shift;
    Vec2 Told() const { return position + shift; }
};
std::optional<Finger> leading;

bool IsOnPicture(Vec2 screen) {
    const auto screens = GameFrameEntry::HaveModule<UIModule>();
    if (!screens || !screens->canvas) return false;
    const float height = Application::ScreenSize().y;
    const float strip = LeadingFinger::TopStrip * height / screens->canvas->GetRect().height;
    return screen.y <= height - strip && !ClickIsOverUI::Instance().IsPointerOverUIObject(screen);
}

void Follow(const std::vector<Touch>& touches) {
    const auto touch = std::ranges::find(touches, leading->id, &Touch::finger);
    const bool isOver =
        touch == touches.end() || touch->phase == TouchPhase::Ended || touch->phase == TouchPhase::Cancelled;
    if (touch != touches.end()) leading->position = touch->position;
    const auto [x, y] = leading->Told();
    if (isOver) leading.reset();
    (isOver ? LeadingFinger::onEnd : LeadingFinger::onStay)(x, y);
}

void LookAtFingers() {
    const auto touches = Input::Touches(); // a listener may reset the input
    if (leading) return Follow(touches);
    for (auto& touch : touches) {
        if (touch.phase != TouchPhase::Began || !IsOnPicture(touch.position)) continue;
        leading = {touch.finger, touch.position};
        LeadingFinger::onBegin(touch.position.x, touch.position.y);
        if (leading) return;
    }
}

// Before the pointer events, which may take away what lies under the finger.
[[maybe_unused]] const bool isInFrame = (InPhase(Phase::Start, LookAtFingers), true);

} // namespace

std::optional<Vec2> LeadingFinger::Position() { return leading ? std::optional(leading->Told()) : std::nullopt; }

void LeadingFinger::Decline() { leading.reset(); }

void LeadingFinger::Shift(Vec2 pixels) {
    if (leading) leading->shift = pixels;
}

} // namespace Velmira2
