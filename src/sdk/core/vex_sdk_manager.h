#pragma once
// The root of the platform's services: the scene object that carries their managers, the door for the host's messages,
// the switches of what the platform offers, the back key and the touch gesture for testers.

#include "engine/base/delegate.h"
#include "kernel/services.h"
#include "sdk/core/platform_sdk.h"
#include "sdk/core/sdk_manager.h"

#include <map>

namespace VexSDK {

using GameFrame::SDKOpenFunction;

class VexSDKManager : public SdkManager {
public:
    SHARED_TYPE(VexSDKManager, SdkManager)
    static constexpr const char* adsObjName = "VexSDKManager";
    static inline bool CloseAdsTips = false; // no toast for a click on a video button without a video

    static Ref<VexSDKManager> Instance(); // made when it isn't there
    static void InitSDK();                // at the program's start, and again at every start of a game
    void Shutdown();

    static bool IsXYXNativeMode(); // inside another application
    static bool IsIgnoreSDK();     // nobody is asked for anything

    ISDK* OtherPlatformSdk() const { return otherPlatformSdk.get(); }
    void SetOtherPlatformSdk(std::shared_ptr<ISDK> sdk);

    bool IsIgnoreBackKey = false;
    Listeners<const std::string&> BackPressed;
    // The host's wish to start a game; takes the last one's place.
    void AdddStartGameAction(std::function<void(const std::string& gameName)> action) { StartGame = std::move(action); }

    // Switches. A state is asked once and kept.
    bool GetSDKOpenFunctionState(SDKOpenFunction function, bool isRefresh);
    void BindFunctionBtn(SDKOpenFunction function, const std::vector<Ref<Button>>& buttons,
                         const Args& arguments = {}); // which no function reads yet
    static bool IsReviewed();                         // by a store: the player is shown no videos and asked for nothing
    void CheckVideoIsReady();
    void ChangeVideoBtnState(bool IsReady);

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;
    HostMessages Messages() override;

private:
    void InitVexSDK();
    void AddSdkMonoComponent(std::string_view type);
    Routine InitSDKOpenFunction();
    void Receive(const std::string& name, const std::string& text);
    void onBackPressedCallback(const std::string& text);
    void showEngineGame(const std::string& text);
    void notifyScreenSizeChanged(const std::string& text);
    void CheckTestGesture();
    void CheckNull(SDKOpenFunction function); // forgets destroyed buttons

    std::shared_ptr<ISDK> otherPlatformSdk;
    std::function<void(const std::string&)> StartGame;
    bool IsInstance = false;

    std::map<SDKOpenFunction, bool> dicFunctionState;
    std::map<SDKOpenFunction, std::vector<Ref<Button>>> dicFunctionBtns;
    std::map<SDKOpenFunction, Action> dicFunctionAction;

    float touchPointY = 0; // 0: no touch to count
    int EffectiveClick = 0;
    double ClearTimer = 0;
};

} // namespace VexSDK
