#pragma once
// What the root component of any game does after its own start: it steps the modules, saves when the application loses
// focus or ends, and releases everything when the game exits.

#include "engine/base/value.h"
#include "engine/scene/component.h"

namespace GameFrame {

class GameRoot : public Component {
public:
    SHARED_TYPE(GameRoot, Component, isShowInitGameLog, AppName, gameId, langLibrary, appDefaultLangType)
    bool isShowInitGameLog = true;
    std::string AppName;
    int gameId = 0;
    int langLibrary = 1, appDefaultLangType = 0; // simplified Chinese only
    static inline bool EnterGame = false;        // play is under way

    void OnUpdate() override;
    void OnApplicationFocus(bool hasFocus) override;
    void OnApplicationQuit() override;

protected:
    void LogInitStep(const std::string& text) const;
    void StartModules(); // once each is initialised; only the resources are stepped until BeginPlay
    void BeginPlay();

private:
    void OnExitGame(const Args&);

    enum class Stepped { Nothing, Resources, Modules } stepped = Stepped::Nothing;
};

} // namespace GameFrame
