#pragma once
// "host.json", in the player's folder or beside the program: every answer of the stand-in and every message can be
// changed there, so that a test or a curious person plays any host.
//
//     {
//         "answers": {
//             "isDebugVersion": true,
//             "getDesignModeStatic": 1,                                    a store reviews the game
//             "isInterstitialReadyStatic": true,                           placeholders for ads
//             "getBannerSizeScale": 0.05,
//             "getOnlineConfigParams": {"iOSpay": "1"},                    by the first argument
//             "getGameCDNDomainStatic": {"cdn-xjp": "http://127.0.0.1:8000"}
//         },
//         "messages": {
//             "afterVideo": {"result": "1"},    in place of the message's own members, and without asking the player
//             "platSucceedCallback": null       never sent
//         },
//         "silent": true                        answers nothing at all
//     }

#include "host/native_host.h"

#include <nlohmann/json.hpp>
#include <optional>

namespace Host {

class Settings {
public:
    Settings(); // reads the file; a broken one counts as empty, with an error in the log

    bool IsSilent() const;
    std::optional<Value> Answer(const std::string& method, const Values& arguments) const;
    bool HasMessage(const std::string& name) const;
    // The message's text as it is to be sent, or nothing.
    std::optional<std::string> Message(const std::string& name, const std::string& text) const;

private:
    nlohmann::ordered_json json;
};

} // namespace Host
