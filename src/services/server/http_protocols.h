#pragma once
// What the game server can be asked: where, who takes the answer, and how it reads.

#include "services/server/server_records.h"

#include <span>

namespace VexSDK {

struct HttpProtocol {
    HttpProtocolType id;
    const char* path; // below the server's address
    void (*handler)(const std::string& answer);
    const Shape& (*answer)();
    const Type& (*request)() = nullptr; // the record without which it makes no sense
};

std::span<const HttpProtocol> HttpProtocols(); // in rising order
const HttpProtocol* FindHttpProtocol(HttpProtocolType id);

// The manager's own requests know the protocols up to here; the others are the login transmitter's alone.
inline constexpr auto LastCommonProtocol = HttpProtocolType::LoginForcedBind;

} // namespace VexSDK
