#pragma once
// Screens on layouts made in the test, with a canvas of the design's size.

#include "engine/drawing/canvas.h"
#include "kernel/kernel_test.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2 {

// Binds itself to a layout that the test hands over, instead of loading one.
template <class Screen> class Opened : public Screen {
public:
    TYPE(Opened, Screen)
    void Bind(Ref<SceneObject> layout) { this->initView(layout); }
};

class ScreenTest : public GameFrame::KernelTest {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        canvas = SceneObject::Create("canvas");
        canvas->UseRect();
        canvas->SetSizeDelta({1080, 1920});
        GameFrame::GameFrameEntry::GetModule<GameFrame::UIModule>()->canvas = canvas;
    }

    Ref<SceneObject> Layout(std::initializer_list<Ref<SceneObject>> outlets) {
        auto layout = SceneObject::Create("layout", canvas);
        layout->UseRect();
        auto table = layout->AddComponent<GameFrame::UIOutlet>();
        for (auto& outlet : outlets) {
            outlet->SetParent(layout);
            table->OutletInfos.push_back({outlet->name, "", outlet});
        }
        return layout;
    }
    template <class Screen> Ptr<Opened<Screen>> Open(Ref<SceneObject> layout, const Args& arguments = {}) {
        auto screens = GameFrame::GameFrameEntry::GetModule<GameFrame::UIModule>();
        auto screen = screens->Open(Opened<Screen>::TypeInfo(), arguments).template As<Opened<Screen>>();
        screen->Bind(layout);
        return screen;
    }
    static void Play(double seconds) {
        for (int i = 0; i < int(std::lround(seconds * 100)); ++i) RunFrame(0.01);
    }

    Ref<SceneObject> canvas;
};

} // namespace Velmira2
