#pragma once
// A test with the game's real tables, its saved models, and the bridge to a host that answers as the test says.

#include "game/tables/config_mgr.h"
#include "kernel/saving/data_manager.h"
#include "sdk/core/vex_sdk_manager.h"
#include "sdk/sdk_services.h"
#include "sdk/sdk_test.h"
#include "services/account_services.h"

namespace Velmira2 {

using GameFrame::DataManagerPool;

class GameTest : public VexSDK::SdkTest {
protected:
    void SetUp() override {
        static auto* const sdk = Made<GameFrame::SdkServices>(VexSDK::InstallSdk);
        static auto* const account = Made<GameFrame::AccountServices>(VexSDK::InstallAccount);
        SdkTest::SetUp();
        Install(sdk);
        Install(account);
        host->answers["isInstallVersion"] = true;
        VexSDK::VexSDKManager::InitSDK();
        GameFrame::ConfigRead::Source = [this](const std::string& table) { return TableText(table); };
        Start();
        host->Take();
    }
    void TearDown() override {
        DataManagerPool::Instance().OnRelease();
        SdkTest::TearDown();
    }

    // As the program does.
    void Start() {
        Tables() = ConfigMgr();
        Tables().Initialize();
        DataManagerPool::Instance().OnInit();
    }
    static ConfigMgr& Tables() { return ConfigMgr::Instance(); }
    template <class Model> static Ptr<Model> Get() { return DataManagerPool::Instance().GetModel<Model>(); }

    GameFrame::ConfigRead::Text TableText(const std::string& table) const {
        if (const auto given = texts.find(table); given != texts.end()) return given->second;
        const std::string file = "content/tables/" + table + ".json";
        return std::filesystem::exists(file) ? GameFrame::FileManager::Instance().ReadFileBytes(file)
                                             : R"({"Datas":[]})";
    }

    std::map<std::string, std::string> texts; // instead of the game's tables

private:
    // What the program installs, without leaving it there.
    template <class S> static S* Made(void (*install)()) {
        auto*& installed = GameFrame::Services::Installed<S>();
        S* const before = installed;
        install();
        return std::exchange(installed, before);
    }
};

} // namespace Velmira2
