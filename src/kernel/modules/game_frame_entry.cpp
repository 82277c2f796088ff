#include "kernel/modules/game_frame_entry.h"

#include "engine/system/log.h"
#include "kernel/events/input_manager.h"
#include "kernel/services.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/config_read.h"
#include "kernel/tools/game_frame_exception.h"

#include <list>

namespace GameFrame {

DEFINE_TYPE(GameFrameModule)

namespace {

// In descending priority; equal ones in the order of their creation.
std::list<Ptr<GameFrameModule>>& Modules() {
    static auto& modules = *new std::list<Ptr<GameFrameModule>>;
    return modules;
}

void End(const Ptr<GameFrameModule>& module) {
    if (module->IsInitialized)
        module->OnModuleShutdown();
    else
        Engine::Log::Warning(std::string(module->GetType().Name()) + "模块没有初始化，不进行Shutdown操作");
}

} // namespace

Ptr<GameFrameModule> GameFrameEntry::FindModule(const Type& type) {
    if (!type.fullName.starts_with("GameFrame.")) {
        throw GameFrameException(Format("You must get a Game Framework module, but '{0}' is not.", type.fullName));
    }
    for (auto& module : Modules()) {
        if (&module->GetType() == &type) return module;
    }
    return nullptr;
}

Ptr<GameFrameModule> GameFrameEntry::FindOrCreateModule(const Type& type) {
    if (auto found = FindModule(type)) return found;
    auto module = Make<GameFrameModule>(type);
    if (!module) throw GameFrameException(Format("Can not create module '{0}'.", type.fullName));
    CLog::FrameworkLog("创建模块===" + std::string(type.Name()));
    auto& modules = Modules();
    const auto behind = std::find_if(modules.begin(), modules.end(),
                                     [&](auto& other) { return other->Priority() < module->Priority(); });
    modules.insert(behind, module);
    return module;
}

Ptr<GameFrameModule> GameFrameEntry::GetModule(const std::string& fullName) {
    auto* type = Type::Find(fullName);
    if (!type) throw GameFrameException(Format("Can not find Game Framework module type '{0}'.", fullName));
    return FindOrCreateModule(*type);
}

void GameFrameEntry::ShutdownModule(const Type& type) {
    auto module = FindModule(type);
    if (!module) return;
    Modules().remove(module);
    End(module);
}

void GameFrameEntry::Initialize(Ptr<GameFrameModule> module, Action completed, const Args& arguments) {
    module->InitCompleted = std::move(completed);
    module->OnModuleInit(arguments);
}

namespace {

// A step may create modules, and shut down some or all: those are passed over.
template <class F> void Step(F call) {
    const auto now = Modules();
    for (auto& module : now) {
        if (std::find(Modules().begin(), Modules().end(), module) != Modules().end()) call(*module);
    }
}

} // namespace

void GameFrameEntry::Start() {
    for (auto& module : Modules()) module->OnModuleStart(); // one made meanwhile starts, too
    IsStarted = true;
}

void GameFrameEntry::Update(float frameTime, float unscaledFrameTime) {
    if (!IsStarted) return;
    Step([&](GameFrameModule& module) { module.OnModuleUpdate(frameTime, unscaledFrameTime); });
}

void GameFrameEntry::LateUpdate() {
    if (!IsStarted) return;
    Step([](GameFrameModule& module) { module.OnModuleLateUpdate(); });
}

void GameFrameEntry::Shutdown() {
    const auto last = Modules(); // still found by those that end before them
    for (auto module = last.rbegin(); module != last.rend(); ++module) End(*module);
    Modules().clear();
    InputManager::Shutdown();
    Services::Sdk().ClearPermissions();
    ConfigRead::IsUserJsonUtility = false;
    for (auto& action : std::vector(disposableActions)) action();
}

std::queue<Ptr<GameFrameModule>> GameFrameEntry::GetAllModule() {
    return std::queue<Ptr<GameFrameModule>>({Modules().begin(), Modules().end()});
}

} // namespace GameFrame
