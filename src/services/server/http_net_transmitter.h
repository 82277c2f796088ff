#pragma once
// A way to a server with protocols of its own: each with its address and the one handler of its answers.

#include "services/server/http_exchange.h"
#include "services/server/http_net_action.h"

#include <map>

namespace VexSDK {

class BaseHttpNetTransmitter : public Counted {
public:
    SHARED_TYPE(BaseHttpNetTransmitter, Counted)

    const int Id = ++lastId;
    std::string m_baseUrl;

    virtual void Dispose(); // what is under way is answered to nobody
    virtual void InitProtocol() {}
    virtual void Update() {} // every frame

protected:
    using Handler = HttpNetAcion::Handler;
    void AddHttpProtocol(HttpProtocolType id, const std::string& url, Handler handler);
    void Send(HttpProtocolType id, const RequestBody& body = {});

private:
    void OnHttpResponse(HttpProtocolType id, GameFrame::WebRequestPhase phase,
                        const GameFrame::WebRequestEventArgs& answer);
    bool IsDisposed() const;
    std::string Name() const { return "[" + std::to_string(Id) + "]"; }

    struct Protocol {
        std::string url;
        Handler handler;
    };
    static inline int lastId = 0;
    std::map<HttpProtocolType, Protocol> protocols;
    bool isDisposed = false;
};

} // namespace VexSDK
