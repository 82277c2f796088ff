#pragma once
// The framework's own texts, for dialogs, toasts and buttons: a few in the program, by number, and a built-in table, by
// key. They are there before any bundle is.

#include "engine/content/bundle.h"
#include "presentation/lang/lang_type.h"

namespace GameFrame {

struct GFLanguageConfig : BaseConfig {
    std::string id, ZH_CN, ZH_TW, EN, JA, KO, RU, SP, Fr, Po, Ge, It, Ma, In, Th, Vi, PL, Tr, Sv, Ro, Ni;
    RECORD(GFLanguageConfig, id, ZH_CN, ZH_TW, EN, JA, KO, RU, SP, Fr, Po, Ge, It, Ma, In, Th, Vi, PL, Tr, Sv, Ro, Ni)
    const std::string& UniqueID() const { return id; }
};

// A table among the built-in resources; without a row when it isn't there.
template <class Row> OrderedMap<std::string, Row> ReadBuiltInTable(const std::string& table) {
    OrderedMap<std::string, Row> rows;
    if (const auto file = Assets::BuiltIn<TextAsset>("Config/" + table))
        ConfigRead::AddRows(rows, PlatformJson::Read<std::vector<Row>>(file->text), table);
    else
        CLog::Error(table + "配置文件不存在");
    return rows;
}

class GameFrameLang {
public:
    enum class GameFrameLangKey {
        VideoNoReady,
        AntiAddictionTips,
        BuyFailed,
        UnFinishOrderTips,
        True,
        Fasle,
        IapRestoreSuc,
        IapBuySuc,
        TimeOutTipes,
        Evaluate_Title,
        Evaluate_unLike,
        Evaluate_wait,
        Evaluate_GoEvaluate,
        Login_Reconnect,
        Iap_ContinueBuy,
        Login_GoLogin,
        Login_LoginTimeOut,
        Iap_UserTourist,
    };

    static std::string Get(GameFrameLangKey key);
    // The key itself when there is no such text; the first form turns "\n" into a line's end.
    static std::string Get(const std::string& key);
    static std::string Get(const std::string& key, ELangType language);
};
using GameFrameLangKey = GameFrameLang::GameFrameLangKey;

namespace GFLangKey {
inline constexpr const char* Iap_AlreadyBuy = "Iap.AlreadyBuy";
inline constexpr const char* Sdk_UserProtocol = "Sdk_UserProtocol";
inline constexpr const char* Sdk_Policy = "Sdk_Policy";
inline constexpr const char* Sdk_And = "Sdk_And";
} // namespace GFLangKey

// Rows of language tables that a server delivers.
template <class Cell> struct LangServerRow {
    std::string id;
    Cell zh_cn, zh_tw, en, ja, ko, ru, sp, fr, po, ge, ar, It, Ma, Vi;
    RECORD(LangServerRow, id, zh_cn, zh_tw, en, ja, ko, ru, sp, fr, po, ge, ar, It, Ma, Vi)
};
using LangServerConfig = LangServerRow<std::string>;
using LangImageServerConfig = LangServerRow<std::vector<std::string>>;

} // namespace GameFrame
