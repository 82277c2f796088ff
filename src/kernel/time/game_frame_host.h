#pragma once
// Turns the application's focus and pause, and the game's own pauses, into one pause state in which a higher source
// can't be overruled by a lower one. Also holds the table of test domains.

#include "kernel/tools/persistent.h"

namespace GameFrame {

enum class GamePauseState { Normal, Pause };
enum class GamePauseSource { AppFocus, AppPause, ActiveTriggerPause }; // the value is the priority

struct DomainConfig {
    std::string id, GN, BN, D, TD, RD;
    RECORD(DomainConfig, id, GN, BN, D, TD, RD)
};

struct DomainData {
    std::vector<DomainConfig> Datas;
    RECORD(DomainData, Datas)
    std::string GetValue(const std::string& gameName, int type, const std::string& businessName) const;
};

class GameFrameHost : public Component {
public:
    SHARED_TYPE(GameFrameHost, Component)
    static Ref<GameFrameHost> Instance();
    static void Init(); // requests before it are dropped

    GamePauseState PauseState = GamePauseState::Normal;
    GamePauseSource PauseSource = GamePauseSource::AppFocus;
    bool IsHostActive = false, HasFocus = true;
    DomainData DomainTable;

    void SetPause(bool pause, GamePauseSource source);
    void SetTriggerPause(bool pause);
    void SetFocus(bool focus);
    void LoadDomainTable();
    std::string GetDomainValue(const std::string& gameName, int type, const std::string& businessName) const {
        return DomainTable.GetValue(gameName, type, businessName);
    }

    void OnApplicationFocus(bool hasFocus) override;
    void OnApplicationPause(bool isPaused) override;

private:
    Routine DomainTableRoutine(std::string address);
    void SendPause() const;
};

} // namespace GameFrame
