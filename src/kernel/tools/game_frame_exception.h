#pragma once
// The framework's small shared records.

#include <cstdint>
#include <stdexcept>
#include <string>

namespace GameFrame {

// A programming error: an invalid argument or a wrong order of calls.
struct GameFrameException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

enum class TaskStatus : uint8_t { Todo, Doing, Done };

struct TaskInfo {
    int SerialId = 0, Priority = 0;
    TaskStatus Status = TaskStatus::Todo;
    std::string Description;
};

// Marks a class, in its Attributes, that a profiler passes over.
struct DontProfileAttribute {};

} // namespace GameFrame
