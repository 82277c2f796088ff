#include "debugger/information/machine_pages.h"

#include "engine/sound/audio.h"
#include "engine/system/application.h"
#include "kernel/services.h"
#include "kernel/tools/utils.h"

#include <fmt/format.h>

namespace CommonGameModule::Debugger {

using GameFrame::TextForm;

// System

std::string SystemInformationWindow::GetBatteryLevelText(float level) {
    return level < 0 ? Unavailable : fmt::format("{:.0f}%", level * 100);
}

std::vector<InformationSection> SystemInformationWindow::Sections(const Machine& machine) {
    constexpr const char* power[] = {Unavailable, "Discharging", "No Battery", "Charging", "Full"};
    return {{"System Information",
             {{"Device Unique ID", OrUnavailable(GameFrame::Services::Sdk().DeviceId())},
              {"Device Name", OrUnavailable(machine.name)},
              {"Device Type", "Desktop"},
              {"Device Model", OrUnavailable(machine.model)},
              {"Processor Type", OrUnavailable(machine.processor)},
              {"Processor Count", PositiveOrUnavailable(machine.processors)},
              {"Processor Frequency", PositiveOrUnavailable(machine.megahertz, " MHz")},
              {"System Memory Size", PositiveOrUnavailable(machine.megabytes, " MB")},
              {"Operating System Family", "Linux"},
              {"Operating System", OrUnavailable(machine.system)},
              {"Battery Status", power[int(machine.power)]},
              {"Battery Level", GetBatteryLevelText(machine.battery)},
              {"Supports Audio", TextForm(Audio::Device() != 0)},
              {"Supports Location Service", "False"},
              {"Supports Accelerometer", "False"},
              {"Supports Gyroscope", "False"},
              {"Supports Vibration", "False"}}}};
}

// Screen

namespace {

std::string GetResolutionText(const DisplayMode& mode) {
    return fmt::format("{} x {} @ {}Hz", mode.width, mode.height, mode.rate);
}

std::string GetResolutionsText(const std::vector<DisplayMode>& modes) {
    std::string text;
    for (auto& mode : modes) text += (text.empty() ? "" : "; ") + GetResolutionText(mode);
    return text;
}

std::string LengthText(float pixels) {
    using namespace GameFrame::Utility::Converter;
    return fmt::format("{} px / {:.2f} in / {:.2f} cm", int(pixels), GetInchesFromPixels(pixels),
                       GetCentimetersFromPixels(pixels));
}

} // namespace

std::vector<InformationSection> ScreenInformationWindow::Sections(const Display& display) {
    const Vec2 screen = Application::ScreenSize();
    const float dpi = Application::ScreenDpi();
    return {{"Screen Information",
             {{"Current Resolution", display.current ? GetResolutionText(*display.current) : Unavailable},
              {"Screen Width", LengthText(screen.x)},
              {"Screen Height", LengthText(screen.y)},
              {"Screen DPI", dpi > 0 ? fmt::format("{:.2f}", dpi) : Unavailable},
              {"Screen Orientation", screen.x > screen.y ? "Landscape" : "Portrait"},
              {"Is Full Screen", "False"},
              {"Full Screen Mode", "Windowed"},
              {"Sleep Timeout", display.mayBlank ? "System Setting" : "Never Sleep"},
              {"Brightness", Unavailable},
              {"Cursor Visible", TextForm(display.hasCursor)},
              {"Cursor Lock State", "None"},
              {"Auto Landscape Left", "False"},
              {"Auto Landscape Right", "False"},
              {"Auto Portrait", "False"},
              {"Auto Portrait Upside Down", "False"},
              {"Safe Area", TextOf(Rect{0, 0, screen.x, screen.y})},
              {"Cutouts", ""},
              {"Support Resolutions", OrUnavailable(GetResolutionsText(display.modes))}}}};
}

// Graphics

std::string GraphicsInformationWindow::GetShaderModelText(int level) {
    return fmt::format("Shader Model {}.{}", level / 10, level % 10);
}

std::vector<InformationSection> GraphicsInformationWindow::Sections(const GraphicsCard& card) {
    auto has = [&](std::initializer_list<const char*> extensions) {
        return std::ranges::any_of(extensions, [&](auto* name) { return card.extensions.contains(name); });
    };
    const bool is30 = card.Has(3, 0), is31 = card.Has(3, 1), is32 = card.Has(3, 2);
    const bool copies = is32 || has({"GL_EXT_copy_image", "GL_OES_copy_image"});
    const bool cubeArrays = is32 || has({"GL_EXT_texture_cube_map_array", "GL_OES_texture_cube_map_array"});
    const bool separateBlend = is32 || has({"GL_EXT_draw_buffers_indexed", "GL_OES_draw_buffers_indexed"});
    const std::string no = TextForm(false), from30 = TextForm(is30);
    return {{"Graphics Information",
             {{"Device ID", Unavailable},
              {"Device Name", OrUnavailable(card.name)},
              {"Device Vendor ID", Unavailable},
              {"Device Vendor", OrUnavailable(card.vendor)},
              {"Device Type", "OpenGL ES"},
              {"Device Version", OrUnavailable(card.version)},
              {"Memory Size", Unavailable},
              {"Multi Threaded", no},
              {"Shader Level", is30 ? GetShaderModelText(10 * card.major + card.minor) : Unavailable},
              {"Global Maximum LOD", Unavailable},
              {"Global Render Pipeline", ""},
              {"Active Tier", Unavailable},
              {"Active Color Gamut", "sRGB"},
              {"Preserve Frame Buffer Alpha", no},
              {"NPOT Support", "Full"},
              {"Max Texture Size", PositiveOrUnavailable(card.largestTexture)},
              {"Supported Render Target Count", PositiveOrUnavailable(card.targets)},
              {"Copy Texture Support", copies ? "Full" : "None"},
              {"Uses Reversed ZBuffer", no},
              {"Max Cubemap Size", PositiveOrUnavailable(card.largestCube)},
              {"Graphics UV Starts At Top", no},
              {"Min Constant Buffer Offset Alignment", from30},
              {"Has Hidden Surface Removal On GPU", no},
              {"Has Dynamic Uniform Array Indexing In Fragment Shaders", from30},
              {"Has Mip Max Level", from30},
              {"Supports Sparse Textures", TextForm(has({"GL_EXT_sparse_texture"}))},
              {"Supports 3D Textures", from30},
              {"Supports Shadows", from30},
              {"Supports Raw Shadow Depth Sampling", from30},
              {"Supports Compute Shader", TextForm(is31)},
              {"Supports Instancing", from30},
              {"Supports 2D Array Textures", from30},
              {"Supports Motion Vectors", no},
              {"Supports Cubemap Array Textures", TextForm(cubeArrays)},
              {"Supports 3D Render Textures", from30},
              {"Supports Texture Wrap Mirror Once", has({"GL_EXT_texture_mirror_clamp_to_edge"}) ? "1" : "0"},
              {"Supports Graphics Fence", from30},
              {"Supports Async Compute", no},
              {"Supports Multisampled Textures", is31 ? "1" : "0"},
              {"Supports Async GPU Readback", from30},
              {"Supports 32bits Index Buffer", from30},
              {"Supports Hardware Quad Topology", no},
              {"Supports Mip Streaming", no},
              {"Supports Multisample Auto Resolve", no},
              {"Supports Separated Render Targets Blend", TextForm(separateBlend)},
              {"Supports Set Constant Buffer", from30}}}};
}

} // namespace CommonGameModule::Debugger
