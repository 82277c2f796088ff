#pragma once
// A test with the game's real tables, its saved models, and a host that answers as the test says.

#include "game/config_mgr.h"
#include "kernel/data_manager.h"
#include "kernel/kernel_test.h"
#include "kernel/services.h"

namespace Velmira2 {

using GameFrame::DataManagerPool;

class GameTest : public GameFrame::KernelTest {
protected:
    struct Host : GameFrame::SdkServices {
        std::map<std::string, std::string> parameters;
        std::string cdnDomain;
        bool isDebug = false;
        int channel = 0;
        std::string GetOnlineConfigParams(const std::string& key) override { return parameters[key]; }
        std::string GetGameCDNDomain() override { return cdnDomain; }
        bool IsDebugVersion() override { return isDebug; }
        bool IsInstallVersion() override { return true; }
        int GetAppChannelId() override { return channel; }
        std::string DeviceId() override { return "device-1"; }
    };

    void SetUp() override {
        KernelTest::SetUp();
        GameFrame::Services::Install<GameFrame::SdkServices>(&host);
        GameFrame::ConfigRead::Source = [this](const std::string& table) { return TableText(table); };
        Start();
    }
    void TearDown() override {
        DataManagerPool::Instance().OnRelease();
        GameFrame::ConfigRead::Source = nullptr;
        GameFrame::Services::Install(before);
        KernelTest::TearDown();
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

    Host host;
    GameFrame::SdkServices* before = &GameFrame::Services::Sdk();
    std::map<std::string, std::string> texts; // instead of the game's tables
};

} // namespace Velmira2
