/*
 * Keeps the windows as a tree. A call with a path takes off the first part, finds that entry in
 * its group and hands the rest to the child group, until a single name is left. Enter, leave and
 * update follow the selected window of each group downwards, while Shutdown reaches every window.
 * DebuggerManager owns the root and steps it only while ActiveWindow is set.
 */
#include "kernel/modules/debugger_manager.h"

#include "kernel/tools/game_frame_exception.h"

namespace GameFrame {

DEFINE_TYPE(IDebuggerWindow)
DEFINE_TYPE(DebuggerWindowGroup)

namespace {

// "Information/System" is the group "Information" and the rest. A name alone has no rest.
std::pair<std::string, std::string> Split(const std::string& path) {
    // Only the first slash splits: "Information/System/Memory" gives "Information" and
    // "System/Memory", and the next group splits the rest. "Information/" has nothing after its
    // slash and stays whole.
    const size_t slash = path.find('/');
    if (slash == std::string::npos || slash + 1 == path.size()) return {path, ""};
    return {path.substr(0, slash), path.substr(slash + 1)};
}

} // namespace

int DebuggerWindowGroup::IndexOf(const std::string& name) const {
    const auto found = std::find_if(windows.begin(), windows.end(), [&](auto& entry) { return entry.first == name; });
    return found == windows.end() ? -1 : int(found - windows.begin());
}

// Nothing for a name without an entry.
Ptr<DebuggerWindowGroup> DebuggerWindowGroup::Group(const std::string& name) const {
    const int index = IndexOf(name);
    if (index < 0) return nullptr;
    auto group = windows[size_t(index)].second.As<DebuggerWindowGroup>();
    // A path that leads through a plain window therefore throws in the lookups too, where an
    // unknown name just gives nothing or false.
    if (!group) throw GameFrameException("Debugger window '" + name + "' is no group.");
    return group;
}

Ptr<IDebuggerWindow> DebuggerWindowGroup::SelectedWindow() const {
    // Checked on each read, because removing windows doesn't adjust the index: with index 2 and
    // two windows left, nothing is selected.
    const bool isThere = SelectedIndex >= 0 && SelectedIndex < int(windows.size());
    return isThere ? windows[size_t(SelectedIndex)].second : nullptr;
}

std::vector<std::string> DebuggerWindowGroup::GetDebuggerWindowNames() const {
    std::vector<std::string> names;
    for (auto& [name, window] : windows) names.push_back(name);
    return names;
}

void DebuggerWindowGroup::RegisterDebuggerWindow(const std::string& path, Ptr<IDebuggerWindow> window) {
    if (path.empty()) throw GameFrameException("Path is invalid.");
    const auto [name, rest] = Split(path);
    const int index = IndexOf(name);
    if (rest.empty()) {
        if (index >= 0) throw GameFrameException("Debugger window has been registered.");
        windows.emplace_back(name, window);
        return;
    }
    if (index >= 0 && !windows[size_t(index)].second.As<DebuggerWindowGroup>()) {
        throw GameFrameException("Debugger window has been registered, can not create debugger window group.");
    }
    // Groups arise on demand: the first "Information/System" creates "Information" here, then
    // registers "System" inside it.
    if (index < 0) windows.emplace_back(name, New<DebuggerWindowGroup>());
    Group(name)->RegisterDebuggerWindow(rest, window);
}

bool DebuggerWindowGroup::UnregisterDebuggerWindow(const std::string& path) {
    const auto [name, rest] = Split(path);
    if (!rest.empty()) {
        const auto group = Group(name);
        return group && group->UnregisterDebuggerWindow(rest);
    }
    const int index = IndexOf(name);
    if (index < 0) return false;
    // This copy keeps the window alive after the erase. It leaves the list before its Shutdown, so
    // it can no longer be found by then.
    const auto window = windows[size_t(index)].second;
    windows.erase(windows.begin() + index);
    window->Shutdown();
    return true;
}

Ptr<IDebuggerWindow> DebuggerWindowGroup::GetDebuggerWindow(const std::string& path) const {
    const auto [name, rest] = Split(path);
    if (!rest.empty()) {
        const auto group = Group(name);
        return group ? group->GetDebuggerWindow(rest) : nullptr;
    }
    const int index = IndexOf(name);
    return index < 0 ? nullptr : windows[size_t(index)].second;
}

bool DebuggerWindowGroup::SelectDebuggerWindow(const std::string& path) {
    const auto [name, rest] = Split(path);
    const int index = IndexOf(name);
    if (index < 0) return false;
    // Changes the index only, without OnEnter or OnLeave. The change stays even if the rest of the
    // path isn't found and the result is false.
    SelectedIndex = index;
    return rest.empty() || Group(name)->SelectDebuggerWindow(rest);
}

void DebuggerWindowGroup::Shutdown() {
    // The list is emptied first, so a window that calls back sees an empty group and a second
    // Shutdown finds nothing to do.
    for (auto& [name, window] : std::exchange(windows, {})) window->Shutdown();
}
void DebuggerWindowGroup::OnEnter() {
    if (const auto window = SelectedWindow()) window->OnEnter();
}
void DebuggerWindowGroup::OnLeave() {
    if (const auto window = SelectedWindow()) window->OnLeave();
}
void DebuggerWindowGroup::OnUpdate(float frameTime, float unscaledFrameTime) {
    if (const auto window = SelectedWindow()) window->OnUpdate(frameTime, unscaledFrameTime);
}

void DebuggerManager::RegisterDebuggerWindow(const std::string& path, Ptr<IDebuggerWindow> window,
                                             const Args& arguments) {
    if (path.empty()) throw GameFrameException("Path is invalid.");
    if (!window) throw GameFrameException("Debugger window is invalid.");
    // Registering comes first: a path that is taken throws before the window is initialised.
    root->RegisterDebuggerWindow(path, window);
    window->Initialize(arguments);
}

void DebuggerManager::Update(float frameTime, float unscaledFrameTime) {
    if (ActiveWindow) root->OnUpdate(frameTime, unscaledFrameTime);
}

void DebuggerManager::Shutdown() {
    ActiveWindow = false;
    root->Shutdown();
}

} // namespace GameFrame
