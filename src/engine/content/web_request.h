#pragma once
// Web requests: http and https with certificates checked, "file://" and bare paths, addresses inside the application.

#include "engine/content/bundle.h"

namespace Engine {

class WebRequest : public Request {
public:
    SHARED_TYPE(WebRequest, Request)
    ~WebRequest() override;

    std::string url;
    bool isPost = false;
    std::string body;
    OrderedMap<std::string, std::string> headers;
    uint64_t largest = 64 << 20; // bytes; a longer answer from the network is an error
    // Called on the main thread for each block of at most 4096 bytes; then nothing is kept in `bytes`.
    std::function<bool(std::string_view)> receive;

    static Ptr<WebRequest> Get(std::string url);
    static Ptr<WebRequest> Post(std::string url, std::string body);
    void Send();    // it goes on when nobody holds the request any more
    void Dispose(); // stops a running request; it never becomes done then

    bool hasNetworkError = false, hasHttpError = false;
    std::string error; // empty without one
    int responseCode = 0;
    std::string bytes;
    uint64_t received = 0;
    bool HasError() const { return hasNetworkError || hasHttpError; }
    float Progress() const override;

    static bool IsBusy(); // something may still arrive from the network

    struct Transfer;
    void Proceed(); // with what has arrived, in the requests phase

private:
    void End();
    std::shared_ptr<Transfer> transfer; // while it is on its way
    uint64_t expected = 0;
    int sentIn = 0; // the frame
};

} // namespace Engine
