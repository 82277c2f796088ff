#pragma once
// What runs around the first scene: the release settings, the bridge to the host and the framework's host object before
// it, the build stamp after it.

#include "kernel/saving/app_setting.h"

namespace GameFrame::APPInfo {

inline constexpr EReleasePlatform releasePlatform = EReleasePlatform::RPAndroid;
void InitializeApp();       // before the first scene
void ShowAppBuildVersion(); // after it

} // namespace GameFrame::APPInfo
