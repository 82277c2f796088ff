#include "engine/system/application.h"

namespace Engine::Application {

namespace {
int targetFrameRate = 60;
int antiAliasing = 0;
bool isQuitting = false;
} // namespace

Settings& Get() {
    static auto& settings = *new Settings;
    return settings;
}

std::string DataPath() { return Get().content.parent_path().string(); }
std::string PersistentDataPath() { return Get().persistentData.string(); }
std::string StreamingAssetsPath() {
    std::string path = Get().content.string();
    while (path.size() > 1 && path.ends_with('/')) path.pop_back();
    return path;
}
Platform RunningPlatform() { return Get().platform; }
bool IsEditor() { return false; }

Vec2 ScreenSize() { return Get().screen; }
float ScreenDpi() { return Get().dpi; }
int TargetFrameRate() { return targetFrameRate; }
void SetTargetFrameRate(int frames) { targetFrameRate = frames; }
void SetAntiAliasing(int samples) { antiAliasing = samples; }
int AntiAliasing() { return antiAliasing; }
void Quit() { isQuitting = true; }
bool IsQuitting() { return isQuitting; }

} // namespace Engine::Application
