#pragma once
// The game's root in the start scene. It starts the framework's modules one after another, reads the tables, hands over
// to the first procedure and then steps everything. It saves when the application loses focus or ends.

#include "engine/component.h"
#include "resources/resources_info.h"

namespace Velmira2 {

class MineGameMain : public Component {
public:
    TYPE(MineGameMain, Component, isShowInitGameLog, AppName, gameId, langLibrary, appDefaultLangType)
    bool isShowInitGameLog = true;
    std::string AppName;
    int gameId = 0;
    int langLibrary = 1, appDefaultLangType = 0;
    static inline bool EnterGame = false; // the main procedure runs

    void OnCreate() override;
    void OnUpdate() override;
    void OnApplicationFocus(bool hasFocus) override;
    void OnApplicationQuit() override;

private:
    void LogInitStep(const std::string& text) const;
    void OnVersionModuleReady();
    void OnAssetBundleModuleReady();
    void OnCoreModulesReady();
    Routine LoadingStartTask();
    void LoadConfigBundle();
    void OnConfigLoaded(Ptr<GameFrame::ResourcesInfo> bundle);
    void InitGameLogic();
    void RegisterProcedures();
    void OnExitGame(const Args&);

    // Never both: during the start only the resources are stepped, later every module.
    bool resourceUpdateEnabled = false, moduleUpdateEnabled = false;
    bool stopped = false;
};

} // namespace Velmira2
