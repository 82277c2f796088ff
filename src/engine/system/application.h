#pragma once
// The program as the game sees it: its folders, its screen, its end.

#include "engine/base/math.h"

#include <filesystem>
#include <string>

namespace Engine::Application {

enum class Platform { MacOS, Windows, iPhone, Android, Web };

struct Settings {
    std::filesystem::path content;        // the streaming assets: bundles, fonts, built-in resources
    std::filesystem::path persistentData; // what the player made
    Platform platform = Platform::Android;
    Vec2 screen{540, 960};
    float dpi = 0;               // unknown
    bool isAgent = false;        // driven by commands
    std::string product;         // the program's name
    std::string language = "en"; // the device's, as "zh_CN"
};
Settings& Get();

std::string DataPath();
std::string PersistentDataPath();
std::string StreamingAssetsPath(); // without a scheme or a final "/"; read by web request
Platform RunningPlatform();
inline bool IsPhone() { return RunningPlatform() == Platform::Android || RunningPlatform() == Platform::iPhone; }
bool IsEditor(); // false

Vec2 ScreenSize(); // pixels
float ScreenDpi(); // 0 when unknown
int TargetFrameRate();
void SetTargetFrameRate(int frames);
void SetAntiAliasing(int samples); // stored; nothing is multisampled
int AntiAliasing();
void Quit(); // at the end of the frame, as the window's close button does
bool IsQuitting();

} // namespace Engine::Application
