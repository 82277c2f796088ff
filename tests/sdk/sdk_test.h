#pragma once
// A test with a native host that answers as it is told and remembers what it was asked:
// "onEvent(playpeople, Velmira2)".

#include "host/native_host.h"
#include "kernel/kernel_test.h"
#include "kernel/text/text_form.h"

#include <map>

namespace VexSDK {

class RecordingHost : public Host::NativeHost {
public:
    std::map<std::string, Host::Value> answers; // by method, or by a whole call

    static RecordingHost* Install() { // until the next one
        auto made = std::make_unique<RecordingHost>();
        auto* const host = made.get();
        Host::Install(std::move(made));
        return host;
    }

    Host::Value Call(const std::string& method, const Host::Values& arguments) override {
        std::string text;
        for (auto& argument : arguments) text += (text.empty() ? "" : ", ") + std::visit(AsText, argument);
        calls.push_back(method + "(" + text + ")");
        const auto exact = answers.find(calls.back());
        return exact == answers.end() ? answers[method] : exact->second;
    }
    // The calls of the methods whose names begin so, since the last time.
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
        else if constexpr (std::is_same_v<Held, std::vector<int32_t>>)
            return fmt::format("[{}]", fmt::join(value, " "));
        else
            return "…";
    };
    std::vector<std::string> calls;
};

class SdkTest : public GameFrame::KernelTest {
protected:
    using AppSetting = GameFrame::AppSetting;

    void SetUp() override {
        KernelTest::SetUp();
        host = RecordingHost::Install();
    }
    void TearDown() override {
        AppSetting::IsIgnoreSDK = false;
        AppSetting::EPlatformType = GameFrame::EReleasePlatform::None;
        KernelTest::TearDown();
        Host::Install(nullptr);
    }
    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) RunFrame(1 / 60.0);
    }
    RecordingHost* host = nullptr;
};

} // namespace VexSDK
