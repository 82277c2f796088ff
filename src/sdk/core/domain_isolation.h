#pragma once
// Where the game runs inside another application, its servers' domains come from a built-in text.

#include "engine/base/ordered_map.h"
#include "engine/base/type.h"

namespace VexSDK {

namespace DomainDefine {
inline constexpr const char *DomainFileName = "Domain", *DefaultBiz = "default";
}

struct Publish {
    std::string keyword, name, domain;
    RECORD(Publish, keyword, name, domain)
};
struct Domains {
    std::string biz, domain;
    int port = 0;
    std::string protocol;
    RECORD(Domains, biz, domain, port, protocol)
};
struct Game {
    std::string game_key;
    std::vector<Domains> domains;
    RECORD(Game, game_key, domains)
};
struct SdkDomain {
    std::string biz, domain, accelerate, ip;
    RECORD(SdkDomain, biz, domain, accelerate, ip)
};
struct CDNDomain {
    std::string cdn_key, domain;
    RECORD(CDNDomain, cdn_key, domain)
};

struct GameDonmainInfo {
    std::string group;
    Publish publish;
    std::vector<Game> game;
    OrderedMap<std::string, SdkDomain> sdk;
    OrderedMap<std::string, CDNDomain> cdn;
    RECORD(GameDonmainInfo, group, publish, game, sdk, cdn)
    void Log(int logLv) const; // 0 and below: with the domains of the SDKs and the content networks
};

enum class XYXSDKBiz {
    adscfg,
    Event,
    remotecfg,
    pay,
    rn,
    feedback,
    codeman,
    lexvane,
    bvcfg,
    datatrack,
    announcement,
    utils,
    utils4,
    adsreport,
};

// A domain that isn't listed is empty, with an error in the log. Nothing: there is no list.
namespace DomainIsolationMgr {
void LoadDomainCongfig();
std::string GetGameDonmain(const std::string& gameKey, const std::string& bizKey);
std::optional<std::vector<std::string>> GetSDKDomain(const std::vector<std::string>& keys);
std::optional<std::vector<std::string>> GetSDKDomain(const std::vector<XYXSDKBiz>& keys);
std::optional<std::string> GetPubliish(); // the publisher's, for the privacy policy
} // namespace DomainIsolationMgr

} // namespace VexSDK
