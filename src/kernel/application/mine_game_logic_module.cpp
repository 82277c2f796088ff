#include "kernel/application/mine_game_logic_module.h"

#include "engine/system/log.h"
#include "kernel/saving/data_manager.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

DEFINE_TYPE(IControl)
DEFINE_TYPE(MineGameLogicModule)

void MineGameLogicModule::OnModuleInit(const Args&) {
    controllers.clear();
    CompleteInit();
}

void MineGameLogicModule::RegisterLogicCtr(Ptr<IControl> controller, bool initialiseNow) {
    if (std::find(controllers.begin(), controllers.end(), controller) != controllers.end()) {
        Engine::Log::Warning("逻辑控制类[" + std::string(controller->GetType().Name()) + "]已经被注册");
        return;
    }
    controllers.push_back(controller);
    if (initialiseNow) controller->OnInit();
}

void MineGameLogicModule::InitCtrl(bool full) {
    DataManagerPool::Instance().isFullInit = full;
    DataManagerPool::Instance().OnInit();
    if (!full) {
        CLog::Log("框架急速模式启动");
        return;
    }
    for (size_t i = 0; i < controllers.size(); ++i) Ptr<IControl>(controllers[i])->OnInit();
}

void MineGameLogicModule::OnModuleUpdate(float frameTime, float unscaledFrameTime) {
    const auto now = controllers;
    for (auto& controller : now) controller->Updata(frameTime, unscaledFrameTime);
}

void MineGameLogicModule::OnModuleShutdown() {
    DataManagerPool::Instance().OnRelease();
    const auto last = controllers;
    for (auto& controller : last) controller->OnDispose();
    controllers.clear();
}

} // namespace GameFrame
