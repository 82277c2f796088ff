#pragma once
// What both ways to the game server share: how a record goes out, and what is told of the answer. The log never holds
// either: they carry tokens and the player's data.

#include "resources/network/web_request_manager.h"
#include "services/server/server_records.h"

namespace VexSDK {

// Made of the record itself, so that none of its fields is lost on the way.
struct RequestBody {
    const Type* type = nullptr; // of the record; without one the request is a GET
    std::string json;

    RequestBody() = default;
    template <class Record>
    requires requires { Record::TypeInfo(); }
    RequestBody(const Record& record) : type(&Record::TypeInfo()), json(GameFrame::PlatformJson::Write(record)) {}
};

void SetToken(const std::string& token); // every later request carries it
void SendToServer(const std::string& url, const RequestBody& body, GameFrame::WebRequestCallBack callback);

// Tells of a failure or a server's error, and answers whether the handlers are to have the text: an error's, too, but
// not one that is no answer to that protocol. `route` is what the log calls the sender.
bool CheckAnswer(HttpProtocolType id, GameFrame::WebRequestPhase phase, const GameFrame::WebRequestEventArgs& answer,
                 const std::string& route = "");

} // namespace VexSDK
