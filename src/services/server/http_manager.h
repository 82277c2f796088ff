#pragma once
// The client of a game server, for games that log their player in. It knows no address and sends nothing until a game
// calls Init; this one doesn't.

#include "engine/scene/component.h"
#include "services/server/login_transmitter.h"

namespace VexSDK {

// A game's own judgement of the records that it sends.
struct IProtocolVerify {
    virtual ~IProtocolVerify() = default;
    virtual bool VerifyProtocolByRequestData(HttpProtocolType id, const RequestBody& request) = 0;
};

class HttpManager : public Component {
public:
    SHARED_TYPE(HttpManager, Component)
    static Ref<HttpManager> Instance();

    // The address without a "/" at its end. Once only, until Dispose.
    void Init(const std::string& baseUrl, std::shared_ptr<IProtocolVerify> verifier = nullptr);
    void Dispose();

    static void SetLoginToken(const ResponseLoginInfo& login) { SetToken(login.data.token); }

    // By the addresses of HttpUrl, answered to the handlers of HttpNetAcion.
    void Send(HttpProtocolType id, const RequestBody& request = {});

    // Requests by name; before Init they are refused.
    void RequestServerTime();
    void UploadUserExtNet(const std::string& userExt);
    void RequestCutoverLoginData(const std::string& userId, const std::string& guestUserId, int64_t guestUid);
    void QueueUploadData(const std::string& key, const std::string& json);
    void RequestPlayerData(const std::vector<std::string>& keys);
    void RequestDataVersions();

    template <class T> Ptr<T> CreateTransmotter(const std::string& baseUrl) {
        auto transmitter = New<T>();
        transmitter->m_baseUrl = baseUrl;
        transmitters[transmitter->Id] = transmitter;
        return transmitter;
    }
    Ptr<BaseHttpNetTransmitter> GetTransmotter(int id) const;
    Ptr<LoginTransmitter> GetLoginTransmitter() const { return login; }

    void OnUpdate() override;
    void OnDestroy() override { Dispose(); }

private:
    bool ValidateRequest(HttpProtocolType id, const RequestBody& request) const;
    LoginTransmitter* Login() const; // nothing, with a line in the log, before Init

    std::map<int, Ptr<BaseHttpNetTransmitter>> transmitters;
    Ptr<LoginTransmitter> login;
    std::shared_ptr<IProtocolVerify> verifier;
    bool isInitialised = false;
};

} // namespace VexSDK
