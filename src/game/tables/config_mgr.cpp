#include "game/tables/config_mgr.h"

#include "engine/base/asset.h"
#include "game/base/n_logger.h"
#include "game/tables/channel_model.h"
#include "game/tables/table_sources.h"
#include "kernel/saving/app_setting.h"
#include "sdk/appinfo/app_info_manager.h"

namespace Velmira2 {

using namespace GameFrame;
using VexSDK::AppInfoManager;

namespace {

// The rows of a channel's variant, which has the same fields.
template <class Row, class Variant>
void CopyVariantTable(ConfigTable<Row>& target, const ConfigTable<Variant>& source) {
    OrderedMap<int, Row> rows;
    for (auto& [id, row] : source) rows.emplace(id, row);
    target.Replace(std::move(rows));
}

std::string OnlineText(const std::string& key, const std::string& note) {
    const std::string text = AppInfoManager::GetOnlineConfigParams(AppSetting::MineGameName() + key);
    NLogger::Log(note + text);
    return text;
}

// True when the parameter held a table, which then is in force.
template <class Row>
bool ApplyOnlineParameter(ConfigTable<Row>& table, const std::string& key, const std::string& title) {
    const std::string text = OnlineText(key, AppSetting::MineGameName() + key + " 获取配置数据:");
    if (text.empty()) {
        CLog::Log(title + "在线参数为空");
        return false;
    }
    try {
        table.Replace(CustomConfigRead::ReadConfig<Row>(text));
        return true;
    } catch (const std::exception& error) {
        CLog::Log(title + "在线参数不对", error.what());
        return false;
    }
}

// Whether this device stands in the first row of the list.
template <class Row>
bool IsDeviceListed(const std::string& key, const std::string& title, std::vector<std::string> Row::*devices) {
    const std::string text = OnlineText(key, " 获取" + title + "数据:");
    if (text.empty()) {
        CLog::Log(title + "在线参数为空");
        return false;
    }
    try {
        const auto rows = ConfigRead::ParseArray<Row>(text);
        if (rows.empty()) return false;
        const auto& listed = rows.front().*devices;
        if (std::find(listed.begin(), listed.end(), AppInfoManager::GetDeviceId()) == listed.end()) return false;
        NLogger::Log(" hello，" + title + "用户");
        return true;
    } catch (const std::exception& error) {
        CLog::Log(title + "在线参数不对", error.what());
        return false;
    }
}

template <class Row> bool IsPlayable(const ConfigTable<Row>&, const Row&) { return true; }
// Her figure comes with the game.
bool IsPlayable(const ConfigTable<CharacterModelConfig>& table, const CharacterModelConfig& row) {
    return std::any_of(table.Own().begin(), table.Own().end(), [&](auto& own) {
        return own.second.ModelIndex == row.ModelIndex && own.second.ModelName == row.ModelName;
    });
}

template <class Row> void ReplaceWhole(ConfigTable<Row>& table, const std::string& text) {
    auto rows = CustomConfigRead::ReadConfig<Row>(text);
    if (rows.empty()) throw std::runtime_error("no rows"); // nothing could be played
    for (auto& [id, row] : rows) {
        if (!IsPlayable(table, row)) throw std::runtime_error(Format("row {0} can't be played", id));
    }
    table.Replace(std::move(rows));
}

template <class Row> void RequestNewerTable(ConfigTable<Row>& table, const std::string& key) {
    RequestOnlineTable(
        {AppSetting::MineGameName() + key, [&table](const std::string& text) { ReplaceWhole(table, text); }});
}

} // namespace

void ConfigMgr::SetConfigABRes(Ptr<ResourcesInfo> bundle) {
    ConfigRead::Source = [bundle](const std::string& table) -> ConfigRead::Text {
        const auto asset = bundle->LoadAsset<TextAsset>(table);
        return asset ? ConfigRead::Text(asset->text) : std::nullopt;
    };
}

void ConfigMgr::Initialize() {
    ConfigRead::IsUserJsonUtility = true;
    if (IsInitialize) return;
    const auto read = [](auto&... tables) { (ConfigRead::readConfigByEngineJson(tables), ...); };
    read(dicABTest, dicMaterialScore, dicScoreStandard, dicScoreStar, dicCharacterModel, dicMakeupItem, dicMakeupItemB,
         dicMakeupItemC, dicMakeupStepParam, dicShop, dicChristmasSystem, dicPhotoBg, dicBannerMoudleA,
         dicBannerMoudleB, dicBannerMoudleC, dicBodyPartMixSystem, dicWhiteList, dicBlackList, dicManicureItem,
         dicDiyColor, dicManicureStep, dicProp, dicParentRandomSystem, dicAudioAttribute);
    IsInitialize = true;
}

void ConfigMgr::InitChanelData() {
    ApplyChannelVariants();
    ApplyOnlineParameter(dicBannerMoudleA, "_InsertAD", "插屏");
    isInWhiteList |= IsDeviceListed("_ADWhiteList", "白名单", &WhiteListConfig::UserName);
    isInBlackList |= IsDeviceListed("_BlackList", "黑名单", &BlackListConfig::BlackUserNameList);
    ApplyOnlineParameter(dicABTest, "_ABTest", "AB功能开放");
    RequestNewerTable(dicCharacterModel, "_CharacterModel");
    RequestNewerTable(dicMakeupItem, "_MakeupItem");
    RequestNewerTable(dicManicureItem, "_ManicureItem");
}

void ConfigMgr::ApplyChannelVariants() {
    switch (ABChannelType(DataManagerPool::Instance().GetModel<AB_Model>()->ChannelType())) {
    case ABChannelType::ChannelA:
        CLog::Log("AAAAA");
        break;
    case ABChannelType::ChannelB:
        CopyVariantTable(dicBannerMoudleA, dicBannerMoudleB);
        CopyVariantTable(dicMakeupItem, dicMakeupItemB);
        CLog::Log("BBBBB");
        break;
    case ABChannelType::ChannelC:
        CopyVariantTable(dicBannerMoudleA, dicBannerMoudleC);
        CopyVariantTable(dicMakeupItem, dicMakeupItemC);
        CLog::Log("CCCCC");
        break;
    }
}

} // namespace Velmira2
