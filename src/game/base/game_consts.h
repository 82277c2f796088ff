#pragma once
// The vocabulary that several subsystems read: themes, atlases, sounds, limits.

#include "kernel/saving/game_path.h"

#include <string>
#include <vector>

namespace Velmira2 {

enum class GameProcess { Start = 1, Pass };

struct GameConsts {
    static constexpr GameProcess gameProcess = GameProcess::Start;
    static constexpr float ShowHeadModelScale = 130, ShowHalfBodyModelScale = 100;
    // Language keys of the customer's request
    static inline const std::vector<std::string> TalkLanguageKey{"important", "datelater", "friends", "takephotos",
                                                                 "shopping"};
    // Background sprites of a makeup game, and the photo backgrounds in the same order
    static inline const std::vector<std::string> MakeupThemeBg{
        "background_15", "background_24", "background_23", "background_22", "background_21",
        "background_11", "background_12", "background_13", "background_1",  "background_4",
        "background_5",  "background_6",  "background_10"};
    static inline const std::vector<std::string> MakeupBackground{
        "paizhao_bg15", "paizhao_bg24", "paizhao_bg23", "paizhao_bg22", "paizhao_bg21", "paizhao_bg11", "paizhao_bg12",
        "paizhao_bg13", "paizhao_bg1",  "paizhao_bg4",  "paizhao_bg5",  "paizhao_bg6",  "paizhao_bg10"};
    static inline const std::vector<std::string> NoAdsProductID_List{"Velmira2.product.prop.2001"};
    // Atlases of the item icons: characters 1 to 5, then the clothes for everybody
    static inline const std::vector<std::string> ModelIconAltasName{"Character_001", "Character_002", "Character_003",
                                                                    "Character_004", "Character_005", "Com_Fullbody"};
};

namespace ScratchCardConsts {
inline constexpr float MinBrushSize = 0.1f, MaxBrushSize = 5, InitialBrushSize = 1, InitialBrushCompleteRatio = 0.85f;
}

// Materials of the surface that is scratched
namespace MaterialName {
inline constexpr const char* Scratch_Surface = "ScratchSurface";
inline constexpr const char* Scratch_Surface_Hair = "ScratchSurface_Hair";
} // namespace MaterialName

// Folders of the player's pictures; known once the modules have started.
namespace PhotoConst {
inline std::string PhotoPath() { return GameFrame::GamePath::Instance().MineGameDataPath + "/photos/"; }
inline std::string NailPath() { return GameFrame::GamePath::Instance().MineGameDataPath + "/nail/"; }
} // namespace PhotoConst

namespace UIAtlasName {
inline constexpr const char* UIAtlas_Common = "common";
inline constexpr const char* UIAtlas_Loading = "loading";
inline constexpr const char* UIAtlas_Main = "main";
inline constexpr const char* UIAtlas_GameSettle = "game_settle";
inline constexpr const char* UIAtlas_RecommendMakeup = "recommendmakeup";
inline constexpr const char* UIAtlas_Photo = "photo";
inline constexpr const char* UIAtlas_Icon = "icon";
inline constexpr const char* UIAtlas_UnlockItem = "unlockitem";
inline constexpr const char* UIAtlas_PhotoBackground = "photobackground";
inline constexpr const char* UIAtlas_ScratchArea = "scratcharea";
inline constexpr const char* UIAtlas_Shop = "Shop";
inline constexpr const char* UIAtlas_UnlockCharacter = "UnlockCharacter";
inline constexpr const char* UIAtlas_Family = "family";
} // namespace UIAtlasName

// Names of the steps in the progress reports; each is its own text.
enum class ActivityName {
    Clean,
    Shading,
    Nose,
    EyeMakeup,
    Lipstick,
    Hair,
    Ornament,
    FaceMakeup,
    FacePhoto,
    Clothes,
    Pants,
    Skrit,
    Dress,
    Shoe,
    Accessories,
    Wings,
    ClothPhoto,
};

// Ids of the audio table
namespace AudioParams {
inline constexpr int STEP_FINISH = 2001, ACNE_BROKEN = 2002, PAINT = 2003, EXTRUDDE_POWDER = 2004, BUSH = 2005;
inline constexpr int CHANGE_CLOTHES = 2006, PEN = 2007, AUDIO_BUTTON_CLICK = 2008, PHOTOGRAPH = 2009,
                     ACNE_BROKEN2 = 2010, SNIP = 2011, SET_FREE = 2012, GIGGLE = 2013, LIKES = 2014;
inline constexpr int VOICES = 2100;                                                            // and the model's index
inline constexpr int FOAM = 2021, RAZOR = 2022, FACE_PAINT = 2023, PEEL = 2024, SHOWER = 2025; // make-up
inline constexpr int TONES = 2050;                                                             // and 1 to 5
inline constexpr int TICK = 2031, FLOAT_DOWN = 2032, ALARM = 2033;                             // the family
inline constexpr int NAIL_DONE = 2041, NAILS_BAKED = 2042;                                     // nails
inline constexpr int MUSIC_GAME = 3001;
} // namespace AudioParams
namespace AudioDefine {
inline constexpr int bgm1 = 1, crowd = 2, flyDown = 3, flyUp = 4, park = 5, pier = 6, addMoney = 7;
inline constexpr int click = 1001, diamonds = 1002, get = 1003, on = 1005, off = 1006, page = 1007;
} // namespace AudioDefine

// Modes of the collection of games
namespace GameCollectionConsts {
inline constexpr const char* Game_Mode_Corvessa = "Corvessa";
inline constexpr const char* Game_Mode_Proj_wqd = "Proj_wqd";
} // namespace GameCollectionConsts

} // namespace Velmira2
