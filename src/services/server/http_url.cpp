#include "services/server/http_url.h"

#include "kernel/tools/clog.h"

namespace VexSDK {

namespace {
bool IsBuiltIn(HttpProtocolType id) { return id > HttpProtocolType::Heart && id <= LastCommonProtocol; }
} // namespace

std::map<HttpProtocolType, std::string>& HttpUrl::Urls() {
    static auto& urls = *new std::map<HttpProtocolType, std::string>;
    return urls;
}

void HttpUrl::BuildUrls() {
    for (auto& protocol : HttpProtocols()) {
        if (IsBuiltIn(protocol.id)) Urls()[protocol.id] = BaseUrl + protocol.path;
    }
}

void HttpUrl::AddUrl(HttpProtocolType id, const std::string& url, bool isBelowBase) {
    if (IsBuiltIn(id)) return; // it has its own
    if (!Urls().emplace(id, isBelowBase ? BaseUrl + url : url).second)
        GameFrame::CLog::Error("重复定义的协议Url" + std::to_string(int(id)));
}

std::string HttpUrl::GetUrl(HttpProtocolType id) {
    const auto found = Urls().find(id);
    return found == Urls().end() ? "" : found->second;
}

void HttpUrl::ClearUrls() {
    std::erase_if(Urls(), [](auto& url) { return !IsBuiltIn(url.first); });
}

} // namespace VexSDK
