#pragma once
// A test with folders of its own, a clock that stands still between frames, and the log's lines.

#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/file_manager.h"
#include "kernel/saving/game_path.h"
#include "kernel/saving/user_data_prefs.h"
#include "kernel/services.h"
#include "kernel/tools/config_read.h"

#include <gmock/gmock.h>
#include <unistd.h>

namespace GameFrame {

using Texts = std::vector<std::string>;

class KernelTest : public testing::Test {
protected:
    void SetUp() override {
        // The folders are known once a process.
        static const std::string root = testing::TempDir() + "velmira2-" + std::to_string(getpid());
        Application::Get().persistentData = root;
        Files::Flush(); // the worker lets go of the folder
        std::filesystem::remove_all(root);
        Files::BeginRun(root);
        AppSetting::SetMineGameName("Velmira2");
        Time::Simulate(std::chrono::sys_days(std::chrono::year(2024) / 2 / 3) + std::chrono::hours(12));
        UserDataPrefs::Reset();
        FileManager::Instance() = {}; // whose clock begins anew
        std::filesystem::create_directories(GamePath::Instance().UserDataPath);
        GamePath::Instance().FindMineGamePath();
        listener = Log::Listen([this](std::string_view text, std::string_view, LogType) { log.emplace_back(text); });
    }
    void TearDown() override {
        for (auto& restore : std::exchange(restores, {})) restore();
        GameFrameEntry::Shutdown();
        GameFrameEntry::IsStarted = false;
        MsgDispatcher::ClearEvent();
        ConfigRead::Source = nullptr;
        World::Get().Clear();
        Routines::Reset();
        Time::Reset();
        Log::StopListening(listener);
        Files::Flush();
        std::filesystem::remove_all(Application::Get().persistentData);
    }

    // Stands in for the service's owner until the test ends.
    template <class S> void Install(S* services) {
        restores.push_back([before = Services::Installed<S>()] { Services::Install(before); });
        Services::Install(services);
    }

    int CountLogged(const std::string& text) const {
        return int(
            std::count_if(log.begin(), log.end(), [&](auto& line) { return line.find(text) != std::string::npos; }));
    }
    static std::string Hex(std::string_view bytes) {
        std::string text;
        for (unsigned char byte : bytes) text += fmt::format("{:02x}", byte);
        return text;
    }

    Texts log;

private:
    int listener = 0;
    std::vector<Action> restores;
};

} // namespace GameFrame
