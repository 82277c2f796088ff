#pragma once

namespace VexSDK {

// Gives the game the native host's stand-in, and the kernel and the game the SDK's managers.
void InstallSdk();

} // namespace VexSDK
