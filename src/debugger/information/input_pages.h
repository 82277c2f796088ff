#pragma once
// What the game is told by fingers, keys and sensors. Three sensors can be switched.

#include "debugger/information/information_window.h"
#include "engine/widgets/input.h"

namespace CommonGameModule::Debugger {

class InputSummaryInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;
};

class InputTouchInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;
};

class InputLocationInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;

protected:
    bool DrawControls() override;
};

class InputAccelerationInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;
};

class InputGyroscopeInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;

protected:
    bool DrawControls() override;
};

class InputCompassInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;

protected:
    bool DrawControls() override;
};

} // namespace CommonGameModule::Debugger
