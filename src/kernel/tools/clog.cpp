#include "kernel/tools/clog.h"

#include "engine/system/log.h"
#include "engine/system/time.h"

#include <fmt/format.h>

#include <thread>

namespace GameFrame {

namespace {
std::atomic<std::thread::id> mainThread;

// By bit.
constexpr const char* TagNames[] = {"AssetBundles", "Audio",    "Config",    "GameModel", "Download",
                                    "Effect",       "Fsm",      "Lang",      "NetWork",   "Time",
                                    "UI",           "Report",   "IAP",       "Login",     "Patch",
                                    "SDK",          "Ads",      "GFDefault", "GameTAG1",  "GameTAG2",
                                    "GameTAG3",     "GameTAG4", "GameTAG5",  "GameTAG6",  "AssetBundlesDetailed"};

std::string TagText(LogTAG tag) {
    std::string text;
    for (size_t bit = 0; bit < std::size(TagNames); ++bit) {
        if (int(tag) >> bit & 1) text += (text.empty() ? "" : ", ") + std::string(TagNames[bit]);
    }
    return text;
}
} // namespace

void CLog::SetMainThread() { mainThread = std::this_thread::get_id(); }

std::string CLog::Prefix() {
    using namespace std::chrono;
    const auto now = Time::Local().time_since_epoch() % days(1);
    const hh_mm_ss time(duration_cast<milliseconds>(now));
    const bool isMain = mainThread.load() == std::this_thread::get_id();
    return fmt::format("[{:02}:{:02}:{:02}:{:03}-{}]", time.hours().count(), time.minutes().count(),
                       time.seconds().count(), time.subseconds().count(), isMain ? std::to_string(Time::Frame()) : "");
}

std::string CLog::Hex(Color color) {
    auto byte = [](float part) { return int(std::nearbyint(std::clamp(part, 0.0f, 1.0f) * 255)); };
    return fmt::format("{:02X}{:02X}{:02X}", byte(color.r), byte(color.g), byte(color.b));
}

void CLog::WriteTagged(LogTAG tag, std::string_view color, const std::string& text) {
    if (color.empty())
        Write(fmt::format("{}<color=#F1EB0C>[{}:] </color>{}", Prefix(), TagText(tag), text));
    else
        Write(fmt::format("{}<color=#{}>[{}:]{}</color>", Prefix(), color, TagText(tag), text));
}

void CLog::Write(const std::string& line) { Engine::Log::Info(line); }
void CLog::WriteWarning(const std::string& line) { Engine::Log::Warning(line); }
void CLog::WriteError(const std::string& line) { Engine::Log::Error(line); }

void CLog::SetIsShowLog(bool isShown) {
    Write(isShown ? "开启日志" : "关闭日志");
    IsShowLog = isShown;
}

} // namespace GameFrame
