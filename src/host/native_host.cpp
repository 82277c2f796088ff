#include "host/native_host.h"

#include "engine/base/numbers.h"
#include "engine/system/frame.h"
#include "engine/system/log.h"

#include <cmath>
#include <mutex>

namespace Host {

namespace {

struct Silent : NativeHost {
    Value Call(const std::string&, const Values&) override { return {}; }
};

struct Message {
    std::string name, text;
};

struct Mailbox {
    std::mutex mutex;
    std::vector<Message> waiting;
    Receiver receiver;

    Mailbox() {
        Engine::InPhase(Engine::Phase::Messages, [this] { Deliver(); });
    }

    // What is posted meanwhile waits for the next frame.
    void Deliver() {
        std::vector<Message> due;
        {
            std::lock_guard lock(mutex);
            due.swap(waiting);
        }
        for (auto& message : due) {
            if (!receiver) continue;
            Engine::Guard("message " + message.name, [&] { receiver(message.name, message.text); });
        }
    }
};

Mailbox& Mail() {
    static auto& mailbox = *new Mailbox;
    return mailbox;
}

std::unique_ptr<NativeHost>& Installed() {
    static auto& host = *new std::unique_ptr<NativeHost>(new Silent);
    return host;
}

} // namespace

std::optional<double> Number(const Value& value) {
    const auto number = std::visit(
        [](const auto& held) -> std::optional<double> {
            using Held = std::decay_t<decltype(held)>;
            if constexpr (std::is_arithmetic_v<Held>) return double(held);
            if constexpr (std::is_same_v<Held, std::string>) return Engine::ToNumber<double>(held);
            return std::nullopt;
        },
        value);
    return number && std::isfinite(*number) ? number : std::nullopt;
}

NativeHost& Current() { return *Installed(); }
void Install(std::unique_ptr<NativeHost> host) { Installed() = host ? std::move(host) : std::make_unique<Silent>(); }

void Post(std::string name, std::string text) {
    auto& mail = Mail();
    std::lock_guard lock(mail.mutex);
    mail.waiting.push_back({std::move(name), std::move(text)});
}

void SetReceiver(Receiver receiver) { Mail().receiver = std::move(receiver); }

} // namespace Host
