#include "kernel/time/game_frame_host.h"

#include "engine/content/web_request.h"
#include "engine/system/log.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/file_manager.h"
#include "kernel/text/platform_json.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

DEFINE_TYPE(GameFrameHost)

std::string DomainData::GetValue(const std::string& gameName, int type, const std::string& businessName) const {
    std::string value;
    for (auto& row : Datas) {
        if (row.GN != gameName || row.BN != businessName) continue;
        if (type == 2) value = row.TD;
        if (type == 3) value = row.RD;
    }
    return value;
}

Ref<GameFrameHost> GameFrameHost::Instance() {
    static auto& instance = *new Ref<GameFrameHost>;
    return PersistentInstance(instance);
}

void GameFrameHost::Init() {
    Engine::Log::Info("初始化GameFrameHost");
    Instance()->IsHostActive = true;
    CLog::SetMainThread();
}

void GameFrameHost::SendPause() const {
    MsgDispatcher::SendMessage(GlobalEventType::NewGamePause, {PauseState == GamePauseState::Pause, PauseSource});
}

void GameFrameHost::SetPause(bool pause, GamePauseSource source) {
    if (pause) {
        if (PauseState == GamePauseState::Pause) {
            PauseSource = std::max(PauseSource, source);
            return;
        }
        PauseState = GamePauseState::Pause;
        PauseSource = source;
    } else {
        if (PauseState == GamePauseState::Normal || source < PauseSource) return;
        PauseState = GamePauseState::Normal;
        if (source == PauseSource)
            CLog::FrameworkLog(Format("GamePause：游戏继续  来源[{0}]", source));
        else
            CLog::FrameworkLog(
                Format("GamePause：被更高优先级来源解除暂停  来源[{0}]  当前状态来源[{1}]", source, PauseSource));
    }
    SendPause();
}

void GameFrameHost::SetTriggerPause(bool pause) {
    if (IsHostActive) SetPause(pause, GamePauseSource::ActiveTriggerPause);
}

void GameFrameHost::SetFocus(bool focus) {
    if (HasFocus == focus) return;
    HasFocus = focus;
    MsgDispatcher::SendMessage(GlobalEventType::GameFocus, {focus});
}

void GameFrameHost::OnApplicationFocus(bool hasFocus) {
    if (!IsHostActive) return;
    SetFocus(hasFocus);
    SetPause(!hasFocus, GamePauseSource::AppFocus);
}

void GameFrameHost::OnApplicationPause(bool isPaused) {
    if (IsHostActive) SetPause(isPaused, GamePauseSource::AppPause);
}

void GameFrameHost::LoadDomainTable() {
    const std::string address = DOMAIN_TABLE_URL;
    if (!address.empty()) StartRoutine(DomainTableRoutine(address));
}

Routine GameFrameHost::DomainTableRoutine(std::string address) {
    CLog::FrameworkLog("加载域名表：ReadDomainConfig");
    auto request = WebRequest::Get(address);
    request->Send();
    co_await request;
    if (request->HasError()) co_return;
    try {
        const std::string text = FileManager::Instance().DecryptString(request->bytes);
        CLog::FrameworkLog("加载域名表成功");
        DomainTable = PlatformJson::Read<DomainData>(text);
    } catch (const std::exception& error) { Engine::Log::Error("加载域名错误:" + std::string(error.what())); }
}

} // namespace GameFrame
