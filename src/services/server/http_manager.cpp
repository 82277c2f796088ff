#include "services/server/http_manager.h"

#include "kernel/tools/clog.h"
#include "kernel/tools/persistent.h"
#include "services/server/http_url.h"

namespace VexSDK {

using namespace GameFrame;

DEFINE_TYPE(HttpManager)

Ref<HttpManager> HttpManager::Instance() {
    static auto& instance = *new Ref<HttpManager>;
    return PersistentInstance(instance);
}

void HttpManager::Init(const std::string& baseUrl, std::shared_ptr<IProtocolVerify> verifier) {
    if (std::exchange(isInitialised, true)) return;
    HttpUrl::BaseUrl = baseUrl;
    HttpUrl::BuildUrls();
    this->verifier = std::move(verifier);
    HttpNetAcion::RegisterDefaultHandlers();
    login = CreateTransmotter<LoginTransmitter>(baseUrl);
    login->InitProtocol();
}

void HttpManager::Dispose() {
    HttpUrl::ClearUrls();
    HttpNetAcion::ClearHandlers();
    transmitters.clear();
    isInitialised = false;
}

void HttpManager::OnUpdate() {
    const auto now = transmitters; // they may make others
    for (auto& [id, transmitter] : now) transmitter->Update();
}

Ptr<BaseHttpNetTransmitter> HttpManager::GetTransmotter(int id) const {
    const auto found = transmitters.find(id);
    return found == transmitters.end() ? nullptr : found->second;
}

bool HttpManager::ValidateRequest(HttpProtocolType id, const RequestBody& request) const {
    if (verifier && verifier->VerifyProtocolByRequestData(id, request)) return true;
    const auto* protocol = FindHttpProtocol(id);
    return !protocol || !protocol->request || request.type == &protocol->request();
}

void HttpManager::Send(HttpProtocolType id, const RequestBody& request) {
    const std::string url = HttpUrl::GetUrl(id);
    if (url.empty()) return CLog::Warning(Format("NetHtpp:协议号[{0}]对应的URL为空", int(id)));
    if (!ValidateRequest(id, request)) {
        const std::string type = request.type ? request.type->fullName : "null";
        return CLog::Warning(Format("NetHtpp:[{0}]请求数据不合法协议号[{1}]的规则", type, int(id)));
    }
    CLog::NetLog(Format("Send:[{0}] URL[{1}]", int(id), url));
    SendToServer(url, request, [id](WebRequestPhase phase, const WebRequestEventArgs& answer) {
        if (phase == WebRequestPhase::Start || !CheckAnswer(id, phase, answer)) return;
        const auto handlers = HttpNetAcion::GetHandlers(id);
        if (handlers.empty()) CLog::Warning(Format("NetHtpp:协议号{0} 没有找到相应的处理函数了", id));
        for (auto& handler : handlers) handler(answer.WebResponseBytes);
    });
}

LoginTransmitter* HttpManager::Login() const {
    if (!isInitialised) CLog::NetLog("请先初始化HttpManager");
    return isInitialised ? login.Get() : nullptr;
}

void HttpManager::RequestServerTime() {
    if (auto* to = Login()) to->RequestServerTime();
}

void HttpManager::UploadUserExtNet(const std::string& userExt) {
    auto* const to = Login();
    if (!to) return;
    if (userExt.empty()) return CLog::NetLog("字段不能为空");
    to->UploadUserExtNet(userExt);
}

void HttpManager::RequestCutoverLoginData(const std::string& userId, const std::string& guestUserId, int64_t guestUid) {
    if (auto* to = Login()) to->RequestCutoverLoginData(userId, guestUserId, guestUid);
}

void HttpManager::QueueUploadData(const std::string& key, const std::string& json) {
    if (auto* to = Login()) to->QueueUploadData(key, json);
}

void HttpManager::RequestPlayerData(const std::vector<std::string>& keys) {
    if (auto* to = Login()) to->RequestPlayerData(keys);
}

void HttpManager::RequestDataVersions() {
    if (auto* to = Login()) to->RequestDataVersions();
}

} // namespace VexSDK
