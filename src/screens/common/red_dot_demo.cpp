#include "screens/common/red_dot_demo.h"

#include "game/start/tesr_c.h"
#include "kernel/modules/game_frame_entry.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(RedDotItem)
DEFINE_TYPE(RedDotTest1Trigger)
DEFINE_TYPE(RedDotTest2Trigger)
DEFINE_TYPE(RedDotTest)

void RedDotItem::SaveRedDotTyoes() {
    if (redDots.empty()) return;
    redDotTypes.clear();
    for (const RedDotType type : redDots) redDotTypes.push_back(int(type));
}

bool RedDotTest1Trigger::ShowRedDot(const RedDotArgsBase*) { return TesrC::I()->RedDotTest1Count >= 6; }
bool RedDotTest2Trigger::ShowRedDot(const RedDotArgsBase*) { return TesrC::I()->RedDotTest2Count >= 3; }

void RedDotTest::OnPointerDown(PointerEvent&) {
    TesrC::I()->RedDotTest1Count = 0;
    mydoItem->CheckRedDot();
}

void RedDotTest::ClickUI() {
    TesrC::I()->RedDotTest2Count = 0;
    GameFrameEntry::GetModule<RedDotModule>()->NotifyAll(int(RedDotType::Text_test2));
}

} // namespace Velmira2
