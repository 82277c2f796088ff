#pragma once
// The tagged log: time, frame number and a coloured tag before every line. Ordinary lines pass the global switch and
// the tag mask, warnings the switch, errors always.

#include "engine/base/math.h"
#include "kernel/text/text_form.h"

#include <atomic>

namespace GameFrame {

enum class LogTAG : int {
    AssetBundles = 1 << 0,
    Audio = 1 << 1,
    Config = 1 << 2,
    GameModel = 1 << 3,
    Download = 1 << 4,
    Effect = 1 << 5,
    Fsm = 1 << 6,
    Lang = 1 << 7,
    NetWork = 1 << 8,
    Time = 1 << 9,
    UI = 1 << 10,
    Report = 1 << 11,
    IAP = 1 << 12,
    Login = 1 << 13,
    Patch = 1 << 14,
    SDK = 1 << 15,
    Ads = 1 << 16,
    GFDefault = 1 << 17,
    GameTAG1 = 1 << 18,
    GameTAG2 = 1 << 19,
    GameTAG3 = 1 << 20,
    GameTAG4 = 1 << 21,
    GameTAG5 = 1 << 22,
    GameTAG6 = 1 << 23,
    AssetBundlesDetailed = 1 << 24,
};

class CLog {
public:
    static inline std::atomic<bool> IsShowLog = true;
    static inline std::atomic<int> ActiveTags = 16777215; // all but AssetBundlesDetailed

    template <class... A> static void Log(const A&... arguments) { Tagged(LogTAG::GameTAG1, "", arguments...); }
    template <class... A> static void Log(LogTAG tag, const A&... arguments) { Tagged(tag, "", arguments...); }
    template <class... A> static void LogByColor(LogTAG tag, std::string_view color, const A&... arguments) {
        Tagged(tag, color, arguments...);
    }
    template <class... A> static void LogByColor(LogTAG tag, Color color, const A&... arguments) {
        Tagged(tag, Hex(color), arguments...);
    }
    template <class... A> static void LogByColor(Color color, const A&... arguments) {
        Tagged(LogTAG::GameTAG1, Hex(color), arguments...);
    }
    template <class... A> static void NetLog(const A&... arguments) { Tagged(LogTAG::NetWork, "D95BA5", arguments...); }
    template <class... A> static void IAPLog(const A&... arguments) { Tagged(LogTAG::IAP, "", arguments...); }
    template <class... A> static void LangLog(const A&... arguments) { Tagged(LogTAG::Lang, "", arguments...); }
    template <class... A> static void UILog(const A&... arguments) { Tagged(LogTAG::UI, "", arguments...); }
    template <class... A> static void FrameworkLog(const A&... arguments) {
        Tagged(LogTAG::GFDefault, "", arguments...);
    }
    template <class... A> static void SDKLog(const A&... arguments) { Tagged(LogTAG::SDK, "", arguments...); }
    template <class... A> static void AdsLog(const A&... arguments) { Tagged(LogTAG::Ads, "", arguments...); }
    template <class... A> static void ReportLog(const A&... arguments) {
        Tagged(LogTAG::Report, "00FF00", arguments...);
    }
    template <class... A> static void AssetBundlesLog(const A&... arguments) {
        Tagged(LogTAG::AssetBundles, "", arguments...);
    }
    template <class... A> static void DownloadLog(const A&... arguments) { Tagged(LogTAG::Download, "", arguments...); }
    template <class... A> static void AudioLog(const A&... arguments) { Tagged(LogTAG::Audio, "", arguments...); }
    template <class... A> static void EffectLog(const A&... arguments) { Tagged(LogTAG::Effect, "", arguments...); }
    template <class... A> static void GameModelLog(const A&... arguments) {
        Tagged(LogTAG::GameModel, "", arguments...);
    }
    template <class... A> static void PermissionLog(const A&... arguments) { // asks for four tags at once
        Tagged(LogTAG(23), "", arguments...);
    }
    template <class... A> static void Sys(const A&... arguments) {
        if (IsShowLog) Write("<color=#FF8000>[SYS:]" + ObjectsToString(arguments...) + "</color>");
    }
    template <class... A> static void LogProcedure(const A&... arguments) {
        if (IsShowLog) Write("<color=#4688BC>[Fsm:]" + ObjectsToString(arguments...) + "</color>");
    }
    template <class... A> static void Warning(const A&... arguments) {
        if (IsShowLog) WriteWarning(Prefix() + ObjectsToString(arguments...));
    }
    template <class... A> static void Error(const A&... arguments) {
        WriteError(Prefix() + ObjectsToString(arguments...));
    }

    static void SetIsShowLog(bool isShown);
    static void ActiveLogTag(LogTAG mask) { ActiveTags = int(mask); }
    static void SetMainThread(); // the calling one: its lines carry the frame number

    template <class... A> static std::string ObjectsToString(const A&... arguments) {
        std::string text;
        ((text += TextForm(arguments), text += ", "), ...);
        return text.substr(0, text.size() - (sizeof...(A) ? 2 : 0));
    }

private:
    template <class... A> static void Tagged(LogTAG tag, std::string_view color, const A&... arguments) {
        if (!IsShowLog || (ActiveTags & int(tag)) != int(tag)) return;
        WriteTagged(tag, color, ObjectsToString(arguments...));
    }
    static void WriteTagged(LogTAG tag, std::string_view color, const std::string& text);
    static std::string Prefix();
    static std::string Hex(Color color);
    static void Write(const std::string& line);
    static void WriteWarning(const std::string& line);
    static void WriteError(const std::string& line);
};

} // namespace GameFrame
