#pragma once
// The global settings, flags and counters by name. Those with a key are kept in the user-data store.

#include "kernel/saving/user_data_prefs.h"

namespace GameFrame {

class GlobalData {
public:
#define GF_STORED(type, slot, name, key, otherwise)                                                                    \
    static type name() { return UserDataPrefs::Get##slot(key, otherwise); }                                            \
    static void Set##name(type value) { UserDataPrefs::Set##slot(key, value); }
    GF_STORED(float, Float, MusicGameVolume, UserDataKey::MusicGameVolume, 1)
    GF_STORED(float, Float, SoundGameVolume, UserDataKey::SoundGameVolume, 1)
    GF_STORED(int, Int, Vibration, UserDataKey::Vibration, 0)
    GF_STORED(std::string, String, MineGameMainGame, UserDataKey::MineGameMainGame, "")
    GF_STORED(int, Int, IsFirstStart, UserDataKey::FirstStart, 0)
    GF_STORED(int, Int, Day, UserDataKey::Day, 0)
    GF_STORED(int, Int, CommonGold, UserDataKey::CommonGold, 0)
    GF_STORED(int, Int, IsShowEvaluate, UserDataKey::IsShowEvaluate, 0)
    GF_STORED(int, Int, LastShowEvaluateUIDay, UserDataKey::LastShowEvaluateUIDay, -1)
    GF_STORED(int, Int, ShowEvaluateUICount, UserDataKey::ShowEvaluateUICount, 0)
    GF_STORED(int, Int, ClickUserProtocol, UserDataKey::ClickUserProtocol, 0)
    GF_STORED(std::string, String, IDFATouchtime, UserDataKey::IDFA_Touchtime, "")
    GF_STORED(std::string, String, NoticeTouchtime, UserDataKey::Notice_Touchtime, "")
    GF_STORED(int, Int, NoticeCount, UserDataKey::NoticeCount, 0)
    GF_STORED(int, Int, IDFAIsOpen, UserDataKey::IDFAIsOpen, 0)
    GF_STORED(int, Int, IDFAReceiveAward, UserDataKey::IDFAReceiveAward, 0)
    // The user id and the flag that offline data was bound share one entry.
    GF_STORED(int, Int, IsSynLocalData, UserDataKey::LoginUserID, 0)
#undef GF_STORED
    static std::string LoginUserID() { return UserDataPrefs::GetString(UserDataKey::LoginUserID); }
    static void SetLoginUserID(const std::string& id);

    static inline bool IsUseApplicationFocus = true, IsFirstStartGame = true;
    static inline std::string MineAppName = "-1"; // the game of the next scene switch; "0": this engine's game home
    static inline int appDefaultLangType = 0, localELangLibrary = 1;
    static inline int EngineType = 0;
    static inline std::string GameName;
    static inline bool IsLookVideo = false; // a rewarded video is on screen
    static inline bool UseGameCollectionNetVersion = false;

    static bool IsReleaseVersion();
    static bool JumpVideo() { return jumpVideoFlag && !IsReleaseVersion(); }
    static void SetJumpVideo(bool jump) { jumpVideoFlag = jump; }
    static bool HideVideo() { return hideVideoFlag && !IsReleaseVersion(); }
    static void SetHideVideo(bool hide) { hideVideoFlag = hide; }
    static int InstallDay();
    static bool ActiveVideoBtn();
    static bool IsGamePause();
    static void PauseGame(bool pause);
    // Tells of a new day since the installation by "GameEnterNewDay".
    static void CheckNewDay();

private:
    static inline bool jumpVideoFlag = false, hideVideoFlag = false;
};

} // namespace GameFrame
