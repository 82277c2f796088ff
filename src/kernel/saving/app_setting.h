#pragma once
// The application's settings: folder and file names of the bundles, switches of the build, the game's name and the
// paths made of them. Nothing here is stored.

#include "engine/base/type.h"
#include "engine/scene/routine.h"

#include <optional>

namespace GameFrame {

enum class EReleasePlatform { None, RPAndroid, RPGoogle, RPIOS, RPWebGL, RPWebGL_WX, RPWebGL_DY };
enum class MineGameModel { None, LevelModel, InterminableModel, PVPModel, Customize };

// "ProjectSetting.json"
struct ProjectSetting {
    int langLibrary = 0; // a bit for each language that the application carries
    int defaultLang = 0;
    RECORD(ProjectSetting, langLibrary, defaultLang)
    int LangLibrary = 0, DefaultLang = 0; // once verified
    bool VerifyLangValue();
};

namespace GameConst {
inline constexpr const char* UserDataFileName = "UserData.txt";
inline constexpr const char* MineGameMainScene = "MineGameMain";
inline constexpr int ReportIntervalTimes = 30;
inline constexpr const char* KeywordEncryption = "buildpackege";
inline constexpr const char* GameInfoFileName = "GADConfig";
inline constexpr const char* GPGameAssetsPackName = "_AssetPack";
} // namespace GameConst

class AppSetting {
public:
    static constexpr int BundleOffset = 512; // bytes before the data of an enciphered bundle
    static constexpr int GameFrameRate = 60;
    static constexpr const char* ExtName = ".bundle";
    static constexpr const char* UIAtlasDir = "UIAtlas/";
    static constexpr const char* ConfigBundleDir = "Data/Config/";
    static constexpr const char* ABFiles = "ABFiles.txt";
    // Folders and files of the build's layout
    static constexpr const char *FGUIBundleDir = "FGUI/", *VersionFile = "Version.txt";
    static constexpr const char *BusinessModuleDir = "Script/UI/", *CommonGameModule = "CommonGameModule";
    static constexpr const char *BundleResDir = "Assets/GameRes/BundleRes/",
                                *BundleArtResDir = "Assets/GameRes/ArtRes/";
    static constexpr const char* BundleArtResFolders[] = {"Textures", "Prefabs", "Materials", "Model"};

    static inline bool IsPortrait = false, IsBangs = false;
    static inline float BangsPixel = 0;
    static inline bool isHeightCtrWidthFixedWidth = true;
    static inline int GameId = 0;
    static inline std::string Webgl_dy_RemoteURL, DynamicABFile;
    static inline bool UseNewRes = false; // the package pipeline instead of the legacy one; set before the first module
    static inline bool IsSmallPackage = false, IsVersionPackage = false, IsIgnoreSDK = false;
    static inline bool IsReleaseAB = false, IsGameColletion = false;
    static inline EReleasePlatform EPlatformType = EReleasePlatform::None;
    static inline MineGameModel mineGameModel = MineGameModel::None;
    static inline std::string mineGameModelName = "None";
    static inline std::optional<ProjectSetting> PSetting;
    static inline std::string appBuildTestApkVer;

    static std::string MineGameName();
    static void SetMineGameName(std::string name);
    static std::string PlatformName();
    // These change when the keyword map has been loaded: ask anew each time.
    static std::string StreamingAssetsPath();
    static std::string ABStreamingAssetsPath();
    static std::string StreamingAssetsURL() { return ABStreamingAssetsPath(); }
    static std::string PersistentDataPath();
    static std::string PersistentDataURL() { return "file:///" + PersistentDataPath(); }
    static std::string DataPath();
    static std::string ExportResBaseDir();
    static bool IsXYXNativeMode();
    static bool IsDYResMode_Web();

    static Routine LoadProjectSetting();
};

} // namespace GameFrame
