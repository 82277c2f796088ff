#pragma once
// A line of the log, as the console keeps it.

#include "engine/system/call_stack.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "kernel/tools/reference_pool.h"

namespace CommonGameModule::Debugger {

class LogNode : public GameFrame::IReference {
public:
    LocalTime LogTime{};
    int LogFrameCount = 0;
    Engine::LogType LogType{};
    std::string LogMessage;
    const std::string& StackTrack() const; // who wrote it, the innermost call first

    static std::unique_ptr<LogNode> Create(Engine::LogType type, std::string message, CallStack stack);
    void Clear() override { *this = {}; }

private:
    CallStack stack;
    mutable std::string stackTrack; // named when somebody asks
};

} // namespace CommonGameModule::Debugger
