#include "kernel/application/game_root.h"

#include "engine/scene/scene_object.h"
#include "engine/system/files.h"
#include "engine/system/time.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/events/update_manager.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/data_manager.h"
#include "kernel/saving/game_path.h"
#include "kernel/saving/global_data.h"
#include "kernel/services.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

DEFINE_TYPE(GameRoot)

namespace {
// For the moments after which the application may be gone
void Save() {
    UserDataPrefs::OnSave();
    DataManagerPool::Instance().SaveData();
    Files::Flush();
}
} // namespace

void GameRoot::LogInitStep(const std::string& text) const {
    if (isShowInitGameLog) CLog::Log(text);
}

void GameRoot::StartModules() {
    GameFrameEntry::Start();
    LogInitStep("核心模块初始化完成");
    GamePath::Instance().FindMineGamePath();
    stepped = Stepped::Resources;
    Services::Presentation().SetLanguageLibrary(langLibrary, appDefaultLangType);
}

void GameRoot::BeginPlay() {
    stepped = Stepped::Modules;
    LogInitStep("开始游戏");
    Services::Sdk().SetGameId(gameId);
    GameFrameEntry::CommonSettings();
    Services::Sdk().ReportStartGame();
    MsgDispatcher::AddEventListener(GlobalEventType::ExitGame, On<&GameRoot::OnExitGame>(this));
}

void GameRoot::OnUpdate() {
    if (stepped == Stepped::Resources) GameFrameEntry::ResourcesModuleUpdate(Time::Delta(), Time::UnscaledDelta());
    if (stepped == Stepped::Modules) GameFrameEntry::Update(Time::Delta(), Time::UnscaledDelta());
}

void GameRoot::OnApplicationFocus(bool hasFocus) {
    LogInitStep(Format("OnApplicationFocus {0}", hasFocus));
    if (!EnterGame) return;
    if (!GlobalData::IsLookVideo) MsgDispatcher::SendMessage(GlobalEventType::GamePause, {!hasFocus});
    if (hasFocus) return;
    Save(); // a phone may end the application without another word
    LogInitStep("数据存储完成");
}

void GameRoot::OnApplicationQuit() { Save(); }

void GameRoot::OnExitGame(const Args&) {
    LogInitStep("客户端逻辑退出完成，开始释放资源");
    Services::Presentation().DestroyAudio();
    stepped = Stepped::Nothing;
    Services::Account().ClosePurchase();
    SceneObject::Destroy(sceneObject);
    SceneObject::Destroy(UpdateManager::Instance()->sceneObject);
    UserDataPrefs::OnSave();
    MsgDispatcher::ClearEvent();
    EnterGame = false;
}

} // namespace GameFrame
