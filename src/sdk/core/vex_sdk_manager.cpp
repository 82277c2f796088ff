#include "sdk/core/vex_sdk_manager.h"

#include "engine/scene/scene_object.h"
#include "engine/system/application.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "engine/widgets/gui.h"
#include "engine/widgets/input.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/utils.h"
#include "presentation/sdk/video_btn_manager.h"
#include "sdk/core/bridge.h"
#include "sdk/core/util.h"

namespace VexSDK {

using namespace GameFrame;

DEFINE_TYPE(SdkManager)
DEFINE_TYPE(VexSDKManager)

namespace {

Ref<VexSDKManager> m_Instance;

// In the order in which they are made. Some live in folders above this one.
constexpr std::string_view Managers[] = {"VexSDK.AdsManager",     "VexSDK.IapManager",     "VexSDK.ReportManager",
                                         "VexSDK.AppInfoManager", "VexSDK.AppUserManager", "VexSDK.SDKToolManager"};

} // namespace

Ref<VexSDKManager> VexSDKManager::Instance() {
    if (m_Instance) return m_Instance;
    auto object = SceneObject::Find(adsObjName);
    if (!object) object = SceneObject::Create(adsObjName);
    object->SurviveSceneLoads();
    m_Instance = object->AddComponent<VexSDKManager>();
    return m_Instance;
}

void VexSDKManager::OnCreate() {
    Host::SetReceiver([this](auto& name, auto& text) { Receive(name, text); });
}
void VexSDKManager::OnDestroy() { Host::SetReceiver(nullptr); }

void VexSDKManager::InitSDK() {
    Log::Info("初始化SDK: useCommonGameActHelper=True");
    CloseAdsTips = false;
    VideoBtnManager::InvalidateVideoBtnData();
    const auto root = Instance();
    if (root->IsInstance) {
        for (auto& manager : root->sceneObject->GetComponents<SdkManager>()) manager->OnGameStartsAgain();
        return;
    }
    Host::Current().EnableExceptionHandler();
    root->InitVexSDK();
    root->IsInstance = true;
}

void VexSDKManager::InitVexSDK() {
    for (auto manager : Managers) AddSdkMonoComponent(manager);
    StartRoutine(InitSDKOpenFunction());
}

void VexSDKManager::AddSdkMonoComponent(std::string_view name) {
    if (const Type* type = Type::Find(name)) EngineExtension::GetOrAddComponent(sceneObject, *type);
}

void VexSDKManager::Shutdown() {
    IsInstance = false;
    m_Instance = nullptr;
    SceneObject::Destroy(sceneObject);
}

bool VexSDKManager::IsXYXNativeMode() { return AppSetting::IsXYXNativeMode(); }
bool VexSDKManager::IsIgnoreSDK() { return AppSetting::IsIgnoreSDK; }

void VexSDKManager::SetOtherPlatformSdk(std::shared_ptr<ISDK> sdk) {
    otherPlatformSdk = std::move(sdk);
    CLog::FrameworkLog("设置其他渠道SDK：" + std::string(otherPlatformSdk ? "ISDK" : ""));
}

// Messages of the host

void VexSDKManager::Receive(const std::string& name, const std::string& text) {
    for (auto& manager : sceneObject->GetComponents<SdkManager>()) {
        for (auto& [known, take] : manager->Messages()) {
            if (known == name) return take(text);
        }
    }
    Log::Warning("unknown message of the host: " + name);
}

HostMessages VexSDKManager::Messages() {
    return {
        {"onBackPressedCallback", [this](auto& text) { onBackPressedCallback(text); }},
        {"onBackPressedCallbackIOS", [this](auto& text) { onBackPressedCallback(text); }},
        {"showEngineGame", [this](auto& text) { showEngineGame(text); }},
        {"notifyScreenSizeChanged", [this](auto& text) { notifyScreenSizeChanged(text); }},
        {"applicationWillResignActive",
         [](auto&) { MsgDispatcher::SendMessage(GlobalEventType::ApplicationWillResignActive); }},
    };
}

void VexSDKManager::onBackPressedCallback(const std::string& text) {
    const std::string code = Util::DataParse(text)["code"];
    Log::Info("PressedCallback Code: " + code);
    if (code.empty())
        Log::Info("callback data invalid");
    else
        BackPressed(code);
}

void VexSDKManager::showEngineGame(const std::string& text) {
    Log::Info("收到平台层启动游戏需求:" + text);
    const std::string name = Util::DataParse(text)["gameName"];
    if (!StartGame) return Log::Info("没有启动游戏的回调");
    Log::Info("平台层通知启动引擎游戏===" + name);
    StartGame(name);
}

void VexSDKManager::notifyScreenSizeChanged(const std::string& text) {
    Log::Info("notifyScreenSizeChanged:" + text);
    for (auto& manager : sceneObject->GetComponents<SdkManager>()) manager->NotifyScreenSizeChanged();
}

// Every frame

void VexSDKManager::OnUpdate() {
    if (!IsInstance) return;
    if (!IsIgnoreBackKey && !Gui::IsTyping() && Input::WentKeyDown(int(KeyCode::Back))) {
        MsgDispatcher::SendMessage(GlobalEventType::AndroidBackKey);
        ToolBridge::ShowExitDialog();
    }
    CheckTestGesture();
}

// Five touches at the very top or bottom of the screen within a second.
void VexSDKManager::CheckTestGesture() {
    constexpr float Band = 100;
    constexpr int Needed = 5;
    const auto& touches = Input::Touches();
    if (!touches.empty() && touches[0].phase == TouchPhase::Began) touchPointY = touches[0].position.y;
    const double now = Time::Unscaled();
    if (now >= ClearTimer) {
        ClearTimer = now + 1;
        EffectiveClick = 0;
    }
    if (touchPointY <= 0) return;
    const bool isInBand = touchPointY <= Band || touchPointY >= Application::ScreenSize().y - Band;
    touchPointY = 0;
    if (!isInBand) {
        EffectiveClick = 0;
        return;
    }
    if (EffectiveClick++ == 0) ClearTimer = now + 1;
    if (EffectiveClick < Needed) return;
    EffectiveClick = 0;
    Log::Info("触发测试模式：");
    MsgDispatcher::SendMessage(GlobalEventType::AppChangeTestMode, {1});
}

} // namespace VexSDK
