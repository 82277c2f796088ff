#include "services/server/login_transmitter.h"

#include "kernel/saving/data_manager.h"
#include "services/server/http_protocols.h"

namespace VexSDK {

DEFINE_TYPE(LoginTransmitter)

void LoginTransmitter::InitProtocol() {
    for (auto& protocol : HttpProtocols()) {
        if (protocol.id != HttpProtocolType::Heart)
            AddHttpProtocol(protocol.id, m_baseUrl + protocol.path, protocol.handler);
    }
}

void LoginTransmitter::RequestCutoverLoginData(const std::string& userId, const std::string& guestUserId,
                                               int64_t guestUid) {
    Send(HttpProtocolType::CutoverLogin, CutoverLoginData{userId, guestUserId, guestUid});
}

void LoginTransmitter::RequestCutoverLoginData(const std::string& userId, const std::string& guestUserId,
                                               int64_t guestUid, bool keepGuestUserId, const OptionalText& attachment) {
    Send(HttpProtocolType::LoginForcedBind,
         CutoverLoginData{userId, guestUserId, guestUid, keepGuestUserId, attachment});
}

void LoginTransmitter::RequestLoginOut(int mode, const std::string& userId) {
    Send(HttpProtocolType::LoginOut, LoginOutData{mode, userId});
}

void LoginTransmitter::GetOtherPlayerData(int64_t uid, const Keys& keys) {
    Send(HttpProtocolType::GetOtherPlayerData, RequestOtherList{uid, keys});
}

void LoginTransmitter::UploadUserExtNet(const std::string& userExt) {
    Send(HttpProtocolType::UploadUserExt, UploadUserExtData{userExt});
}

void LoginTransmitter::RequestDataVersions() {
    Keys keys;
    for (auto& model : GameFrame::DataManagerPool::Instance().Models()) {
        if (model->AutoSyn) keys.push_back(model->DataKey());
    }
    RequestVersions(keys);
}

void LoginTransmitter::QueueUploadData(const std::string& key, const std::string& json) {
    if (pendingUploads.empty()) framesToWait = 3;
    pendingUploads[key] = json;
}

void LoginTransmitter::FlushPendingUploads() {
    if (pendingUploads.empty() || framesToWait-- > 0) return;
    SendUploadBatch(std::exchange(pendingUploads, {}));
}

void LoginTransmitter::SendUploadBatch(const TextsByKey& texts) {
    Send(HttpProtocolType::UpLoadPlayerData, RequestSendGameData{texts});
}

} // namespace VexSDK
