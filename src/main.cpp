// velmira2 [--headless] [--size WxH] [--data DIR] [--seed N] [--agent]
//
// Opens the window, starts the game and runs its frames: by the clock, or with --agent by commands from standard input.

#include "engine/content/bundle.h"
#include "engine/content/web_request.h"
#include "engine/device/agent.h"
#include "engine/device/window.h"
#include "engine/drawing/screen.h"
#include "engine/scene/world.h"
#include "engine/sound/audio.h"
#include "engine/system/application.h"
#include "engine/system/descriptor.h"
#include "engine/system/files.h"
#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/system/random.h"
#include "engine/system/time.h"
#include "game/start/mine_game_main.h"
#include "game/start/start_game.h"
#include "host/native_host.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/text/text_form.h"
#include "sdk/tools/sdk_tool_manager.h"

#include <fmt/format.h>

#include <cstdlib>
#include <fcntl.h>
#include <iostream>
#include <sys/file.h>
#include <thread>

using namespace Engine;

namespace {

struct Options {
    Window::Options window;
    std::filesystem::path data;
    std::optional<uint64_t> seed;
    bool isAgent = false;
};

Options Read(int count, char** words) {
    Options options;
    options.window.title = "Velmira 2";
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        auto next = [&]() -> std::string {
            if (i + 1 >= count) throw std::invalid_argument(word + " wants a value");
            return words[++i];
        };
        if (word == "--headless") {
            options.window.isHeadless = true;
        } else if (word == "--size") {
            const std::string size = next();
            if (std::sscanf(size.c_str(), "%dx%d", &options.window.width, &options.window.height) != 2 ||
                options.window.width < 1 || options.window.height < 1) {
                throw std::invalid_argument("a size reads 540x960, not " + size);
            }
        } else if (word == "--data") {
            options.data = next();
        } else if (word == "--seed") {
            options.seed = std::stoull(next());
        } else if (word == "--agent") {
            options.isAgent = true;
        } else {
            throw std::invalid_argument("unknown option " + word +
                                        "\nvelmira2 [--headless] [--size WxH] [--data DIR] [--seed N] [--agent]");
        }
    }
    return options;
}

std::filesystem::path UserData() {
    const char *xdg = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
    if (xdg && *xdg) return std::filesystem::path(xdg) / "velmira2";
    return std::filesystem::path(home ? home : ".") / ".local/share/velmira2";
}

std::string DeviceLanguage() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        if (const char* value = std::getenv(name); value && *value) return value;
    }
    return "en";
}

// The player's folder, or under the agent one that goes with the run.
class DataFolder {
public:
    explicit DataFolder(const Options& options) : path(options.data) {
        if (path.empty() && options.isAgent) {
            std::string pattern = (std::filesystem::temp_directory_path() / "velmira2-XXXXXX").string();
            path = temporary = mkdtemp(pattern.data());
        }
        if (path.empty()) path = UserData();
        path = std::filesystem::absolute(path);
        std::error_code error;
        std::filesystem::create_directories(path, error);
        if (error) Log::Error("\"" + path.string() + "\" can't be made, nothing will be saved: " + error.message());
        Lock(options.window);
        Files::BeginRun(path);
    }
    ~DataFolder() {
        Files::Flush();
        std::error_code ignored;
        if (!temporary.empty()) std::filesystem::remove_all(temporary, ignored);
    }
    std::filesystem::path path;

private:
    // Two games would each write over what the other one saved.
    void Lock(const Window::Options& window) {
        lock.number = open((path / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
        if (!lock.IsOpen() || flock(lock.number, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
        const std::string sentence = window.title + " is already running.";
        if (!window.isHeadless) Window::Tell(window.title, sentence);
        throw std::runtime_error(sentence);
    }
    std::filesystem::path temporary;
    Descriptor lock{-1};
};

void RunByClock() {
    using Clock = std::chrono::steady_clock;
    auto last = Clock::now();
    while (Window::Poll() && !Application::IsQuitting()) {
        const auto now = Clock::now();
        const std::chrono::duration<double> passed = now - std::exchange(last, now);
        if (Window::IsPaused()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            continue;
        }
        RunFrame(passed.count());
        Window::Present();
        // The start goes from frame to frame with nothing to see, and what is loaded comes with a frame.
        if (!Velmira2::MineGameMain::EnterGame || Assets::IsBusy()) continue;
        std::this_thread::sleep_until(now + std::chrono::duration<double>(1.0 / Application::TargetFrameRate()));
    }
}

void RunByCommands() {
    GameFrame::MsgDispatcher::Watch([](const std::string& name, const Args& arguments) {
        std::string text = name;
        for (auto& argument : arguments) text += " " + GameFrame::TextForm(argument);
        Agent::Note("events", text);
    });
    Agent::SetHost(Host::Post);
    Agent::AddBusy(WebRequest::IsBusy, 2);
    RunAgent(std::cin, std::cout);
}

int Run(const Options& options) {
    Log::PrintInfos(false); // until the game knows whether somebody tests it
    const DataFolder data(options);
    auto& settings = Application::Get();
    settings.content = std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "content";
    settings.persistentData = data.path;
    settings.isAgent = options.isAgent;
    settings.product = options.window.title;
    settings.language = options.isAgent ? "en" : DeviceLanguage();
    if (options.isAgent) {
        Time::Simulate(std::chrono::sys_days(std::chrono::year(2025) / 6 / 1) + std::chrono::hours(10));
        Random::Seed(options.seed.value_or(1));
    } else if (options.seed) {
        Random::Seed(*options.seed);
    }
    Window::Open(options.window);
    if (const auto icon = Assets::BuiltIn<Texture>("icon")) Window::SetIcon(icon->GetPixels());
    if (!options.isAgent) Audio::Start();
    Velmira2::StartGame();
    if (VexSDK::SDKToolManager::IsPocoTestStatic()) settings.isAgent = true; // the host's tests play by commands
    Screen::SetDrawn(!settings.isAgent);
    if (settings.isAgent)
        RunByCommands();
    else
        RunByClock();
    World::Get().Quit();
    Window::Close();
    Audio::Stop();
    return 0;
}

} // namespace

int main(int count, char** words) {
    try {
        const int result = Run(Read(count, words));
        std::cout.flush();
        std::_Exit(result); // what is left of the scene goes with the process
    } catch (const std::exception& error) {
        std::cerr << "velmira2: " << error.what() << '\n';
        return 1;
    }
}
