#include "sdk/core/cash_data.h"

#include "engine/system/files.h"
#include "engine/system/random.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/data_manager.h"
#include "kernel/saving/file_manager.h"
#include "kernel/saving/game_path.h"
#include "kernel/text/platform_json.h"
#include "kernel/time/time_helper.h"
#include "kernel/tools/clog.h"

#include <algorithm>

namespace VexSDK {

using GameFrame::CLog;
using GameFrame::FileManager;

namespace {

std::string GameFile() {
    return GameFrame::GamePath::Instance().UserDataPath + GameFrame::AppSetting::MineGameName() + "CashData.txt";
}
std::string GlobalFile() { return GameFrame::GamePath::Instance().UserDataPath + "GlobalCashData.txt"; }

template <class T> void Load(const std::string& path, T& record, const std::string& kind, const std::string& title) {
    if (!FileManager::Instance().IsFileExists(path)) return;
    const std::string text = FileManager::Instance().ReadFileText(path);
    try {
        record = GameFrame::PlatformJson::Read<T>(text);
    } catch (const std::exception& error) {
        CLog::SDKLog(kind + "数据异常：" + text);
        Files::SetAside(path, error); // the next save would end it
    }
    CLog::SDKLog(title + text);
}

template <class T> bool Save(const std::string& path, const T& record, const std::string& title) {
    if (GameFrame::DataManagerPool::storageDisabled) {
        CLog::Warning("CashData: 数据存储功能被禁用了");
        return false;
    }
    const std::string json = GameFrame::PlatformJson::Write(record);
    CLog::SDKLog(title + json);
    return FileManager::Instance().SaveFile(path, json);
}

} // namespace

GuideCashData& CashData::GetGuideCashData(int id, std::vector<GuideCashData>& list) {
    for (auto& entry : list) {
        if (entry.guideId == id) return entry;
    }
    return list.emplace_back(GuideCashData{id});
}

void CashDataUtility::LoadCashData() {
    Load(GameFile(), SDKCashData, "CashData", "读取SDK数据:");
    Load(GlobalFile(), SDKGlobalCashData, "GlobalCashData", "读取SDK全局数据:");
    auto& id = SDKGlobalCashData.dev_id;
    if (!id || id->empty())
        id = Random::UniqueId() + std::to_string(GameFrame::TimeHelper::ToTimestampLong(Time::Local()));
}

bool CashDataUtility::SaveCashData() { return Save(GameFile(), SDKCashData, "缓存SDK数据:"); }
void CashDataUtility::SaveGlobalCashData() { Save(GlobalFile(), SDKGlobalCashData, "缓存SDK全局数据:"); }

void CashDataUtility::ReportOnce(const std::string& eventId, const std::function<void()>& send) {
    auto& sent = SDKCashData.OnceReportKeys;
    if (std::ranges::find(sent, eventId) != sent.end())
        return CLog::SDKLog("WX：单次上报事件[" + eventId + "]已经上报过");
    send();
    sent.push_back(eventId);
    SaveCashData();
}

} // namespace VexSDK
