#pragma once
// The registry of the framework's modules and their lifecycle, and a few operations for the whole application.

#include "kernel/modules/game_frame_module.h"

#include <queue>

namespace GameFrame {

class GameFrameEntry {
public:
    // Created and registered on first request.
    template <class T> static Ptr<T> GetModule() { return FindOrCreateModule(T::TypeInfo()).template As<T>(); }
    static Ptr<GameFrameModule> GetModule(const std::string& fullName); // for layers that don't know the class
    // Absent when it is not registered.
    template <class T> static Ptr<T> HaveModule() { return FindModule(T::TypeInfo()).template As<T>(); }
    template <class T> static void ShutdownModule() { ShutdownModule(T::TypeInfo()); }

    static void Initialize(Ptr<GameFrameModule> module, Action completed = nullptr, const Args& arguments = {});
    static void Start();
    static void Update(float frameTime, float unscaledFrameTime);
    static void LateUpdate();
    static void Shutdown();
    static std::queue<Ptr<GameFrameModule>> GetAllModule();

    static inline bool IsStarted = false;                // survives a shutdown
    static inline std::vector<Action> disposableActions; // run at the end of every shutdown

    // For the whole application
    static void ResourcesModuleUpdate(float frameTime, float unscaledFrameTime);
    static void PauseGame(bool pause, bool setTimeScale);
    static bool IsPauseGame();
    static void CommonSettings();
    static void StartGame(const std::string& appName, const std::string& gameMenuScene);
    static void StartOtherEngineGame(int engineType, const std::string& gameName);
    static void BackToGameGameMenu();
    static void EnterHomeUI();

    static inline std::string GameMenuSceneName;
    static inline bool IsGoGameMenu = false;
    static inline int HomeUIOpenCount = 0;
    static constexpr int DefaultScreenDpi = 96;

private:
    static Ptr<GameFrameModule> FindModule(const Type& type);
    static Ptr<GameFrameModule> FindOrCreateModule(const Type& type);
    static void ShutdownModule(const Type& type);
};

} // namespace GameFrame
