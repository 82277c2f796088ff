#pragma once
// Versions of the saved models for players with a server account, and the sync after a login.

#include <string>
#include <vector>

namespace GameFrame {

class GameDataVersionMgr {
public:
    static void AddGameVer(const std::string& key);
    static void RequestPlayerData(const std::vector<std::string>& keys);
};

} // namespace GameFrame
