#pragma once
// The game's own log lines, in blue.

#include "kernel/tools/clog.h"

namespace Velmira2::NLogger {

inline void Log(const std::string& text) { GameFrame::CLog::Log("<color=blue>" + text + "</color>"); }
inline void LogError(const std::string& text) { GameFrame::CLog::Error(text); }

} // namespace Velmira2::NLogger
