#pragma once
// The interface of a platform that the game runs inside of, as a small game of another application. Its object takes
// every call that otherwise goes to the native host: see VexSDKManager::SetOtherPlatformSdk.

#include "host/native_host.h"
#include "sdk/core/parameters.h"

#include <optional>

namespace VexSDK {

// Whether something was done. A host that says nothing about it has done it.
struct Done {
    bool isDone = false;
    explicit operator bool() const { return isDone; }
};

// Answers nothing by itself: a platform overrides what it knows.
class ISDK {
public:
    virtual ~ISDK() = default;

#define SDK_VIRTUAL(How, Result, Name, ...)                                                                            \
    virtual Result Name(SDK_PARAMETERS(__VA_ARGS__)) { return Result(); }
#define APP_INFO SDK_VIRTUAL
#define ADS SDK_VIRTUAL
#define REPORT SDK_VIRTUAL
#define APP_USER SDK_VIRTUAL
#define TOOL SDK_VIRTUAL
#define IAP SDK_VIRTUAL
#include "sdk/core/operations.inc"
#undef SDK_VIRTUAL

    virtual void WebGlSetStringSync(std::string key, std::string value) {}
    virtual std::string WebGlGetStringSync(std::string key, std::string defaultValue) { return defaultValue; }
    virtual void CleanAllFileCache() {}
    virtual void AppQuit() {}
};

} // namespace VexSDK
