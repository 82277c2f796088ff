#pragma once
// What the program is, and how it stands.

#include "debugger/information/information_window.h"

namespace CommonGameModule::Debugger {

class EnvironmentInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;
};

class SceneInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;
};

class PathInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;
};

class TimeInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;
    static std::string GetTimeScaleText(float scale); // "0.5 [Slower]"
};

// The engine has no levels of quality: what would follow from one is unavailable, too.
class QualityInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;

protected:
    bool DrawControls() override;

private:
    bool applyExpensiveChanges = false;
};

class WebPlayerInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;
};

class ProfilerInformationWindow : public InformationWindow {
public:
    std::vector<InformationSection> Sections() const override;
};

} // namespace CommonGameModule::Debugger
