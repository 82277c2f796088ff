#pragma once
// The requests about the player's account and saved models. Models that are saved in a burst go out together.

#include "services/server/http_net_transmitter.h"

namespace VexSDK {

class LoginTransmitter : public BaseHttpNetTransmitter {
public:
    SHARED_TYPE(LoginTransmitter, BaseHttpNetTransmitter)
    using Keys = std::vector<std::string>; // data keys of saved models

    // Answered by the events of the same names
    void RequestServerTime() { Send(HttpProtocolType::ServerTime); }
    void RequestCutoverLoginData(const std::string& userId, const std::string& guestUserId, int64_t guestUid);
    // Also when the guest's account is bound already.
    void RequestCutoverLoginData(const std::string& userId, const std::string& guestUserId, int64_t guestUid,
                                 bool keepGuestUserId, const OptionalText& attachment);
    void RequestLoginOut(int mode, const std::string& userId);
    void RequestDataUploaded() { Send(HttpProtocolType::DataUploaded); }
    void GetUserAttachment() { Send(HttpProtocolType::GetUserAttachment); }
    void GetOtherPlayerData(int64_t uid, const Keys& keys);
    void UploadUserExtNet(const std::string& userExt); // answered by nothing

    // Answered to GameDataVersionMgr
    void RequestDataVersions(); // of all models that are synchronised
    void RequestVersions(const Keys& keys) { Send(HttpProtocolType::Version, RequestList{keys}); }
    void RequestPlayerData(const Keys& keys) { Send(HttpProtocolType::GetPlayerData, RequestList{keys}); }
    void QueueUploadData(const std::string& key, const std::string& json);
    void SendUploadBatch(const TextsByKey& texts);
    void FlushPendingUploads();

    void InitProtocol() override;
    void Update() override { FlushPendingUploads(); }

private:
    TextsByKey pendingUploads;
    int framesToWait = 0; // for more of them
};

} // namespace VexSDK
