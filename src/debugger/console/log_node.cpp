#include "debugger/console/log_node.h"

#include <algorithm>

namespace CommonGameModule::Debugger {

namespace {

// The way of a line through the logs themselves tells nothing.
bool IsOfLog(const std::string& function) {
    return function.starts_with("Engine::Log::") || function.starts_with("GameFrame::CLog::");
}

} // namespace

const std::string& LogNode::StackTrack() const {
    if (!stackTrack.empty()) return stackTrack;
    const auto names = stack.Names();
    const auto writer = std::ranges::find_if(names.rbegin(), names.rend(), IsOfLog).base();
    for (auto name = writer; name != names.end(); ++name) stackTrack += *name + "\n";
    return stackTrack;
}

std::unique_ptr<LogNode> LogNode::Create(Engine::LogType type, std::string message, CallStack stack) {
    auto node = GameFrame::ReferencePool::Acquire<LogNode>();
    node->LogTime = Time::Local();
    node->LogFrameCount = Time::Frame();
    node->LogType = type;
    node->LogMessage = std::move(message);
    node->stack = std::move(stack);
    return node;
}

} // namespace CommonGameModule::Debugger
