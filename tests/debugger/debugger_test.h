#pragma once
// A test build with the overlay on a screen on which a unit is a pixel.

#include "debugger/host/debugger_system.h"
#include "engine/system/preferences.h"
#include "engine/widgets/gui.h"
#include "engine/widgets/input.h"
#include "kernel/kernel_test.h"

namespace CommonGameModule::Debugger {

using namespace GameFrame;

class DebuggerTest : public KernelTest {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        Preferences::Reload();
        screen = std::exchange(Application::Get().screen, {720, 1280});
        Install<SdkServices>(&device);
    }
    void TearDown() override {
        Input::Reset();
        MsgDispatcher::SendMessage(GlobalEventType::ExitGame);
        KernelTest::TearDown();
        Gui::Stop();
        Application::Get().screen = screen;
    }

    static Ref<DebuggerSystem> Start() {
        auto host = SceneObject::Create("DebuggerSystem")->AddComponent<DebuggerSystem>();
        Frames(1);
        return host;
    }
    static void Frames(int count) {
        for (int i = 0; i < count; ++i) RunFrame(1.0 / 60);
    }
    // From the upper left corner, as the GUI counts.
    static Vec2 At(Vec2 units) { return {units.x, 1280 - units.y}; }
    static void Tap(Vec2 units) {
        Input::FingerDown(0, At(units));
        Frames(1);
        Input::FingerUp(0, At(units));
        Frames(1);
    }
    static void Drag(Vec2 from, Vec2 to, bool isLifted = true) {
        Input::FingerDown(0, At(from));
        Frames(1);
        for (int i = 1; i <= 10; ++i) {
            Input::FingerMove(0, At(Lerp(from, to, float(i) / 10)));
            Frames(1);
        }
        if (isLifted) Input::FingerUp(0, At(to));
        Frames(1);
    }

    struct Device : SdkServices {
        bool isDebug = true;
        bool IsDebugVersion() override { return isDebug; }
    } device;

private:
    Vec2 screen;
};

} // namespace CommonGameModule::Debugger
