#pragma once
// The scene to which the framework goes back when another game is wanted: it ends all modules, then starts the first
// ones again and the game's own scene, or hands over to the menu or to another engine's game.

#include "engine/scene/component.h"
#include "kernel/modules/game_frame_module.h"

#include <queue>

namespace GameFrame {

class GameFrameLoad : public Component {
public:
    TYPE(GameFrameLoad, Component)
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void GoToMenu();
    void OnSdkStartGame(const std::string& appName);
    void StartModuleInitialisation();
    void InitialiseNext();
    void EnterMainScene();

    static inline bool firstEntry = true; // without a game named: it waits for the host to name one
    std::queue<Ptr<GameFrameModule>> moduleQueue;
    bool initialising = false, moduleReady = false; // one module a frame
};

} // namespace GameFrame
