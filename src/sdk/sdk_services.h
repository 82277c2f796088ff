#pragma once

namespace VexSDK {
void InstallSdk(); // gives the subsystems below the bridge to the native host
} // namespace VexSDK
