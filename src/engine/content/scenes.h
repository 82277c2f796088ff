#pragma once
// Loading scenes by name: built-in ones, and those of loaded bundles.

#include "engine/content/bundle.h"

namespace Engine {

class SceneRequest : public Request {
public:
    SHARED_TYPE(SceneRequest, Request)
    float progress = 0; // below 1 until the scene is active
    bool mayActivate = true;
    bool hasFailed = false;
    float Progress() const override { return IsDone() && !hasFailed ? 1 : progress; }
    using Request::Finish;
};

namespace Scenes {

const std::string& ActiveName();
int Count();                        // of those that are open
std::vector<std::string> BuiltIn(); // their names in order
double SinceLoad();                 // scaled seconds since one became active
// Replacing: what doesn't survive scene loads is destroyed when the new scene becomes active.
Ptr<SceneRequest> Load(const std::string& name, bool additive = false);
void LoadNow(const std::string& name); // built in, before the first frame; throws when there is none

} // namespace Scenes
} // namespace Engine
