#pragma once
// A web server for tests: one thread that answers each request with the text that the test gives, as it is.

#include <arpa/inet.h>
#include <fmt/format.h>
#include <functional>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

class LocalServer {
public:
    // From the path and the whole request. An empty answer leaves the request hanging.
    using Answer = std::function<std::string(const std::string& path, const std::string& request)>;

    explicit LocalServer(Answer answer) : answer(std::move(answer)) {
        setenv("no_proxy", "*", 1);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(listener, 32);
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        thread = std::thread([this] { Serve(); });
    }
    ~LocalServer() {
        shutdown(listener, SHUT_RDWR);
        thread.join();
        for (int connection : left) close(connection);
        close(listener);
    }
    std::string Url(const std::string& path, const std::string& host = "127.0.0.1") const {
        return fmt::format("http://{}:{}{}", host, port, path);
    }
    // A length that isn't the body's breaks off in the middle.
    static std::string Ok(const std::string& body, size_t length) {
        return fmt::format("HTTP/1.1 200 OK\r\nContent-Length: {}\r\n\r\n{}", length, body);
    }
    static std::string Ok(const std::string& body) { return Ok(body, body.size()); }
    static std::string Missing() { return "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nnone"; }

private:
    void Serve() {
        for (int connection; (connection = accept(listener, nullptr, nullptr)) >= 0;) {
            std::string request;
            char block[4096];
            while (!IsWhole(request)) {
                const ssize_t got = recv(connection, block, sizeof block, 0);
                if (got <= 0) break;
                request.append(block, size_t(got));
            }
            const size_t path = request.find(' ') + 1;
            const std::string text = answer(request.substr(path, request.find(" HTTP") - path), request);
            if (text.empty()) {
                left.push_back(connection);
                continue;
            }
            send(connection, text.data(), text.size(), MSG_NOSIGNAL);
            close(connection);
        }
    }
    static bool IsWhole(const std::string& request) {
        const size_t end = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
        if (end == std::string::npos) return false;
        return length > end || request.size() >= end + 4 + std::stoul(request.substr(length + 16));
    }

    const Answer answer;
    int listener = socket(AF_INET, SOCK_STREAM, 0);
    int port = 0;
    std::vector<int> left;
    std::thread thread;
};
