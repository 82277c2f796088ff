#pragma once

namespace VexSDK {
void InstallAccount(); // gives the kernel the ads and the account, before the program's first InitSDK
}
