#include "services/server/http_exchange.h"

#include "kernel/events/msg_dispatcher.h"
#include "kernel/tools/clog.h"
#include "sdk/analytics/report_manager.h"
#include "services/server/http_protocols.h"

#include <nlohmann/json.hpp>

namespace VexSDK {

using namespace GameFrame;
using Tree = nlohmann::ordered_json;

namespace {

constexpr size_t LargeBody = 10240;
constexpr int TransportError = -9999;

// A number that isn't one would read as 0, and a code of 0 as success. Null stands for what isn't there.
bool Fits(const Shape& shape, const Tree& tree) {
    if (tree.is_null()) return shape.kind != Kind::Int32 && shape.kind != Kind::Int64;
    const auto itemFits = [&](const Tree& item) { return Fits(*shape.item, item); };
    switch (shape.kind) {
    case Kind::Record:
        return tree.is_object() && std::ranges::all_of(shape.record()->AllFields(), [&](const Field* field) {
                   const auto found = tree.find(std::string(field->name));
                   return found == tree.end() || Fits(*field->shape, *found);
               });
    case Kind::Map:
        return tree.is_object() && std::all_of(tree.begin(), tree.end(), itemFits);
    case Kind::List:
        return tree.is_array() && std::all_of(tree.begin(), tree.end(), itemFits);
    case Kind::Int32:
    case Kind::Int64:
        return tree.is_number_integer();
    default:
        return !tree.is_structured();
    }
}

std::optional<IResponseData> ReadEnvelope(HttpProtocolType id, const Tree& tree) {
    const auto& envelope = Types::ShapeOf<IResponseData>();
    if (!tree.is_object() || !Fits(envelope, tree)) return std::nullopt;
    IResponseData response;
    PlatformJson::FromTree(envelope, &response, tree);
    // What comes with an error may be anything.
    const auto* protocol = FindHttpProtocol(id);
    if (response.code == 0 && protocol && !Fits(protocol->answer(), tree)) return std::nullopt;
    return response;
}

std::string KeysOf(const Tree& tree) {
    std::string keys;
    if (const auto data = tree.find("data"); data != tree.end() && data->is_object()) {
        for (auto& [key, value] : data->items()) keys += (keys.empty() ? "" : ", ") + key;
    }
    return keys;
}

void Report(int code, const std::string& what) {
    if (!ReportManager::Instance) return;
    auto record = ReportManager::Instance->GetNewReportJsonData<JsonProperties::login_nethttperror>(true, false);
    record->login_errorcode = code;
    record->login_uid = what;
    ReportManager::Instance->NewReport_(record);
}

} // namespace

void SetToken(const std::string& token) { WebRequestManager::Instance()->SetRequestHeader("token", token); }

void SendToServer(const std::string& url, const RequestBody& body, WebRequestCallBack callback) {
    if (CLog::IsShowLog && body.json.size() > LargeBody) CLog::Error(url + "传输的数据大于10KB，请优化数据存储");
    WebRequestManager::Instance()->AddWebRequest(url, body.json, std::move(callback));
}

bool CheckAnswer(HttpProtocolType id, WebRequestPhase phase, const WebRequestEventArgs& answer,
                 const std::string& route) {
    const std::string name = EnumText(id), &url = answer.WebRequestUri;
    const Tree tree = Tree::parse(answer.WebResponseBytes, nullptr, false);
    const auto response = phase == WebRequestPhase::Success ? ReadEnvelope(id, tree) : std::nullopt;
    if (!response) {
        const std::string error = phase == WebRequestPhase::Success ? "no answer to " + name : answer.ErrorMessage;
        CLog::Warning(Format("NetHtpp:{0}协议号{1} 请求错误:{2} Url={3}", route, name, error, url));
        Report(TransportError, error);
        MsgDispatcher::SendMessage(GlobalEventType::HttpWebRequestError, {error, url});
        return false;
    }
    const auto& [msg, code] = *response;
    CLog::NetLog(Format("{0}[{1}]收到服务器响应:{2} [{3}]", route, name, code, KeysOf(tree)));
    if (code != 0) {
        CLog::Warning(Format("NetHtpp:{0}错误的响应：协议ID[{1}]Code:{2} Msg:{3}", route, name, code, msg));
        Report(code, name);
        MsgDispatcher::SendMessage(GlobalEventType::HttpServerErrorCode, {code, msg});
    }
    return true;
}

} // namespace VexSDK
