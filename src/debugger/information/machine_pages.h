#pragma once
// What the machine is: for whoever asks why it runs differently there.

#include "debugger/information/information_window.h"
#include "engine/device/machine.h"

namespace CommonGameModule::Debugger {

class SystemInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override { return Sections(Machine::Read()); }
    static std::vector<InformationSection> Sections(const Machine& machine);
    static std::string GetBatteryLevelText(float level); // 0 to 1, below 0 when unknown
};

class ScreenInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override { return Sections(Display::Read()); }
    static std::vector<InformationSection> Sections(const Display& display);
};

class GraphicsInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override { return Sections(GraphicsCard::Read()); }
    static std::vector<InformationSection> Sections(const GraphicsCard& card);
    static std::string GetShaderModelText(int level); // 32: "Shader Model 3.2"
};

} // namespace CommonGameModule::Debugger
