#pragma once
// A framework service. GameFrameEntry creates it by type and drives it from initialisation to shutdown.

#include "engine/base/type.h"
#include "engine/base/value.h"

namespace GameFrame {

namespace ModulePriority {
inline constexpr int DebuggerPriority = 10, DataMondule = 11, GameModuleLogicModule = 12, SoundMondule = 13;
inline constexpr int EffectModule = 20, RedDotModule = 25, LangModule = 30, UIModule = 40, GameDataMondule = 50;
inline constexpr int TimeModule = 60, ObjectPoolPriority = 70, FsmPriority = 80, ProcedurePriority = 90;
inline constexpr int PreLoadPriority = 100, ConfigModule = 110, AssetbundleModule = 120, VersionMondule = 130;
} // namespace ModulePriority

class GameFrameModule : public Counted {
public:
    SHARED_TYPE(GameFrameModule, Counted)

    bool IsInitialized = false;
    Action InitCompleted;

    virtual int Priority() const { return 0; } // higher comes earlier; read once, at creation
    // May finish later; then it calls CompleteInit.
    virtual void OnModuleInit(const Args& arguments) = 0;
    virtual void OnModuleStart() = 0;
    virtual void OnModuleUpdate(float frameTime, float unscaledFrameTime) = 0;
    virtual void OnModuleLateUpdate() {}
    virtual void OnModuleShutdown() = 0;

protected:
    void CompleteInit() {
        IsInitialized = true;
        const Action completed = InitCompleted;
        if (completed) completed();
    }
};

} // namespace GameFrame
