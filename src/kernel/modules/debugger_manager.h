#pragma once
// The diagnostic windows, in groups addressed by "/"-separated paths like "Information/System". The selected window of
// each group is entered, stepped and left; the diagnostic screen draws them.

#include "engine/base/type.h"
#include "engine/base/value.h"

namespace GameFrame {

class IDebuggerWindow : public Counted {
public:
    SHARED_TYPE(IDebuggerWindow, Counted)
    virtual void Initialize(const Args& arguments) {}
    virtual void Shutdown() {}
    virtual void OnEnter() {}
    virtual void OnLeave() {}
    virtual void OnUpdate(float frameTime, float unscaledFrameTime) {}
    virtual void OnDraw() {}
};

class DebuggerWindowGroup : public IDebuggerWindow {
public:
    SHARED_TYPE(DebuggerWindowGroup, IDebuggerWindow)
    int SelectedIndex = 0; // may point past the end: then nothing is selected

    int DebuggerWindowCount() const { return int(windows.size()); }
    Ptr<IDebuggerWindow> SelectedWindow() const;
    std::vector<std::string> GetDebuggerWindowNames() const;

    // A "/" at the end belongs to the name.
    void RegisterDebuggerWindow(const std::string& path, Ptr<IDebuggerWindow> window);
    bool UnregisterDebuggerWindow(const std::string& path); // leaves the selected index as it is
    Ptr<IDebuggerWindow> GetDebuggerWindow(const std::string& path) const;
    bool SelectDebuggerWindow(const std::string& path);

    void Shutdown() override;
    void OnEnter() override;
    void OnLeave() override;
    void OnUpdate(float frameTime, float unscaledFrameTime) override;

private:
    using Entry = std::pair<std::string, Ptr<IDebuggerWindow>>;
    int IndexOf(const std::string& name) const; // -1 without one
    Ptr<DebuggerWindowGroup> Group(const std::string& name) const;
    std::vector<Entry> windows;
};

class DebuggerManager {
public:
    bool ActiveWindow = false;
    Ptr<DebuggerWindowGroup> DebuggerWindowRoot() const { return root; }

    void RegisterDebuggerWindow(const std::string& path, Ptr<IDebuggerWindow> window, const Args& arguments = {});
    bool UnregisterDebuggerWindow(const std::string& path) { return root->UnregisterDebuggerWindow(path); }
    Ptr<IDebuggerWindow> GetDebuggerWindow(const std::string& path) const { return root->GetDebuggerWindow(path); }
    bool SelectDebuggerWindow(const std::string& path) { return root->SelectDebuggerWindow(path); }
    void Update(float frameTime, float unscaledFrameTime);
    void Shutdown();

private:
    Ptr<DebuggerWindowGroup> root = New<DebuggerWindowGroup>();
};

} // namespace GameFrame
