#include "game/tables/table_sources.h"

#include "engine/content/web_request.h"
#include "engine/system/files.h"
#include "game/base/n_logger.h"
#include "kernel/events/update_manager.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "sdk/appinfo/app_info_manager.h"
#include "sdk/tools/sdk_tool_manager.h"

namespace Velmira2 {

using namespace GameFrame;
using namespace VexSDK;

namespace {

constexpr uint64_t LargestTable = 4 << 20; // bytes

// Versions come from outside and become part of paths and addresses.
std::string CheckedVersion(const std::string& version) {
    const bool isSafe = !version.starts_with('.') && std::all_of(version.begin(), version.end(), [](unsigned char c) {
        return std::isalnum(c) || c == '.' || c == '_' || c == '-';
    });
    if (isSafe) return version;
    CLog::Error("not a table version: " + version);
    return "";
}

// The copy of a table that is kept on the device: a file named by its version, and one that names the version.
class TableCache {
public:
    explicit TableCache(const std::string& key)
        : folder(AppSetting::PersistentDataPath() + AppSetting::MineGameName() + "/Config/"),
          versionFile(folder + key + "_Version.txt") {}
    std::string Version() const { return CheckedVersion(Files::Read(versionFile).value_or("")); }
    std::optional<std::string> Text(const std::string& version) const {
        return version.empty() ? std::nullopt : Files::Read(DataFile(version));
    }
    void Keep(const std::string& version, const std::string& text) const {
        const std::string old = Version();
        if (!Files::Write(DataFile(version), text) || !Files::Write(versionFile, version)) return;
        std::error_code error;
        if (!old.empty() && old != version) std::filesystem::remove(DataFile(old), error);
    }
    void Drop() const {
        std::error_code error;
        std::filesystem::remove(DataFile(Version()), error);
        std::filesystem::remove(versionFile, error);
    }

private:
    std::string DataFile(const std::string& version) const { return folder + version + ".bytes"; }
    std::string folder, versionFile;
};

bool Apply(const OnlineTable& table, const std::string& text) {
    CLog::Log("更新配置");
    try {
        table.apply(text);
        return true;
    } catch (const std::exception& error) {
        CLog::Error(table.key + "配置cdn缓存读取错误", error.what());
        return false;
    }
}

// False when there is none. One that can't be used would be in the way for good.
bool LoadCachedTable(const OnlineTable& table) {
    const TableCache cache(table.key);
    const std::string version = cache.Version();
    CLog::Log("查询本地缓存" + version);
    const auto text = cache.Text(version);
    if (!text) return false;
    CLog::Log("无需下载配置文件（之前已经获取过)，直接获取:" + version);
    if (Apply(table, *text)) return true;
    cache.Drop();
    return false;
}

// What is on the device stays there until the new text has proved to be a table.
Routine TableDownloadTask(OnlineTable table, std::string version, std::string baseUrl) {
    const TableCache cache(table.key);
    if (version == cache.Version() && LoadCachedTable(table)) co_return;
    const std::string url = baseUrl + version + ".bytes";
    CLog::Log("下载:  " + url);
    const auto request = WebRequest::Get(url);
    request->largest = LargestTable;
    request->Send();
    co_await request;
    if (request->hasHttpError) {
        CLog::Log("下载失败,错误的HTTP响应," + version);
    } else if (request->hasNetworkError) {
        CLog::Log("下载失败,系统错误," + version);
    } else if (Apply(table, request->bytes)) {
        cache.Keep(version, request->bytes);
        CLog::Log("下载成功，已更换配置:" + version);
        co_return;
    }
    LoadCachedTable(table);
}

} // namespace

void RequestOnlineTable(const OnlineTable& table) {
    const std::string parameter = AppInfoManager::GetOnlineConfigParams(table.key);
    NLogger::Log(" 获取在线" + table.key + "配置数据:" + parameter);
    const std::string version = CheckedVersion(parameter);
    if (version.empty()) {
        CLog::Log(table.key + "在线参数为空");
        CLog::Log("查询本地是否有cdn缓存");
        LoadCachedTable(table);
    } else if (GlobalData::IsReleaseVersion()) {
        CLog::Log("有在线参数，对比是否更新");
        const std::string url = SDKToolManager::Instance->GetGameCDNDomainStatic_Override(CdnType::New) +
                                "/app-vy/Release/" + AppSetting::MineGameName() + "/Android/Config/";
        UpdateManager::Instance()->StartRoutine(TableDownloadTask(table, version, url));
    }
}

} // namespace Velmira2
