#pragma once
// Hands waiting tasks to agents, the highest priority first. An agent carries out one task at a time; how is its own
// business. Callbacks may add and remove tasks, or shut the pool down, at any time.

#include "engine/base/counted.h"
#include "kernel/tools/game_frame_exception.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace GameFrame {

struct TaskBase {
    virtual ~TaskBase() = default;
    virtual std::string Description() const = 0;

    int SerialId = 0;
    int Priority = 0;
    bool Done = false; // successfully or not
};

enum class StartTaskStatus : uint8_t {
    Done,
    CanResume, // it is under way
    HasToWait, // offered again in the next step
    UnknownError,
};

template <class T> class ITaskAgent : public Counted {
public:
    std::shared_ptr<T> Task; // while it has one
    float FreeWaitTimes = 0; // seconds without one

    virtual StartTaskStatus Start() = 0;
    virtual void Update(float unscaledSeconds) = 0; // in every step until the task is done
    virtual void Reset() = 0;                       // stops what is under way
    virtual void Shutdown() = 0;
};

template <class T> class TaskPool {
public:
    using TaskPtr = std::shared_ptr<T>;
    using Agent = Ptr<ITaskAgent<T>>;
    static constexpr float LongestIdleTime = 300; // seconds of game time

    bool Paused = false;
    int Capacity = 20; // how many agents the owner may add

    int FreeAgentCount() const { return int(free.size()); }
    int WorkingAgentCount() const { return int(working.size()); }
    int TotalAgentCount() const { return FreeAgentCount() + WorkingAgentCount(); }
    int WaitingTaskCount() const { return int(waiting.size()); }

    void AddAgent(Agent agent) {
        if (!agent) throw GameFrameException("Task agent is invalid.");
        free.push_back(std::move(agent));
    }

    void AddTask(TaskPtr task) { // behind those of the same priority
        auto isBefore = [](int priority, const TaskPtr& other) { return priority > other->Priority; };
        waiting.insert(std::upper_bound(waiting.begin(), waiting.end(), task->Priority, isBefore), task);
    }
    // Only of one that waits.
    void ChangeTaskPriority(int serialId, int priority) {
        const auto found = std::find_if(waiting.begin(), waiting.end(), Has(serialId));
        if (found == waiting.end() || (*found)->Priority == priority) return;
        const TaskPtr task = *found;
        waiting.erase(found);
        task->Priority = priority;
        AddTask(task);
    }
    // A running one is stopped. False when there is none.
    bool RemoveTask(int serialId) {
        const auto isIt = Has(serialId);
        bool isFound = std::erase_if(waiting, isIt) > 0;
        for (auto& agent : std::vector(working)) {
            if (!isIt(agent->Task)) continue;
            Free(agent);
            isFound = true;
        }
        return isFound;
    }
    void RemoveAllTasks() {
        waiting.clear();
        for (auto& agent : std::vector(working)) Free(agent);
    }
    bool HaveDownTask(int serialId) const {
        const auto tasks = Tasks();
        return std::any_of(tasks.begin(), tasks.end(), Has(serialId));
    }

    std::vector<TaskPtr> Tasks() const { // the running ones, then those that wait
        std::vector<TaskPtr> tasks;
        for (auto& agent : working) tasks.push_back(agent->Task);
        const auto isStarting = [started = tasks](auto& task) { return Contains(started, task); };
        std::remove_copy_if(waiting.begin(), waiting.end(), std::back_inserter(tasks), isStarting);
        return tasks;
    }
    std::vector<TaskInfo> GetAllTaskInfos() const {
        std::vector<TaskInfo> infos;
        for (auto& task : Tasks()) {
            const bool isRunning = infos.size() < working.size();
            const auto status = !isRunning ? TaskStatus::Todo : task->Done ? TaskStatus::Done : TaskStatus::Doing;
            infos.push_back({task->SerialId, task->Priority, status, task->Description()});
        }
        return infos;
    }

    void Update(float scaledSeconds, float unscaledSeconds) {
        if (Paused) return;
        for (auto& agent : std::vector(working)) {
            if (!agent->Task) continue;
            agent->Task->Done ? Free(agent) : agent->Update(unscaledSeconds);
        }
        for (auto& task : std::vector(waiting)) {
            if (!free.empty() && Contains(waiting, task)) Start(task);
        }
        for (auto& agent : std::vector(free)) {
            agent->FreeWaitTimes += scaledSeconds;
            if (agent->FreeWaitTimes >= LongestIdleTime) Dismiss(agent);
        }
    }
    void Shutdown() {
        RemoveAllTasks();
        for (auto& agent : std::vector(free)) Dismiss(agent);
    }

private:
    static auto Has(int serialId) {
        return [serialId](const TaskPtr& task) { return task && task->SerialId == serialId; };
    }
    template <class V> static bool Contains(const std::vector<V>& all, const V& one) {
        return std::find(all.begin(), all.end(), one) != all.end();
    }

    void Start(const TaskPtr& task) {
        const Agent agent = free.front();
        free.erase(free.begin());
        working.push_back(agent);
        agent->Task = task;
        const StartTaskStatus status = agent->Start();
        if (agent->Task != task) return; // removed by its own callback
        if (status != StartTaskStatus::HasToWait) std::erase(waiting, task);
        if (status != StartTaskStatus::CanResume) Free(agent);
    }
    void Free(const Agent& agent) {
        agent->Reset();
        agent->Task = nullptr;
        agent->FreeWaitTimes = 0;
        std::erase(working, agent);
        free.push_back(agent);
    }
    void Dismiss(const Agent& agent) {
        agent->Shutdown();
        std::erase(free, agent);
    }

    std::vector<Agent> free, working; // the longest in that state first
    std::vector<TaskPtr> waiting;
};

} // namespace GameFrame
