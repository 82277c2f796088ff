#pragma once
// A native host that answers as the test says and remembers what it was asked: "onEvent(playpeople, Velmira2)".

#include "host/native_host.h"
#include "kernel/text_form.h"

#include <map>

class RecordingHost : public Host::NativeHost {
public:
    // Stands in until the next one is installed.
    static RecordingHost& Install() {
        auto made = std::make_unique<RecordingHost>();
        auto& host = *made;
        Host::Install(std::move(made));
        return host;
    }

    std::map<std::string, Host::Value> answers;
    std::vector<std::string> calls;

    Host::Value Call(const std::string& method, const Host::Values& arguments) override {
        std::string text;
        for (auto& argument : arguments) text += (text.empty() ? "" : ", ") + std::visit(AsText, argument);
        calls.push_back(method + "(" + text + ")");
        return answers[method];
    }
    // Those of the methods whose names begin so, since the last time.
    std::vector<std::string> Take(const std::string& method = "") {
        auto taken = std::exchange(calls, {});
        std::erase_if(taken, [&](auto& call) { return !call.starts_with(method); });
        return taken;
    }

private:
    static constexpr auto AsText = [](const auto& value) -> std::string {
        using Held = std::decay_t<decltype(value)>;
        if constexpr (std::is_same_v<Held, std::string> || std::is_arithmetic_v<Held>)
            return GameFrame::TextForm(value);
        else
            return "…";
    };
};
