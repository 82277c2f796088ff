#include "sdk/core/domain_isolation.h"

#include "engine/content/bundle.h"
#include "engine/system/log.h"
#include "kernel/saving/app_setting.h"
#include "kernel/text/platform_json.h"
#include "kernel/tools/clog.h"

namespace VexSDK {

using namespace GameFrame;

namespace {

std::optional<GameDonmainInfo> m_DonmainInfo;
bool IsUse = false;

bool IsSupported() {
    if (!IsUse) Log::Info("当前渠道不支持框架控制域名隔离");
    return IsUse;
}

bool IsLoaded(const char* error) {
    if (!m_DonmainInfo) CLog::Error(error);
    return m_DonmainInfo.has_value();
}

} // namespace

void GameDonmainInfo::Log(int logLv) const {
    auto line = [](std::string_view form, const auto&... values) { Engine::Log::Info(Format(form, values...)); };
    line("==========================当前游戏的域名信息=================================");
    line("当前域名组：{0}", group);
    line("隐私协议信息: 主体key[{0}] 主体名称[{1}] 域名[{2}]", publish.keyword, publish.name, publish.domain);
    for (auto& one : game) {
        line("游戏[{0}]使用到如下[{1}]个域名:", one.game_key, one.domains.size());
        for (auto& domain : one.domains) {
            line("游戏名称[{0}] 业务名称[{1}] 域名[{2}] 端口[{3}] 协议类型[{4}]", one.game_key, domain.biz,
                 domain.domain, domain.port, domain.protocol);
        }
    }
    if (logLv <= 0) {
        line("游戏使用到如下[{0}]个公共SDK域名:", sdk.size());
        for (auto& [key, domain] : sdk) {
            line("SDK业务名[{0}] 域名[{1}] 加速[{2}] Ip[{3}]", domain.biz, domain.domain, domain.accelerate, domain.ip);
        }
        line("游戏使用到如下[{0}]个云存储CDN:", cdn.size());
        for (auto& [key, domain] : cdn) line("CDNKey[{0}] 域名[{1}]", domain.cdn_key, domain.domain);
    }
    line("=============================================================================");
}

void DomainIsolationMgr::LoadDomainCongfig() {
    IsUse = AppSetting::IsXYXNativeMode();
    if (!IsUse) return;
    CLog::Log("加载域名隔离文件");
    try {
        const std::string text = Assets::BuiltIn<TextAsset>(DomainDefine::DomainFileName)->text;
        CLog::Log("完成加载域名隔离文件：" + text);
        m_DonmainInfo = PlatformJson::Read<GameDonmainInfo>(text);
        m_DonmainInfo->Log(1);
    } catch (const std::exception& error) { Log::Error(std::string("域名文件加载异常:") + error.what()); }
}

std::string DomainIsolationMgr::GetGameDonmain(const std::string& gameKey, const std::string& bizKey) {
    const std::string biz = bizKey.empty() ? DomainDefine::DefaultBiz : bizKey;
    if (!IsLoaded("获取域名失败：域名信为空")) return "";
    for (auto& game : m_DonmainInfo->game) {
        if (game.game_key != gameKey) continue;
        for (auto& domain : game.domains) {
            if (domain.biz == biz) return domain.domain;
        }
    }
    CLog::Error("未找到[" + gameKey + "]游戏对应[" + biz + "]业务的游戏域名");
    return "";
}

std::optional<std::vector<std::string>> DomainIsolationMgr::GetSDKDomain(const std::vector<std::string>& keys) {
    if (!IsSupported() || !IsLoaded("获取SDK公共域名失败：域名信为空")) return std::nullopt;
    std::vector<std::string> domains;
    for (auto& key : keys) {
        const auto found = m_DonmainInfo->sdk.find(key);
        if (found == m_DonmainInfo->sdk.end()) CLog::Error("未找到[" + key + "]公共SDK对应域名");
        domains.push_back(found == m_DonmainInfo->sdk.end() ? "" : found->second.domain);
    }
    return domains;
}

std::optional<std::vector<std::string>> DomainIsolationMgr::GetSDKDomain(const std::vector<XYXSDKBiz>& keys) {
    std::vector<std::string> names;
    for (auto key : keys) names.push_back(EnumText(key));
    return GetSDKDomain(names);
}

std::optional<std::string> DomainIsolationMgr::GetPubliish() {
    if (!IsSupported() || !IsLoaded("获取主体隐私域名失败：域名信为空")) return std::nullopt;
    const auto& publish = m_DonmainInfo->publish;
    CLog::Log("获取[" + publish.keyword + "]主体隐私域名[" + publish.domain + "]");
    return publish.domain;
}

} // namespace VexSDK
