#include "engine/content/web_transfer.h"

#include <condition_variable>
#include <curl/curl.h>
#include <fmt/format.h>
#include <strings.h>
#include <thread>

namespace Engine {

namespace {

using Transfer = WebRequest::Transfer;

constexpr int MaxRedirects = 10;
constexpr long ConnectSeconds = 30;
constexpr long SlowestSpeed = 100, SlowSeconds = 30; // fewer bytes a second for that long end a transfer

// "https://host:port" of an address.
std::string Origin(const std::string& url) {
    std::string origin;
    CURLU* parts = curl_url();
    if (curl_url_set(parts, CURLUPART_URL, url.c_str(), 0) == CURLUE_OK) {
        for (auto part : {CURLUPART_SCHEME, CURLUPART_HOST, CURLUPART_PORT}) {
            char* text = nullptr;
            if (curl_url_get(parts, part, &text, CURLU_DEFAULT_PORT) == CURLUE_OK) origin += text;
            origin += ' ';
            curl_free(text);
        }
    }
    curl_url_cleanup(parts);
    return origin;
}

// A token is for the host that it was sent to. What only describes the request goes along to any other: without its
// range, the answer would not be what was asked for.
bool MayLeaveHost(const std::string& header) {
    constexpr const char* harmless[] = {"Accept", "Accept-Language", "Content-Type", "Range"};
    return std::any_of(std::begin(harmless), std::end(harmless),
                       [&](auto* name) { return strcasecmp(name, header.c_str()) == 0; });
}

bool IsProtected(const std::string& url) { return Origin(url).starts_with("https "); }

class Connection {
public:
    explicit Connection(std::shared_ptr<Transfer> sent)
        : transfer(std::move(sent)), url(transfer->url), isPost(transfer->isPost), headers(transfer->headers) {
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_WRITEFUNCTION, &Connection::Write);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_HEADERFUNCTION, &Connection::Header);
        Set(CURLOPT_HEADERDATA, this);
        Set(CURLOPT_ERRORBUFFER, fault);
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_CONNECTTIMEOUT, ConnectSeconds);
        Set(CURLOPT_LOW_SPEED_LIMIT, SlowestSpeed);
        Set(CURLOPT_LOW_SPEED_TIME, SlowSeconds);
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L); // a slow name server holds up nobody else
        Prepare();
    }
    ~Connection() {
        curl_easy_cleanup(easy);
        curl_slist_free_all(list);
    }
    Connection(const Connection&) = delete;

    bool IsCancelled() const { return transfer->isCancelled; }

    // True when the answer sends it on to another address.
    bool Redirect() {
        char* next = nullptr;
        curl_easy_getinfo(easy, CURLINFO_REDIRECT_URL, &next);
        if (!next) return false;
        const std::string to = next;
        if (redirects == MaxRedirects) refusal = "too many redirects";
        if (IsProtected(url) && !IsProtected(to)) refusal = "redirected to an unprotected address";
        if (refusal) return false;
        ++redirects;
        long code = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &code);
        if (code != 307 && code != 308) isPost = false;
        if (Origin(to) != Origin(url)) std::erase_if(headers, [](auto& header) { return !MayLeaveHost(header.first); });
        url = to;
        Prepare();
        return true;
    }

    void End(CURLcode result) {
        {
            std::lock_guard lock(transfer->mutex);
            if (refusal)
                transfer->fault = refusal;
            else if (result != CURLE_OK)
                transfer->fault = *fault ? fault : curl_easy_strerror(result);
        }
        transfer->isDone = true;
    }

    CURL* const easy = curl_easy_init();

private:
    template <class T> void Set(CURLoption option, T value) { curl_easy_setopt(easy, option, value); }

    void Prepare() {
        Set(CURLOPT_URL, url.c_str());
        Set(CURLOPT_HTTPGET, 1L);
        if (isPost) {
            Set(CURLOPT_POST, 1L);
            Set(CURLOPT_POSTFIELDS, transfer->body.data());
            Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer->body.size()));
        }
        curl_slist_free_all(std::exchange(list, nullptr));
        for (auto& [name, value] : headers) {
            const std::string line = value.empty() ? name + ";" : name + ": " + value;
            list = curl_slist_append(list, line.c_str());
        }
        Set(CURLOPT_HTTPHEADER, list);
    }

    static size_t Header(char* data, size_t, size_t size, void* self) {
        auto& connection = *static_cast<Connection*>(self);
        std::string_view line(data, size);
        while (line.ends_with('\n') || line.ends_with('\r')) line.remove_suffix(1);
        if (line.starts_with("HTTP/")) {
            connection.isRedirected = false;
            long code = 0;
            curl_easy_getinfo(connection.easy, CURLINFO_RESPONSE_CODE, &code);
            std::lock_guard lock(connection.transfer->mutex);
            connection.transfer->status = line;
            connection.transfer->responseCode = int(code);
        } else if (line.size() > 9 && strncasecmp(line.data(), "location:", 9) == 0) {
            std::lock_guard lock(connection.transfer->mutex);
            connection.isRedirected = connection.transfer->responseCode / 100 == 3;
        }
        return size;
    }

    static size_t Write(char* data, size_t, size_t size, void* self) {
        auto& connection = *static_cast<Connection*>(self);
        if (connection.IsCancelled()) return 0;
        curl_off_t length = 0;
        curl_easy_getinfo(connection.easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        const auto expected = uint64_t(std::max<curl_off_t>(length, 0));
        connection.received += size;
        if (std::max(expected, connection.received) > connection.transfer->largest) {
            connection.refusal = "the answer is too long";
            return 0;
        }
        if (connection.isRedirected) return size; // the text of the detour isn't the answer
        std::lock_guard lock(connection.transfer->mutex);
        connection.transfer->expected = expected;
        connection.transfer->arrived.append(data, size);
        return size;
    }

    std::shared_ptr<Transfer> transfer;
    std::string url;
    bool isPost;
    std::vector<std::pair<std::string, std::string>> headers;
    curl_slist* list = nullptr;
    char fault[CURL_ERROR_SIZE] = "";
    const char* refusal = nullptr; // why it doesn't go on, when that was decided here
    uint64_t received = 0;
    int redirects = 0;
    bool isRedirected = false;
};

// The thread that drives all transfers.
class Network {
public:
    static Network& Get() {
        static auto& network = *new Network;
        // The thread ends before the libraries that it uses clean up.
        static struct AtExit {
            ~AtExit() { network.Stop(); }
        } atExit;
        return network;
    }

    void Add(std::shared_ptr<Transfer> transfer) {
        {
            std::lock_guard lock(mutex);
            sent.push_back(std::move(transfer));
        }
        Wake();
    }
    void Wake() { curl_multi_wakeup(multi); }

private:
    Network() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        thread = std::thread([this] {
            while (!isStopping) Drive();
        });
    }

    void Stop() {
        isStopping = true;
        Wake();
        thread.join();
    }

    void Drive() {
        for (auto& transfer : TakeSent()) {
            connections.push_back(std::make_unique<Connection>(std::move(transfer)));
            curl_multi_add_handle(multi, connections.back()->easy);
        }
        for (size_t i = connections.size(); i-- > 0;) {
            if (connections[i]->IsCancelled()) Remove(*connections[i]);
        }
        int running = 0;
        curl_multi_perform(multi, &running);
        int left = 0;
        while (auto* message = curl_multi_info_read(multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            const CURLcode result = message->data.result;
            Connection* connection = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &connection);
            if (result == CURLE_OK && connection->Redirect()) {
                curl_multi_remove_handle(multi, connection->easy);
                curl_multi_add_handle(multi, connection->easy);
                curl_multi_wakeup(multi);
                continue;
            }
            connection->End(result);
            Remove(*connection);
        }
        curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
    }

    std::vector<std::shared_ptr<Transfer>> TakeSent() {
        std::lock_guard lock(mutex);
        return std::exchange(sent, {});
    }

    void Remove(Connection& connection) {
        curl_multi_remove_handle(multi, connection.easy);
        std::erase_if(connections, [&](auto& other) { return other.get() == &connection; });
    }

    CURLM* multi;
    std::thread thread;
    std::atomic<bool> isStopping = false;
    std::mutex mutex;
    std::vector<std::shared_ptr<Transfer>> sent;
    std::vector<std::unique_ptr<Connection>> connections; // the thread's own
};

} // namespace

void Transfer::Start(std::shared_ptr<Transfer> transfer) { Network::Get().Add(std::move(transfer)); }

void Transfer::Cancel(Transfer& transfer) {
    transfer.isCancelled = true;
    if (!transfer.isDone) Network::Get().Wake();
}

} // namespace Engine
