#pragma once
// Where the manager's own requests go. The server's address comes from whoever starts the manager.

#include "services/server/http_protocols.h"

#include <map>

namespace VexSDK {

class HttpUrl {
public:
    static inline std::string BaseUrl;

    static void BuildUrls(); // of the known protocols, from the address
    static void AddUrl(HttpProtocolType id, const std::string& url, bool isBelowBase);
    static std::string GetUrl(HttpProtocolType id); // empty when there is none
    static void ClearUrls();                        // those that were added

private:
    static std::map<HttpProtocolType, std::string>& Urls();
};

} // namespace VexSDK
