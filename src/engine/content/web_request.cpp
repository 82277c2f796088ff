#include "engine/content/web_request.h"

#include "engine/content/web_transfer.h"
#include "engine/system/files.h"
#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "engine/system/worker.h"

#include <fmt/format.h>

namespace Engine {

namespace {

constexpr size_t BlockSize = 4096;

// Those on their way: they end also when their sender has let go of them.
std::vector<Ptr<WebRequest>>& Running() {
    static auto& running = *new std::vector<Ptr<WebRequest>>;
    return running;
}

// The path of an address that is none of the network.
std::optional<std::string> LocalPath(std::string_view url) {
    if (url.starts_with("jar:")) url.remove_prefix(4);
    if (url.starts_with("file://")) {
        url.remove_prefix(7);
        while (url.starts_with("//")) url.remove_prefix(1);
    } else if (url.find("://") != url.npos) {
        return std::nullopt;
    }
    return std::string(url);
}

void ReadInto(WebRequest::Transfer& transfer, const std::string& path) {
    auto bytes = Files::Read(path);
    std::lock_guard lock(transfer.mutex);
    transfer.responseCode = bytes ? 200 : 404;
    transfer.status = bytes ? "" : fmt::format("the file \"{}\" can't be read", path);
    if (bytes) transfer.arrived = std::move(*bytes);
    transfer.expected = transfer.arrived.size();
    transfer.isDone = true;
}

const bool areRequestsInFrame = [] {
    InPhase(Phase::Requests, [] {
        for (auto& request : std::vector(Running())) Guard("web request", [&] { request->Proceed(); });
    });
    return true;
}();

} // namespace

WebRequest::~WebRequest() { Dispose(); }

Ptr<WebRequest> WebRequest::Get(std::string url) {
    auto request = New<WebRequest>();
    request->url = std::move(url);
    return request;
}

Ptr<WebRequest> WebRequest::Post(std::string url, std::string body) {
    auto request = Get(std::move(url));
    request->isPost = true;
    request->body = std::move(body);
    return request;
}

void WebRequest::Send() {
    if (transfer || IsDone()) return;
    transfer = std::make_shared<Transfer>();
    sentIn = Time::Frame();
    transfer->url = url;
    transfer->isPost = isPost;
    transfer->body = body;
    transfer->largest = largest;
    for (auto& header : headers) transfer->headers.emplace_back(header);
    Running().push_back(Ptr<WebRequest>(this));
    if (auto path = LocalPath(url)) {
        Workers::Run([=, to = transfer] { ReadInto(*to, *path); }, [] { return true; });
    } else {
        Transfer::Start(transfer);
    }
}

void WebRequest::Dispose() {
    if (!transfer) return;
    Transfer::Cancel(*std::exchange(transfer, nullptr));
    std::erase(Running(), Ptr<WebRequest>(this));
}

bool WebRequest::IsBusy() {
    return std::any_of(Running().begin(), Running().end(), [](auto& request) { return !request->transfer->isDone; });
}

void WebRequest::Proceed() {
    if (!transfer || sentIn == Time::Frame()) return; // disposed by one before it, or sent just now
    const auto from = transfer;
    const bool isLast = from->isDone; // asked first: then everything has arrived
    std::string arrived;
    {
        std::lock_guard lock(from->mutex);
        arrived.swap(from->arrived);
        responseCode = from->responseCode;
        expected = from->expected;
        if (isLast) error = from->fault;
        hasNetworkError = !error.empty();
        hasHttpError = !hasNetworkError && responseCode >= 400;
        if (isLast && hasHttpError) error = from->status;
    }
    received += arrived.size();
    if (receive) {
        for (std::string_view rest = arrived; !rest.empty(); rest.remove_prefix(std::min(rest.size(), BlockSize))) {
            bool goesOn = false;
            Guard("receiver of a web request", [&] { goesOn = receive(rest.substr(0, BlockSize)); });
            if (!transfer) return;
            if (goesOn) continue;
            error = "stopped by the receiver";
            hasNetworkError = true;
            End();
            return;
        }
    } else {
        bytes += arrived;
    }
    if (isLast) End();
}

void WebRequest::End() {
    const Ptr<WebRequest> alive(this);
    Dispose();
    Finish();
}

float WebRequest::Progress() const {
    return IsDone() ? 1 : expected ? std::min(1.f, float(double(received) / double(expected))) : 0;
}

} // namespace Engine
