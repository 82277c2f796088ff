#include "services/app_user_manager.h"

#include "engine/content/bundle.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/text/platform_json.h"
#include "kernel/tools/clog.h"
#include "presentation/screens/ui_module.h"
#include "services/server/server_records.h"

namespace VexSDK {

using namespace GameFrame;

DEFINE_TYPE(AppUserManager)

namespace {
struct DynamicLinksData {
    std::string title, content, urlparam;
    RECORD(DynamicLinksData, title, content, urlparam)
};
} // namespace

constexpr int InvalidLogin[] = {HttpErrorCode::TOKEN_NO, HttpErrorCode::TOKEN_INVALID, HttpErrorCode::TOKEN_Replaced};

// The platform shows a page of its own with all such notices.
static bool IsInfoPageCommon() { return ToolBridge::GetAppInfoPageVersion() == 2; }

void AppUserManager::OnCreate() {
    Instance = this;
    if (const auto notice = Assets::BuiltIn<Template>("AntiAddiction"))
        antiAddiction = notice->Instantiate(sceneObject)->GetComponent<AntiAddiction>();
    OnGameStartsAgain();
}

// The last game cleared the event bus when it ended.
void AppUserManager::OnGameStartsAgain() {
    driveEvaluate = nullptr;
    const MsgDispatcher::EventHandler handler = On<&AppUserManager::OnHttpServerErrorCode>(this);
    MsgDispatcher::RemoveEventListener(GlobalEventType::HttpServerErrorCode, handler);
    MsgDispatcher::AddEventListener(GlobalEventType::HttpServerErrorCode, handler);
}

void AppUserManager::ShowAntiAddiction(bool IsTop, float OffsetY, const std::string& ContentCorlor,
                                       const std::string& txtContent) {
    if (IsInfoPageCommon()) return CLog::SDKLog("显示防沉迷失败----启用公共信息页");
    if (!antiAddiction) return;
    const auto screens = GameFrameEntry::GetModule<UIModule>();
    antiAddiction->InitAntiAddiction(screens->_GetUINode("UIMessage"), screens->UIRoot->GetRect(), IsTop, OffsetY);
    antiAddiction->ShowAntiAddiction(ContentCorlor, txtContent);
}

void AppUserManager::CloseAntiAddiction() {
    if (antiAddiction && !IsInfoPageCommon()) antiAddiction->CloseAntiAddiction();
}

void AppUserManager::ShowShare(const std::string& DefaultTitle) {
    const std::string text = AppInfoBridge::GetOnlineConfigParams("EnShare"), link = GetShareUrl();
    const std::string shared = (text.empty() ? DefaultTitle : text) + link;
    ShareText(shared, shared, link);
}

void AppUserManager::FirebaseDynamicLinks(const std::string& Title, const std::string& DefaulContent,
                                          const std::string& urlparam) {
    GameShareDynamicLinks(PlatformJson::Write(DynamicLinksData{Title, DefaulContent, urlparam}));
}

void AppUserManager::OnHttpServerErrorCode(const Args& arguments) {
    const int code = arguments.Get<int>(0);
    if (arguments.size() < 2 || std::ranges::find(InvalidLogin, code) == std::end(InvalidLogin)) return;
    ILoginProcedure::IsLoginInvalid = true;
    if (!LoginProcedure) return;
    LoginProcedure->LoginInvalid();
    LoginProcedure->LoginInvalid(code);
}

} // namespace VexSDK
