#pragma once
// The small store of player settings: a text, an integer and a float under each key, kept in "UserData.txt" and written
// only when somebody asks and something changed.

#include "engine/base/type.h"

namespace GameFrame {

struct UserVariable {
    std::optional<std::string> Key, StrVar;
    int IntVar = 0;
    float FloatVar = 0;
    RECORD(UserVariable, Key, StrVar, IntVar, FloatVar)
};

struct UserData {
    std::optional<std::vector<UserVariable>> UserDataList;
    RECORD(UserData, UserDataList)
};

namespace UserDataKey {
inline constexpr const char* MusicGameVolume = "MusicGameVolume";
inline constexpr const char* SoundGameVolume = "SoundGameVolume";
inline constexpr const char* Vibration = "GF_Vibration";
inline constexpr const char* MineGameMainGame = "GF_MineGameMainGame";
inline constexpr const char* FirstStart = "GF_FirstStart";
inline constexpr const char* Day = "Day";
inline constexpr const char* CommonGold = "GF_CommonGold";
inline constexpr const char* IsShowEvaluate = "GF_IsShowEvaluate";
inline constexpr const char* LastShowEvaluateUIDay = "GF_LastShowEvaluateUIDay";
inline constexpr const char* ShowEvaluateUICount = "GF_ShowEvaluateUICount";
inline constexpr const char* ClickUserProtocol = "GF_ClickUserProtocol";
inline constexpr const char* IDFA_Touchtime = "GF_IDFATouchtime";
inline constexpr const char* Notice_Touchtime = "GF_NoticeTouchtime";
inline constexpr const char* NoticeCount = "GF_NoticeCount";
inline constexpr const char* IDFAIsOpen = "GF_IDFAIsOpen";
inline constexpr const char* IDFAReceiveAward = "GF_ReceiveAward";
inline constexpr const char* LoginUserID = "GF_LoginUserID";
} // namespace UserDataKey

class UserDataPrefs {
public:
    static void OnInit(); // once a process
    static void OnSave();

    // Nothing before OnInit. The other two slots of the key stay as they are.
    static void SetInt(const std::string& key, int value);
    static void SetFloat(const std::string& key, float value);
    static void SetString(const std::string& key, const std::string& value);
    // The default is for a key that is not there; one that is gives its slot, whatever was ever set.
    static int GetInt(const std::string& key, int otherwise = 0);
    static float GetFloat(const std::string& key, float otherwise = 0);
    static std::string GetString(const std::string& key, const std::string& otherwise = "");
    static bool HasKey(const std::string& key);
    static void DeleteKey(const std::string& key);
    static void DeleteAll();

    static void Reset(); // as before OnInit, for tests
};

} // namespace GameFrame
