#include "services/app_user_manager.h"

#include "kernel/events/msg_dispatcher.h"

namespace VexSDK {

using namespace GameFrame;

DEFINE_TYPE(AppUserManager)

// The game server's codes for a login that is missing, invalid, or replaced by one elsewhere
constexpr int InvalidLogin[] = {1004, 1006, 1019};

void AppUserManager::OnCreate() {
    Instance = this;
    OnGameStartsAgain();
}

// The last game cleared the event bus when it ended.
void AppUserManager::OnGameStartsAgain() {
    driveEvaluate = nullptr;
    const MsgDispatcher::EventHandler handler = On<&AppUserManager::OnHttpServerErrorCode>(this);
    MsgDispatcher::RemoveEventListener(GlobalEventType::HttpServerErrorCode, handler);
    MsgDispatcher::AddEventListener(GlobalEventType::HttpServerErrorCode, handler);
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
