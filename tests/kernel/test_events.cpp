#include "kernel/time/game_frame_host.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/utils.h"
#include "kernel_test.h"

namespace GameFrame {
namespace {

class Events : public KernelTest {
protected:
    // Notes the event and its arguments.
    void Listen(const std::string& name) {
        MsgDispatcher::AddEventListener(name, [this, name](const Args& arguments) {
            std::string text = name;
            for (auto& argument : arguments) text += " " + Text(argument);
            events.push_back(arguments ? text : name + " without arguments");
        });
    }
    static std::string Text(const Value& value) {
        auto source = value.As<GamePauseSource>();
        return source ? EnumText(*source) : TextForm(value);
    }
    Texts Taken() { return std::exchange(events, {}); }
    Texts events;
};

TEST_F(Events, ASendReachesWhoWasThereWhenItBegan) {
    Texts order;
    const MsgDispatcher::EventHandler last = [&](const Args&) { order.push_back("last"); };
    MsgDispatcher::AddEventListener("e", [&](const Args&) {
        order.push_back("first");
        MsgDispatcher::AddEventListener("e", last);
        MsgDispatcher::ClearEvent();
    });
    MsgDispatcher::AddEventListener("e", last);
    MsgDispatcher::AddEventListener("e", last);
    MsgDispatcher::RemoveEventListener("e", last);
    MsgDispatcher::SendMessage("e");
    MsgDispatcher::SendMessage("e");
    EXPECT_EQ(order, (Texts{"first", "last"}));
    EXPECT_FALSE(MsgDispatcher::HasEventListener("e"));

    Listen("e");
    MsgDispatcher::SendMessage("e");
    MsgDispatcher::SendMessage("e", {1, "a"});
    MsgDispatcher::SendMessageGetKey("e", nullptr);
    EXPECT_EQ(Taken(), (Texts{"e without arguments", "e 1 a", "e e"}));
}

TEST_F(Events, AHigherSourceHoldsThePause) {
    auto host = GameFrameHost::Instance();
    Listen(GlobalEventType::NewGamePause);
    Listen(GlobalEventType::GameFocus);
    World::Get().Focus(false);
    EXPECT_EQ(Taken(), Texts()); // not yet at work
    World::Get().Focus(true);
    GameFrameHost::Init();

    World::Get().Focus(false);
    World::Get().Pause(true);
    World::Get().Focus(true);
    World::Get().Pause(false);
    EXPECT_EQ(Taken(), (Texts{"GF_GameFocus False", "GF_NewGamePause True AppFocus", "GF_GameFocus True",
                              "GF_NewGamePause False AppPause"}));

    host->SetTriggerPause(true);
    host->SetPause(false, GamePauseSource::AppFocus);
    EXPECT_TRUE(GameFrameEntry::IsPauseGame());
    host->SetTriggerPause(false);
    EXPECT_EQ(Taken(), (Texts{"GF_NewGamePause True ActiveTriggerPause", "GF_NewGamePause False ActiveTriggerPause"}));
}

TEST_F(Events, AReleaseBuildLogsOnlyWhenTheDeviceAllowsIt) {
    struct Device : SdkServices {
        bool isDebug = false, isLogged = false;
        int toasts = 0;
        bool IsDebugVersion() override { return isDebug; }
        bool IsSupportLog() override { return isLogged; }
        void ShowToast(const std::string&) override { ++toasts; }
    } device;
    Install<SdkServices>(&device);
    Application::Get().dpi = 0;
    const std::tuple<bool, bool, bool, int> cases[] = {
        {true, false, true, 0}, {false, false, false, 0}, {false, true, true, 1}};
    for (auto& [isDebug, isAllowed, isLogged, toasts] : cases) {
        device = Device();
        device.isDebug = isDebug;
        device.isLogged = isAllowed;
        GameFrameEntry::CommonSettings();
        EXPECT_EQ(CLog::IsShowLog, isLogged);
        EXPECT_EQ(device.toasts, toasts);
    }
    EXPECT_EQ(Utility::Converter::ScreenDpi, 96);
    EXPECT_NEAR(Utility::Converter::GetCentimetersFromPixels(96), 2.54f, 1e-5f);
}

TEST_F(Events, TheLastMatchingDomainCounts) {
    DomainData table;
    table.Datas = {{"1", "g", "b", "d", "t1", "r1"}, {"2", "g", "b", "d", "t2", "r2"}, {"3", "g", "", "d", "t3", "r3"}};
    EXPECT_EQ(table.GetValue("g", 2, "b"), "t2");
    EXPECT_EQ(table.GetValue("g", 3, "b"), "r2");
    EXPECT_EQ(table.GetValue("g", 1, "b"), "");
    EXPECT_EQ(table.GetValue("G", 2, "b"), "");
}

} // namespace
} // namespace GameFrame
