#pragma once
// The activity that the player takes part in, and how far it has come.

#include <memory>
#include <string>

namespace GameFrame::Activity {

struct Activity {
    std::string id, name, type;
    int progress = 0, goal = 0;
};

class ActivityManager {
public:
    static ActivityManager& Instance();
    std::shared_ptr<Activity> current;

    void EnterActivity(std::string id, std::string name, std::string type, int progress, int goal);
    void EnterActivity(std::shared_ptr<Activity> activity) { current = std::move(activity); }
    void ChangeProgress(int progress, int goal);
};

} // namespace GameFrame::Activity
