#include "debugger/information/program_pages.h"

#include "debugger/windows/widgets.h"
#include "engine/content/scenes.h"
#include "engine/device/machine.h"
#include "engine/device/window.h"
#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/system/time.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "kernel/services.h"

#include <filesystem>

namespace CommonGameModule::Debugger {

using GameFrame::Services::Sdk, GameFrame::TextForm;

std::vector<InformationSection> EnvironmentInformationWindow::Sections() const {
    return {{"Environment Information",
             {{"Product Name", OrUnavailable(Application::Get().product)},
              {"Company Name", Unavailable},
              {"Game Identifier", OrUnavailable(Sdk().PackageName())},
              {"正式包：", TextForm(GameFrame::GlobalData::IsReleaseVersion())},
              {"资源是否加密：", "是"},
              {"发布渠道：", TextForm(GameFrame::AppSetting::EPlatformType)},
              {"Application Version", OrUnavailable(Sdk().VersionName())},
              {"Engine Version", OrUnavailable(Sdk().VersionName())}, // it is part of the application
              {"Platform", TextForm(Application::RunningPlatform())},
              {"System Language", OrUnavailable(Application::Get().language)},
              {"Cloud Project Id", Unavailable},
              {"Build Guid", OrUnavailable(BuildId())},
              {"Target Frame Rate", TextForm(Application::TargetFrameRate())},
              {"Internet Reachability", Sdk().GetNetworkingState() == 0 ? "Not Reachable" : "Reachable"},
              {"Background Loading Priority", Unavailable},
              {"Is Playing", "True"},
              {"Splash Screen Is Finished", "True"},
              {"Run In Background", "True"},
              {"Install Name", Unavailable},
              {"Install Mode", Unavailable},
              {"Sandbox Type", Unavailable},
              {"Is Mobile Platform", TextForm(Application::IsPhone())},
              {"Is Console Platform", "False"},
              {"Is Editor", TextForm(Application::IsEditor())},
              {"Is Focused", TextForm(World::Get().HasFocus())},
              {"Is Batch Mode", TextForm(Window::IsHeadless())}}}};
}

std::vector<InformationSection> SceneInformationWindow::Sections() const {
    const std::string& active = Scenes::ActiveName();
    const auto builtIn = Scenes::BuiltIn();
    const auto found = std::ranges::find(builtIn, active);
    const auto roots = World::Get().Roots();
    return {{"Scene Information",
             {{"Scene Count", TextForm(Scenes::Count())},
              {"Scene Count In Build Settings", TextForm(builtIn.size())},
              {"Active Scene Name", active},
              {"Active Scene Path", "scenes/" + active},
              {"Active Scene Build Index", TextForm(found == builtIn.end() ? -1 : found - builtIn.begin())},
              {"Active Scene Is Dirty", "False"},
              {"Active Scene Is Loaded", "True"},
              {"Active Scene Is Valid", "True"},
              {"Active Scene Root Count",
               TextForm(std::ranges::count_if(roots, [&](auto& root) { return root->SceneName() == active; }))}}}};
}

std::vector<InformationSection> PathInformationWindow::Sections() const {
    std::error_code error;
    return {{"Path Information",
             {{"Data Path", Application::DataPath()},
              {"Persistent Data Path", Application::PersistentDataPath()},
              {"Streaming Assets Path", Application::StreamingAssetsPath()},
              {"Temporary Cache Path", OrUnavailable(std::filesystem::temp_directory_path(error).string())},
              {"Console Log Path", "stderr"}}}};
}

std::string TimeInformationWindow::GetTimeScaleText(float scale) {
    const char* word = scale <= 0 ? "Pause" : scale < 1 ? "Slower" : scale > 1 ? "Faster" : "Normal";
    return TextForm(scale) + " [" + word + "]";
}

std::vector<InformationSection> TimeInformationWindow::Sections() const {
    return {{"Time Information",
             {{"Time Scale", GetTimeScaleText(Time::Scale())},
              {"Realtime Since Startup", TextForm(float(Time::Real()))},
              {"Time Since Level Load", TextForm(float(Scenes::SinceLoad()))},
              {"Time", TextForm(float(Time::Now()))},
              {"Fixed Time", TextForm(float(World::Get().FixedSteps()) * Time::FixedDelta)},
              {"Unscaled Time", TextForm(float(Time::Unscaled()))},
              {"Fixed Unscaled Time", Unavailable},
              {"Delta Time", TextForm(Time::Delta())},
              {"Fixed Delta Time", TextForm(Time::FixedDelta)},
              {"Unscaled Delta Time", TextForm(Time::UnscaledDelta())},
              {"Fixed Unscaled Delta Time", Unavailable},
              {"Smooth Delta Time", Unavailable},
              {"Maximum Delta Time", Unavailable},
              {"Maximum Particle Delta Time", Unavailable},
              {"Frame Count", TextForm(Time::Frame())},
              {"Rendered Frame Count", TextForm(Window::DrawnFrames())},
              {"Capture Framerate", Unavailable},
              {"Capture Delta Time", Unavailable},
              {"In Fixed Time Step", "False"}}}};
}

// Quality

bool QualityInformationWindow::DrawControls() {
    DrawLabelRow("Current Quality Level", Unavailable);
    Toggle("Apply expensive changes on quality level change.", applyExpensiveChanges);
    return false;
}

std::vector<InformationSection> QualityInformationWindow::Sections() const {
    const std::string no = "False";
    return {{"Quality Level", {}},
            {"Rendering Information",
             {{"Active Color Space", "Gamma"},
              {"Desired Color Space", "Gamma"},
              {"Max Queued Frames", Unavailable},
              {"Pixel Light Count", Unavailable},
              {"Master Texture Limit", Unavailable},
              {"Anisotropic Filtering", Unavailable},
              {"Anti Aliasing", "0"}, // some is asked for, but nothing is multisampled
              {"Soft Particles", no},
              {"Soft Vegetation", no},
              {"Realtime Reflection Probes", no},
              {"Billboards Face Camera Position", no},
              {"Resolution Scaling Fixed DPI Factor", Unavailable},
              {"Texture Streaming Enabled", no},
              {"Texture Streaming Add All Cameras", no},
              {"Texture Streaming Memory Budget", Unavailable},
              {"Texture Streaming Renderers Per Frame", Unavailable},
              {"Texture Streaming Max Level Reduction", Unavailable},
              {"Texture Streaming Max File IO Requests", Unavailable}}},
            {"Shadows Information",
             {{"Shadowmask Mode", Unavailable},
              {"Shadow Quality", Unavailable},
              {"Shadow Resolution", Unavailable},
              {"Shadow Projection", Unavailable},
              {"Shadow Distance", Unavailable},
              {"Shadow Near Plane Offset", Unavailable},
              {"Shadow Cascades", Unavailable},
              {"Shadow Cascade 2 Split", Unavailable},
              {"Shadow Cascade 4 Split", Unavailable}}},
            {"Other Information",
             {{"Skin Weights", Unavailable},
              {"VSync Count", TextForm(Display::Read().swapInterval)},
              {"LOD Bias", Unavailable},
              {"Maximum LOD Level", Unavailable},
              {"Particle Raycast Budget", Unavailable},
              {"Async Upload Time Slice", Unavailable},
              {"Async Upload Buffer Size", Unavailable},
              {"Async Upload Persistent Buffer", no}}}};
}

std::vector<InformationSection> WebPlayerInformationWindow::Sections() const {
    return {{"Web Player Information", {{"Absolute URL", Unavailable}}}};
}

std::vector<InformationSection> ProfilerInformationWindow::Sections() const {
    int64_t onCard = 0;
    for (auto& asset : Asset::All()) {
        if (const auto texture = asset.As<Texture>()) onCard += int64_t(texture->Bytes());
    }
    const HeapUse heap = HeapUse::Read();
    return {{"Profiler Information",
             {{"Supported", "False"},
              {"Enabled", "False"},
              {"Enable Binary Log", "False"},
              {"Area Count", "0"},
              {"Max Used Memory", Unavailable},
              {"Managed Used Size", Unavailable},
              {"Managed Heap Size", Unavailable},
              {"Used Heap Size", FormatByteLength(heap.used)},
              {"Total Allocated Memory", FormatByteLength(heap.used)},
              {"Total Reserved Memory", FormatByteLength(heap.reserved)},
              {"Total Unused Reserved Memory", FormatByteLength(heap.unused)},
              {"Allocated Memory For Graphics Driver", FormatByteLength(onCard)},
              {"Temp Allocator Size", Unavailable}}}};
}

} // namespace CommonGameModule::Debugger
