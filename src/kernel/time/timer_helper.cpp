#include "kernel/time/timer_helper.h"

namespace GameFrame {

DEFINE_TYPE(TimerHelper)

} // namespace GameFrame
