#pragma once
// Settings for those who work on the game.

#include "engine/base/type.h"

namespace Velmira2 {

enum class LogColor { blue, yellow, red, green, black, cyan, purple };

struct MyCustomSettings {
    static constexpr const char* k_MyCustomSettingsPath = "DebugSystem/MyCustomSettings.json";
    int m_Number = 0;
    LogColor m_LogColor = LogColor::blue;
    RECORD(MyCustomSettings, m_Number, m_LogColor)
};

} // namespace Velmira2
