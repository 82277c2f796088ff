#pragma once
// What the game server's answers do. Handlers that a game adds hear the answers to HttpManager::Send only.

#include "engine/base/delegate.h"
#include "services/server/server_records.h"

namespace VexSDK {

class HttpNetAcion {
public:
    using Handler = Delegate<const std::string&>; // takes the answer's text

    static void SetResponseActcion(HttpProtocolType id, Handler handler);
    static void RemoveResponseActcion(HttpProtocolType id, const Handler& handler);
    static std::vector<Handler> GetHandlers(HttpProtocolType id);
    static void RegisterDefaultHandlers();
    static void ClearHandlers();

    static void NoAction(const std::string&) {}
    static void ServerTimeNetAction(const std::string& answer);
    static void LoginNetAction(const std::string& answer);
    static void UpLoadPlayerDataNetAction(const std::string& answer);
    static void GetPlayerDataNetAction(const std::string& answer);
    static void GetOtherPlayerDataNetAction(const std::string& answer);
    static void ReceiveGameDataVersion(const std::string& answer);
    static void ReceiveCutoverLoginData(const std::string& answer);
    static void LoginOutNetAction(const std::string& answer);
    static void ReceiveForcedBind(const std::string& answer);
    static void DataUploadedNetAction(const std::string& answer);
    static void ReceiveUserAttachment(const std::string& answer);
};

} // namespace VexSDK
