#include "debugger/information/input_pages.h"

#include "debugger/windows/widgets.h"
#include "engine/widgets/sensors.h"

namespace CommonGameModule::Debugger {

using GameFrame::Format, GameFrame::TextForm;

namespace {

std::string Joined(const std::vector<std::string>& texts) {
    std::string all;
    for (auto& text : texts) all += (all.empty() ? "" : "; ") + text;
    return all;
}

// "Enable" and "Disable": which of them was pressed.
std::optional<bool> SensorButtons() {
    std::optional<bool> wanted;
    const float half = (ImGui::GetContentRegionAvail().x - ImGui::GetStyle().ItemSpacing.x) / 2;
    if (Button("Enable", {half, 30})) wanted = true;
    ImGui::SameLine();
    if (Button("Disable", {half, 30})) wanted = false;
    return wanted;
}

} // namespace

std::vector<InformationSection> InputSummaryInformationWindow::Sections() const {
    return {{"Input Summary Information",
             {{"Back Button Leaves App", "False"},
              {"Device Orientation", Unavailable},
              {"Mouse Present", TextForm(Input::IsMousePresent())},
              {"Mouse Position", TextOf(Vec3(Input::PointerPosition()))},
              {"Mouse Scroll Delta", TextOf(Vec2{0, Input::ScrollDelta()})},
              {"Any Key", TextForm(Input::IsAnyKeyDown())},
              {"Any Key Down", TextForm(Input::WentAnyKeyDown())},
              {"Input String", Input::TypedText()},
              {"IME Is Selected", "False"},
              {"IME Composition Mode", Unavailable},
              {"Compensate Sensors", "False"},
              {"Composition Cursor Position", Unavailable},
              {"Composition String", Unavailable}}}};
}

std::vector<InformationSection> InputTouchInformationWindow::Sections() const {
    std::vector<std::string> touches;
    for (auto& touch : Input::Touches()) {
        const std::string position = TextOf(touch.position); // nobody changes it on its way
        touches.push_back(
            Format("{0}, {1}, {2}, {3}, {4}", position, TextOf(touch.delta), position, touch.pressure, touch.phase));
    }
    return {{"Input Touch Information",
             {{"Touch Supported", TextForm(Input::IsTouchSupported())},
              {"Touch Pressure Supported", "False"},
              {"Stylus Touch Supported", "False"},
              {"Simulate Mouse With Touches", "True"},
              {"Multi Touch Enabled", "True"},
              {"Touch Count", TextForm(touches.size())},
              {"Touches", Joined(touches)}}}};
}

// Sensors

bool InputLocationInformationWindow::DrawControls() {
    const auto wanted = SensorButtons();
    auto& location = Sensors::Get().location;
    if (wanted) *wanted ? location.Start() : location.Stop();
    return wanted.has_value();
}

std::vector<InformationSection> InputLocationInformationWindow::Sections() const {
    const auto& location = Sensors::Get().location;
    InformationSection section{
        "Input Location Information",
        {{"Is Enabled By User", TextForm(location.isAllowed)}, {"Status", TextForm(location.status)}}};
    if (location.status == Sensors::Status::Running) {
        section.rows.insert(section.rows.end(), {{"Horizontal Accuracy", TextForm(location.horizontalAccuracy)},
                                                 {"Vertical Accuracy", TextForm(location.verticalAccuracy)},
                                                 {"Longitude", TextForm(location.longitude)},
                                                 {"Latitude", TextForm(location.latitude)},
                                                 {"Altitude", TextForm(location.altitude)},
                                                 {"Timestamp", TextForm(location.timestamp)}});
    }
    return {section};
}

std::vector<InformationSection> InputAccelerationInformationWindow::Sections() const {
    const auto& sensors = Sensors::Get();
    std::vector<std::string> events;
    for (auto& event : sensors.accelerations)
        events.push_back(Format("{0}, {1}", TextOf(event.acceleration), event.seconds));
    return {{"Input Acceleration Information",
             {{"Acceleration", TextOf(sensors.acceleration)},
              {"Acceleration Event Count", TextForm(events.size())},
              {"Acceleration Events", Joined(events)}}}};
}

bool InputGyroscopeInformationWindow::DrawControls() {
    const auto wanted = SensorButtons();
    if (wanted) Sensors::Get().gyroscope.Enable(*wanted);
    return wanted.has_value();
}

std::vector<InformationSection> InputGyroscopeInformationWindow::Sections() const {
    const auto& gyroscope = Sensors::Get().gyroscope;
    InformationSection section{"Input Gyroscope Information", {{"Enabled", TextForm(gyroscope.IsEnabled())}}};
    if (gyroscope.IsEnabled()) {
        section.rows.insert(section.rows.end(), {{"Update Interval", TextForm(gyroscope.interval)},
                                                 {"Attitude", TextOf(gyroscope.attitude.Euler())},
                                                 {"Gravity", TextOf(gyroscope.gravity)},
                                                 {"Rotation Rate", TextOf(gyroscope.rotationRate)},
                                                 {"Rotation Rate Unbiased", TextOf(gyroscope.unbiasedRotationRate)},
                                                 {"User Acceleration", TextOf(gyroscope.userAcceleration)}});
    }
    return {section};
}

bool InputCompassInformationWindow::DrawControls() {
    const auto wanted = SensorButtons();
    if (wanted) Sensors::Get().compass.Enable(*wanted);
    return wanted.has_value();
}

std::vector<InformationSection> InputCompassInformationWindow::Sections() const {
    const auto& compass = Sensors::Get().compass;
    InformationSection section{"Input Compass Information", {{"Enabled", TextForm(compass.IsEnabled())}}};
    if (compass.IsEnabled()) {
        section.rows.insert(section.rows.end(), {{"Heading Accuracy", TextForm(compass.accuracy)},
                                                 {"Magnetic Heading", TextForm(compass.magneticHeading)},
                                                 {"Raw Vector", TextOf(compass.raw)},
                                                 {"Timestamp", TextForm(compass.timestamp)},
                                                 {"True Heading", TextForm(compass.trueHeading)}});
    }
    return {section};
}

} // namespace CommonGameModule::Debugger
