#include "services/server/http_net_action.h"

#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/data_manager.h"
#include "kernel/saving/game_data_version_mgr.h"
#include "kernel/tools/clog.h"
#include "services/server/http_exchange.h"
#include "services/server/http_protocols.h"

#include <map>

namespace VexSDK {

using namespace GameFrame;

namespace {

std::map<HttpProtocolType, std::vector<HttpNetAcion::Handler>>& Handlers() {
    static auto& handlers = *new std::map<HttpProtocolType, std::vector<HttpNetAcion::Handler>>;
    return handlers;
}

// The data of an answer that says that it was done.
template <class Response>
auto ReadData(const std::string& answer, const std::string& failure, void (*tell)(const std::string&) = CLog::Error) {
    auto response = PlatformJson::Read<Response>(answer);
    if (response.code == 0) return std::optional(std::move(response.data));
    tell(failure + std::to_string(response.code));
    return std::optional<decltype(response.data)>();
}

} // namespace

void HttpNetAcion::SetResponseActcion(HttpProtocolType id, Handler handler) {
    Handlers()[id].push_back(std::move(handler));
}

void HttpNetAcion::RemoveResponseActcion(HttpProtocolType id, const Handler& handler) {
    if (!std::erase(Handlers()[id], handler)) CLog::NetLog("NetHtpp:移除失败，集合为空");
}

std::vector<HttpNetAcion::Handler> HttpNetAcion::GetHandlers(HttpProtocolType id) { return Handlers()[id]; }

void HttpNetAcion::RegisterDefaultHandlers() {
    for (auto& protocol : HttpProtocols()) {
        if (protocol.id <= LastCommonProtocol) SetResponseActcion(protocol.id, protocol.handler);
    }
}

void HttpNetAcion::ClearHandlers() { Handlers().clear(); }

void HttpNetAcion::ServerTimeNetAction(const std::string& answer) {
    const auto data = ReadData<ServerTimeResponse>(answer, "ServerTimeNetAction错误");
    if (!data) return;
    MsgDispatcher::SendMessage(GlobalEventType::ReceiveServerTime, {data->nowTime});
    DataManagerPool::Instance().ApplyServerTime(data->nowTime);
}

void HttpNetAcion::LoginNetAction(const std::string& answer) {
    const auto data = ReadData<ResponseLoginInfo>(answer, "LoginNetAction错误");
    if (!data) return;
    SetToken(data->token);
    MsgDispatcher::SendMessage(GlobalEventType::ReceiveLogin, {*data});
}

void HttpNetAcion::UpLoadPlayerDataNetAction(const std::string& answer) {
    if (const auto data = ReadData<DataUpdateResponse>(answer, "UpLoadPlayerDataNetAction错误", CLog::Warning))
        GameDataVersionMgr::Instance().OnPlayerDataUploaded(data->version);
}

void HttpNetAcion::GetPlayerDataNetAction(const std::string& answer) {
    const auto data = ReadData<AllDataResponse>(answer, "GetPlayerDataNetAction错误");
    if (!data) return;
    std::vector<DataUploadEntry> entries;
    for (auto& [key, json] : data->data) {
        const auto version = data->version.find(key);
        const bool isKnown = version != data->version.end();
        if (!isKnown) CLog::Log("GameData:[" + key + "]数据的服务器版本未找到");
        entries.push_back({key, json, isKnown ? version->second : 0});
    }
    GameDataVersionMgr::Instance().ReceivePlayerData(entries);
}

void HttpNetAcion::GetOtherPlayerDataNetAction(const std::string& answer) {
    if (const auto data = ReadData<UserDataResponse>(answer, "GetOtherPlayerDataNetAction错误"))
        MsgDispatcher::SendMessage(GlobalEventType::ReceiveGetOtherGameData, {data->uid, data->data});
}

void HttpNetAcion::ReceiveGameDataVersion(const std::string& answer) {
    if (const auto data = ReadData<DataUpdateResponse>(answer, "ReceiveGameDataVersion错误"))
        GameDataVersionMgr::Instance().ReceiveServerVersions(data->version);
}

void HttpNetAcion::ReceiveCutoverLoginData(const std::string& answer) {
    const auto data = ReadData<LoginResponse>(answer, "ReceiveCutoverLoginData错误", CLog::Warning);
    if (!data) return;
    SetToken(data->token);
    MsgDispatcher::SendMessage(GlobalEventType::ServerBindOver, {answer});
}

void HttpNetAcion::LoginOutNetAction(const std::string& answer) {
    const auto data = ReadData<AccountStateResponse>(answer, "LoginOutNetActionc错误");
    MsgDispatcher::SendMessage(GlobalEventType::ReceiveLoginOut, {data ? data->state : -1});
}

// Whoever asked for it reads the code himself.
void HttpNetAcion::ReceiveForcedBind(const std::string& answer) {
    MsgDispatcher::SendMessage(GlobalEventType::ServerBindOver, {answer});
}

void HttpNetAcion::DataUploadedNetAction(const std::string& answer) {
    const int code = PlatformJson::Read<IResponseData>(answer).code;
    if (code != 0) return CLog::Error("DataUploadedNetAction错误" + std::to_string(code));
    MsgDispatcher::SendMessage(GlobalEventType::ReceiveDataUploaded);
}

void HttpNetAcion::ReceiveUserAttachment(const std::string& answer) {
    if (const auto data = ReadData<ResponseGetAttachement>(answer, "ReceiveUserAttachment错误"))
        MsgDispatcher::SendMessage(GlobalEventType::ReceiveUserAttachment, {data->list});
}

} // namespace VexSDK
