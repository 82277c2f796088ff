#pragma once
// A test with the SDK's root and a host that notes its calls and answers as it is told.

#include "host/native_host.h"
#include "kernel/kernel_test.h"
#include "sdk/sdk_services.h"
#include "sdk/vex_sdk_manager.h"

#include <map>

namespace VexSDK {

struct RecordingHost : Host::NativeHost {
    std::vector<std::string> calls;
    std::map<std::string, Host::Value> answers;
    Host::Value Call(const std::string& method, const Host::Values& arguments) override {
        calls.push_back(method + "/" + std::to_string(arguments.size()));
        return answers[method];
    }
};

class SdkTest : public GameFrame::KernelTest {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        auto made = std::make_unique<RecordingHost>();
        host = made.get();
        Host::Install(std::move(made));
    }
    void TearDown() override {
        GameFrame::AppSetting::IsIgnoreSDK = false;
        GameFrame::AppSetting::EPlatformType = GameFrame::EReleasePlatform::None;
        KernelTest::TearDown();
        Host::Install(nullptr);
    }
    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) RunFrame(1 / 60.0);
    }
    RecordingHost* host = nullptr;
};

} // namespace VexSDK
