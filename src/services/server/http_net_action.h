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

    // These only go to the handlers that a game adds.
    static void HeartNetAction(const std::string&) {}
    static void GetAllPlayerDataNetAction(const std::string&) {}
    static void DeletePlayerDataNetAction(const std::string&) {}
    static void UploadCommonDataNetAction(const std::string&) {}
    static void GetCommonDataNetAction(const std::string&) {}
    static void DeleteCommonDataNetAction(const std::string&) {}
    static void ReceiveUserIsExists(const std::string&) {}
    static void UploadUserExtNetAction(const std::string&) {}
    static void GetRankInfoNetAction(const std::string&) {}
    static void HitRankNetAction(const std::string&) {}
};

} // namespace VexSDK
