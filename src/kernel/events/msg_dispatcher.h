#pragma once
// The event bus: named events with loosely typed arguments. A send reaches, at once and in order, the handlers that
// were registered when it began; an error in one reaches the sender.

#include "engine/base/delegate.h"
#include "engine/base/value.h"

namespace GameFrame {

class MsgDispatcher {
public:
    using EventHandler = Delegate<const Args&>;

    static void AddEventListener(const std::string& name, EventHandler handler);
    static void RemoveEventListener(const std::string& name, const EventHandler& handler);
    static bool HasEventListener(const std::string& name);
    static void SendMessage(const std::string& name, const Args& arguments = nullptr);
    // Behind the arguments comes the event's name.
    static void SendMessageGetKey(const std::string& name, const Args& arguments);
    static void ClearEvent();

    // Told of every send: for the agent's `events` and the diagnostic windows.
    static void Watch(std::function<void(const std::string& name, const Args& arguments)> watcher);
};

// The framework's event names. What travels is the text.
namespace GlobalEventType {
inline constexpr const char* VideoButtonStatus = "VideoButtonStatus";
inline constexpr const char* ApplicationWillResignActive = "GF_ApplicationWillResignActive";
inline constexpr const char* ShowAdsVideo = "GF_ShowAdsVideo";
inline constexpr const char* AdsPlayCallBack = "GF_AdsPlayCallBack";
inline constexpr const char* ShowInterst = "GF_ShowInterst";
inline constexpr const char* GlobalVolumeChange = "GlobalVolumeChange";
inline constexpr const char* GamePause = "GamePause";
inline constexpr const char* NewGamePause = "GF_NewGamePause";
inline constexpr const char* GameFocus = "GF_GameFocus";
inline constexpr const char* PreLoadStart = "PreLoadStart";
inline constexpr const char* AudioPlayStart = "AudioPlayStart";
inline constexpr const char* AudioPlayEnd = "AudioPlayEnd";
inline constexpr const char* SceneLoadOver = "SceneLoadOver";
inline constexpr const char* EnterGame = "EnterGame";
inline constexpr const char* ReadyExitGame = "ReadyExitGame";
inline constexpr const char* MineGameExitLogic = "MineGameExitLogic";
inline constexpr const char* ExitGame = "ExitGame";
inline constexpr const char* BackGameCollection = "BackGameCollection";
inline constexpr const char* AndroidBackKey = "AndroidBackKey";
inline constexpr const char* AppChangeTestMode = "AppChangeTestMode";
inline constexpr const char* OpenUI = "OpenUI";
inline constexpr const char* CloseUI = "CloseUI";
inline constexpr const char* GameEnterNewDay = "GameEnterNewDay";
inline constexpr const char* CutoverLoginSuccess = "GF_CutoverLoginSuccess";
inline constexpr const char* GF_UIButtonClick = "GF_UIButtonClick";
inline constexpr const char* GF_CloseBefore = "GF_CloseBefore";
inline constexpr const char* GF_LoadUIOver = "GF_LoadUIOver";
inline constexpr const char* GF_VisibleUI = "GF_VisibleUI";
inline constexpr const char* HttpWebRequestError = "GF_HttpWebRequestError";
inline constexpr const char* HttpServerErrorCode = "GF_HttpServerErrorCode";
inline constexpr const char* ReceiveServerTime = "GF_ReceiveServerTime";
inline constexpr const char* ReceiveLogin = "GF_ReceiveLogin";
inline constexpr const char* ReceiveLoginOut = "GF_ReceiveLoginOut";
inline constexpr const char* ReceiveGameDataVer = "GF_ReceiveGameDataVer";
inline constexpr const char* LoginSynDataOver = "GF_LoginSynDataOver";
inline constexpr const char* ReceiveDataUploaded = "GF_ReceiveDataUploaded";
inline constexpr const char* ReceiveGetOtherGameData = "GF_ReceiveGetOtherGameData";
inline constexpr const char* ReceiveUserAttachment = "GF_ReceiveUserAttachment";
inline constexpr const char* ServerBindOver = "GF_ServerBindOver";
inline constexpr const char* LoginForcedbind = "GF_LoginForcedbind";
} // namespace GlobalEventType

} // namespace GameFrame
