#pragma once
// The operations that reach the platform, by the manager that offers them. Each call decides anew where it goes:
// nowhere while the SDK is ignored, to another platform's object where there is one, else to the native host. Without
// an answer a result is false, 0 or empty.

#include "host/native_host.h"
#include "sdk/core/parameters.h"
#include "sdk/core/platform_sdk.h"

namespace VexSDK {

// What is special about an operation.
enum class How {
    Line,         // a call of the native host leaves a line in the log
    Lines,        // and the manager leaves one of its own, whatever answered
    Quiet,        // no line
    Secret,       // a line without the answer
    Platform,     // the native host doesn't know it
    PlatformLine, // nor this one, but the manager leaves its line
};

#define SDK_DECLARE(How, Result, Name, ...) static Result Name(SDK_PARAMETERS(__VA_ARGS__));

struct AppInfoBridge {
#define APP_INFO SDK_DECLARE
#include "sdk/core/operations.inc"
};

struct AdsBridge {
#define ADS SDK_DECLARE
#include "sdk/core/operations.inc"
    // A version package offers every video.
    static bool IsCanShowVideo();
    static bool isVideoReady(); // never while the game is reviewed
};

struct ReportBridge {
#define REPORT SDK_DECLARE
#include "sdk/core/operations.inc"
};

struct AppUserBridge {
#define APP_USER SDK_DECLARE
#include "sdk/core/operations.inc"
    // Not offered in a version package
    static bool IsShowShare_Override();
    static bool ShowLogin_Override();
};

struct ToolBridge {
#define TOOL SDK_DECLARE
#include "sdk/core/operations.inc"
};

struct IapBridge {
#define IAP SDK_DECLARE
#include "sdk/core/operations.inc"
    static bool IsSupportPayStatic(); // another platform isn't asked: there it is supported
};

#undef SDK_DECLARE

} // namespace VexSDK
