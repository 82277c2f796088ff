#include "kernel/application/activity_manager.h"

#include "kernel/tools/clog.h"

namespace GameFrame::Activity {

ActivityManager& ActivityManager::Instance() {
    static auto& instance = *new ActivityManager;
    return instance;
}

void ActivityManager::EnterActivity(std::string id, std::string name, std::string type, int progress, int goal) {
    EnterActivity(
        std::make_shared<Activity>(Activity{std::move(id), std::move(name), std::move(type), progress, goal}));
}

void ActivityManager::ChangeProgress(int progress, int goal) {
    if (!current) {
        CLog::Log("Activity:请先进入某个活动");
        return;
    }
    current->progress = progress;
    current->goal = goal;
}

} // namespace GameFrame::Activity
