#include "services/server/http_net_transmitter.h"

#include "kernel/tools/clog.h"

namespace VexSDK {

using namespace GameFrame;

DEFINE_TYPE(BaseHttpNetTransmitter)

void BaseHttpNetTransmitter::Dispose() {
    protocols.clear();
    isDisposed = true;
}

bool BaseHttpNetTransmitter::IsDisposed() const {
    if (isDisposed) CLog::NetLog("http发射器" + Name() + "已经摧毁");
    return isDisposed;
}

void BaseHttpNetTransmitter::AddHttpProtocol(HttpProtocolType id, const std::string& url, Handler handler) {
    if (!protocols.emplace(id, Protocol{url, std::move(handler)}).second)
        CLog::NetLog(Format("{0}添加协议失败，重复的协议ID[{1}]", Name(), int(id)));
}

void BaseHttpNetTransmitter::Send(HttpProtocolType id, const RequestBody& body) {
    if (IsDisposed()) return;
    const auto found = protocols.find(id);
    if (found == protocols.end()) return CLog::NetLog(Format("{0}未找到协议号[{1}] 的地址URL", Name(), int(id)));
    const std::string& url = found->second.url;
    if (url.empty()) return CLog::NetLog(Format("{0}协议号[{1}]的地址为空", Name(), int(id)));
    CLog::NetLog(Format("{0}Send:[{1}] URL[{2}]", Name(), int(id), url));
    SendToServer(url, body, [self = Ptr(this), id](WebRequestPhase phase, const WebRequestEventArgs& answer) {
        if (phase != WebRequestPhase::Start) self->OnHttpResponse(id, phase, answer);
    });
}

void BaseHttpNetTransmitter::OnHttpResponse(HttpProtocolType id, WebRequestPhase phase,
                                            const WebRequestEventArgs& answer) {
    if (IsDisposed() || !CheckAnswer(id, phase, answer, Name())) return;
    const auto found = protocols.find(id); // who heard of an error may have disposed it
    if (found == protocols.end()) return;
    const Handler handler = found->second.handler;
    handler(answer.WebResponseBytes);
}

} // namespace VexSDK
