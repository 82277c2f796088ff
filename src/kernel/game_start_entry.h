#pragma once
// Brings the framework up for a game that plugs its own steps in: modules, configuration, the game's registrations,
// play; then steps everything and releases it when the game exits.

#include "engine/component.h"
#include "engine/value.h"

namespace GameFrame {

class GameStartEntry;

// The game's steps, on the same scene object.
class IGameStart : public Component {
public:
    SHARED_TYPE(IGameStart, Component)
    Ref<GameStartEntry> StartEntry;

    virtual void InitPatchManager() { LoadingUIShow(); } // checks the resources, then LoadingUIShow
    virtual void InitConfig_newRes() {}                  // in the package pipeline; then InitConfigOver
    virtual void InitConfig(Ptr<Counted> bundle) {}      // builds the tables, then InitConfigOver
    virtual void StartGame() {}
    virtual void MnieGameProjectSetting() {}
    virtual void RegisterProcedure() {}
    virtual void RegisterLogicCtr() {}
    virtual void SetLayerCollisionMatrix() {}

protected:
    void LoadingUIShow();
    void InitConfigOver();
};

class GameStartEntry : public Component {
public:
    SHARED_TYPE(GameStartEntry, Component, isShowInitGameLog, AppName, gameId, langLibrary, appDefaultLangType,
                m_Fastmode)
    bool isShowInitGameLog = true;
    std::string AppName;
    int gameId = 0, langLibrary = 1, appDefaultLangType = 0;
    bool m_Fastmode = false; // without logic controllers

    static inline bool EnterGame = false; // play is under way
    // Loads the configuration bundle: set by the layer that loads.
    static inline std::function<void(std::function<void(Ptr<Counted> bundle)> loaded)> LoadConfigBundle;

    void OnCreate() override;
    void OnUpdate() override;
    void OnApplicationFocus(bool hasFocus) override;
    void OnApplicationQuit() override;

private:
    friend class IGameStart;
    void LogStart(const std::string& text) const;
    void OnVersionModuleReady();
    void OnResourceModuleReady();
    void OnUIModuleReady();
    void OnCoreModulesReady();
    void OpenLoading();
    void BeginGame();
    void OnExitGame(const Args&);

    Ref<IGameStart> GameStart;
    bool IsResourceUpdate = false, IsModuleUpdate = false, IsStopped = false;
};

} // namespace GameFrame
