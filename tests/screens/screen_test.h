#pragma once
// Screens on layouts made in the test, with a canvas of the design's size.

#include "engine/drawing/canvas.h"
#include "engine/motion/animation.h"
#include "engine/text/text.h"
#include "engine/widgets/widgets.h"
#include "kernel/kernel_test.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2 {

// Binds itself to a layout that the test hands over, instead of loading one.
template <class Screen> class Opened : public Screen {
public:
    TYPE(Opened, Screen)
    void Bind(Ref<SceneObject> layout) { this->initView(layout); }
};

// For any fixture, whose SetUp calls MakeCanvas.
class WithCanvas {
public:
    static Ptr<GameFrame::UIModule> Screens() { return GameFrame::GameFrameEntry::GetModule<GameFrame::UIModule>(); }
    void MakeCanvas() {
        canvas = SceneObject::Create("canvas");
        canvas->UseRect();
        canvas->SetSizeDelta({1080, 1920});
        canvas->AddComponent<Canvas>();
        Screens()->canvas = canvas;
    }

    // With these outlets, and one for each name that is whatever its screen takes it for.
    Ref<SceneObject> Layout(std::vector<Ref<SceneObject>> outlets, const std::vector<std::string>& names = {}) const {
        for (auto& name : names) outlets.push_back(Outlet(name));
        return WithOutlets(SceneObject::Create("layout", canvas), outlets);
    }
    static Ref<SceneObject> Cell(const std::string& name, const std::vector<std::string>& names) {
        std::vector<Ref<SceneObject>> outlets;
        for (auto& outlet : names) outlets.push_back(Outlet(outlet));
        return WithOutlets(SceneObject::Create(name), outlets);
    }
    static Ref<SceneObject> Outlet(const std::string& name) {
        const auto node = SceneObject::Create(name);
        node->UseRect();
        node->AddComponent<Image>();
        node->AddComponent<Text>();
        node->AddComponent<Button>();
        node->AddComponent<Animator>();
        return node;
    }

    template <class Screen> Ptr<Opened<Screen>> Open(Ref<SceneObject> layout, const Args& arguments = {}) const {
        const auto screen = Screens()->Open(Opened<Screen>::TypeInfo(), arguments).template As<Opened<Screen>>();
        screen->Bind(layout);
        return screen;
    }
    static void Play(double seconds) {
        for (int i = 0; i < int(std::lround(seconds * 100)); ++i) RunFrame(0.01);
    }

    Ref<SceneObject> canvas;

private:
    static Ref<SceneObject> WithOutlets(Ref<SceneObject> owner, const std::vector<Ref<SceneObject>>& outlets) {
        owner->UseRect();
        const auto table = owner->AddComponent<GameFrame::UIOutlet>();
        for (auto& outlet : outlets) {
            outlet->SetParent(owner);
            table->OutletInfos.push_back({outlet->name, "", outlet});
        }
        return owner;
    }
};

class ScreenTest : public GameFrame::KernelTest, protected WithCanvas {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        MakeCanvas();
    }
};

} // namespace Velmira2
