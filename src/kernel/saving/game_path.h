#pragma once
// The application's local folders. Each ends with "/" and is there once its path is known.

#include <string>

namespace GameFrame {

class GamePath {
public:
    static GamePath& Instance();

    std::string RootPath, LogPath, AssetsDataPath, UserDataPath, StreamingAssetsPath;
    std::string MineGameDataPath;     // of the logged-in user, or the game's
    std::string MineGameDataBasePath; // of the game; both empty until FindMineGamePath
    std::string PatchMainfestPath, PatchAseetsPath;
    static constexpr const char* PlatformFolder = "Android";

    void FindMineGamePath();
    void ReshMineGameDataPath();
    void CreateUserFolder(const std::string& userId);
    static std::string GetXcodeIosPath();

private:
    GamePath();
};

} // namespace GameFrame
