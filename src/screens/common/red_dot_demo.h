#pragma once
// How a game has red dots: kinds of dots, triggers that decide them, a view, and a component that asks anew. The
// counters are TesrC's. Its triggers belong to a game of another name, so that here every dot stays hidden.

#include "engine/widgets/pointer.h"
#include "presentation/screens/red_dot_module.h"

namespace Velmira2 {

enum class RedDotType { None, Text_test1, Text_test2 };

class RedDotItem : public GameFrame::RedDotItemBase {
public:
    SHARED_TYPE(RedDotItem, GameFrame::RedDotItemBase, redDotObj, redDots)
    Ref<SceneObject> redDotObj;
    std::vector<RedDotType> redDots;

protected:
    void SaveRedDotTyoes() override;
    void RefreshRedDot(bool show) override { redDotObj->SetActive(show); }
};

class RedDotTest1Trigger : public GameFrame::RedDotTriggerBase {
public:
    SHARED_TYPE(RedDotTest1Trigger, GameFrame::RedDotTriggerBase)
    static std::vector<std::any> Attributes() {
        return {GameFrame::RedDotTrigger{"VEDiru", int(RedDotType::Text_test1)}};
    }
    bool ShowRedDot(const GameFrame::RedDotArgsBase*) override;
};
class RedDotTest2Trigger : public GameFrame::RedDotTriggerBase {
public:
    SHARED_TYPE(RedDotTest2Trigger, GameFrame::RedDotTriggerBase)
    static std::vector<std::any> Attributes() {
        return {GameFrame::RedDotTrigger{"VEDiru", int(RedDotType::Text_test2)}};
    }
    bool ShowRedDot(const GameFrame::RedDotArgsBase*) override;
};

class RedDotTest : public Component, public PointerDownHandler {
public:
    SHARED_TYPE(RedDotTest, Component, mydoItem)
    Ref<RedDotItem> mydoItem;
    void OnPointerDown(PointerEvent&) override; // on the object's collider
    void ClickUI();                             // for a button
};

} // namespace Velmira2
