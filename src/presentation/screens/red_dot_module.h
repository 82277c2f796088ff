#pragma once
// Red dots: the badges that tell of something new behind a button. A trigger decides whether the dot of its type shows;
// a view lists types and shows its badge while any of them says yes.

#include "engine/scene/component.h"
#include "kernel/modules/game_frame_module.h"

#include <map>

namespace GameFrame {

struct RedDotArgsBase {
    virtual ~RedDotArgsBase() = default;
};

// What a trigger's class carries: static std::vector<std::any> Attributes() { return {RedDotTrigger{"Game", 3}}; }
struct RedDotTrigger {
    std::string GameName;
    int RedDotType = 0;
};

class RedDotTriggerBase : public Counted {
public:
    SHARED_TYPE(RedDotTriggerBase, Counted)
    virtual bool ShowRedDot(const RedDotArgsBase* arguments) { return false; }
};

class RedDotItemBase : public Component {
public:
    SHARED_TYPE(RedDotItemBase, Component)
    std::vector<int> redDotTypes;
    bool isShowing = false;

    void CheckRedDot(); // refreshes whatever the state was
    void OnCreate() override;
    void OnStart() override { CheckRedDot(); }
    void OnDestroy() override;

protected:
    friend class RedDotModule;
    virtual void SaveRedDotTyoes() = 0; // fills redDotTypes
    virtual void RefreshRedDot(bool show) = 0;
};

class RedDotModule : public GameFrameModule {
public:
    SHARED_TYPE(RedDotModule, GameFrameModule)
    int Priority() const override { return ModulePriority::RedDotModule; }
    void OnModuleInit(const Args&) override;
    void OnModuleStart() override; // finds the triggers of the running game
    void OnModuleUpdate(float, float) override {}
    void OnModuleShutdown() override {}

    // The data behind a type has changed: the views whose state changes with it are refreshed.
    void NotifyAll(int redDotType, const RedDotArgsBase* arguments = nullptr);

    void RegisterItem(const std::vector<int>& types, Ref<RedDotItemBase> item);
    void RegisterItem(int type, Ref<RedDotItemBase> item) { items[type].push_back(item); }
    void UnregisterItem(Ref<RedDotItemBase> item);
    bool GetRedDotState(const std::vector<int>& types, const RedDotArgsBase* arguments = nullptr) const;
    bool GetRedDotState(int type, const RedDotArgsBase* arguments = nullptr) const;

private:
    std::map<int, Ptr<RedDotTriggerBase>> triggers;
    std::map<int, std::vector<Ref<RedDotItemBase>>> items;
};

} // namespace GameFrame
