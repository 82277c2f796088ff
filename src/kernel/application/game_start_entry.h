#pragma once
// Brings the framework up for a game that plugs its own steps in: modules, configuration, the game's registrations,
// play.
// This game never runs it, only its tests do: it was asked for and stays.

#include "kernel/application/game_root.h"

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

class GameStartEntry : public GameRoot {
public:
    SHARED_TYPE(GameStartEntry, GameRoot, m_Fastmode)
    bool m_Fastmode = false; // without logic controllers

    // Loads the configuration bundle: set by the layer that loads.
    static inline std::function<void(std::function<void(Ptr<Counted> bundle)> loaded)> LoadConfigBundle;

    void OnCreate() override;

private:
    friend class IGameStart;
    void OnVersionModuleReady();
    void OnResourceModuleReady();
    void OnUIModuleReady();
    void OnCoreModulesReady();
    void OpenLoading();
    void BeginGame();

    Ref<IGameStart> GameStart;
};

} // namespace GameFrame
