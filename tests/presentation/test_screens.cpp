// Screens from their Show to their "CloseUI", on layouts that arrive some frames later.

#include "engine/drawing/canvas.h"
#include "engine/motion/rest.h"
#include "engine/widgets/input.h"
#include "engine/widgets/pointer.h"
#include "engine/widgets/widgets.h"
#include "kernel/text/platform_json.h"
#include "presentation/screens/ui_module.h"
#include "resources/package/package_resources_module.h"
#include "resources/resources_test.h"

namespace GameFrame {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

Texts told; // hooks and events, in their order

class RecordingUI : public BaseUI {
public:
    TYPE(RecordingUI, BaseUI)
    RecordingUI() {
        OpenAnim = EUIAnim::ScaleIn;
        CloseAnim = EUIAnim::ScaleOut;
    }
    void InitializeComponent() override { Tell("InitializeComponent"); }
    void Initialize() override { Tell("Initialize"); }
    void InitializeSkin() override { Tell("InitializeSkin"); }
    void InitializeLater() override { Tell("InitializeLater"); }
    void Refresh() override { Tell("Refresh"); }
    void OpenLater() override { Tell("OpenLater"); }
    void CloseBefore() override {
        Tell("CloseBefore");
        if (const Action action = GetArg<Action>()) action();
    }
    void Dispose() override {
        BaseUI::Dispose();
        Tell("Dispose");
    }

private:
    static void Tell(const char* hook) { told.push_back(hook); }
};
struct FirstUI : RecordingUI {
    TYPE(FirstUI, RecordingUI)
};
struct SecondUI : RecordingUI {
    TYPE(SecondUI, RecordingUI)
};
struct ThirdUI : RecordingUI {
    TYPE(ThirdUI, RecordingUI)
};
struct CurtainUI : RecordingUI {
    TYPE(CurtainUI, RecordingUI)
    CurtainUI() { UINode = EUINode::UIPopup; }
};
struct MissingUI : RecordingUI {
    TYPE(MissingUI, RecordingUI)
};
struct TwiceNamedUI : RecordingUI {
    TYPE(TwiceNamedUI, RecordingUI)
};

// How much of its object is drawn in each frame.
struct Sight : Component {
    TYPE(Sight, Component)
    std::shared_ptr<std::vector<float>> sizes = std::make_shared<std::vector<float>>();
    void OnLateUpdate() override { sizes->push_back(sceneObject->LocalScale().x); }
};

class Screens : public ResourcesTest {
protected:
    void SetUp() override {
        ResourcesTest::SetUp();
        told.clear();
        StoreLayout("uiroot", "<node name='UIRoot'><node name='UIWindow'/><node name='UIPopup'/></node>");
        for (std::string name : {"first", "second", "third", "curtain"}) {
            StoreLayout("gameframe/" + name + "ui", "<node><Button/></node>");
        }
        StoreLayout("gameframe/twicenamedui", "<node name='twice'><UIOutlet><OutletInfos Name='a'/>"
                                              "<OutletInfos Name='a'/></UIOutlet></node>");
        StoreLists();
        Start();
        auto canvas = SceneObject::Create("canvas");
        canvas->tag = "GFUICanvas";
        canvas->AddComponent<Canvas>();
        SceneObject::Create("UICamera", canvas)->AddComponent<Camera>();
        GameFrameEntry::Initialize(screens);
        RunUntil([&] { return screens->IsInitialized; });
        for (auto* event : {GlobalEventType::OpenUI, GlobalEventType::CloseUI, GlobalEventType::GF_VisibleUI}) {
            MsgDispatcher::AddEventListener(event, [event](const Args& arguments) {
                told.push_back(event + (arguments.size() > 1 ? " " + TextForm(arguments[1]) : ""));
            });
        }
    }
    void TearDown() override {
        AppSetting::UseNewRes = false;
        ResourcesTest::TearDown();
    }
    void StoreLayout(const std::string& name, const std::string& xml) { // for either pipeline
        PackageBundle bundle{"ui/" + name + ".prefab.bundle", std::string(32, '0')};
        bundle.assets = {"UI/" + name + ".prefab"};
        package.bundles.push_back(bundle);
        const std::string bytes = Zip({{name.substr(name.rfind('/') + 1) + ".prefab", xml}});
        Store(bundle.name, bytes);
        WriteFile(PackageFolder + bundle.name, bytes);
    }

    static long Count(const std::string& what) { return std::ranges::count(told, what); }
    static void WaitFor(const std::string& event) {
        const long before = Count(event);
        RunUntil([&] { return Count(event) > before; });
    }
    template <class Screen> Ptr<Screen> Opened(const Args& arguments = {}) {
        auto screen = screens->Show<Screen>(arguments);
        WaitFor("OpenUI");
        return screen;
    }
    Texts Shown() const { // the layouts that are there
        Texts names;
        auto node = screens->UIRoot->ChildAt("UIWindow");
        for (int i = 0; i < node->ChildCount(); ++i) {
            if (auto child = node->Child(i)) names.push_back(child->name);
        }
        return names;
    }

    const std::string PackageFolder = "../ResPackage/DefaultPackage/";
    PackageManifest package;
    Ptr<UIModule> screens = GameFrameEntry::GetModule<UIModule>();
};

TEST_F(Screens, OpenAndCloseStepByStep) {
    auto screen = screens->Show<FirstUI>({7});
    EXPECT_EQ(screens->Show<FirstUI>({8}), screen);
    WaitFor("Refresh");
    EXPECT_LT(screen->gameObject->LocalScale().x, 0.2f);
    const double bound = Time::Now();
    WaitFor("OpenUI");
    EXPECT_NEAR(Time::Now() - bound, 0.5, 0.05);
    EXPECT_EQ(screen->gameObject->LocalScale(), Vec3::One());
    EXPECT_EQ(screen->GetArg<int>(0), 7);
    EXPECT_EQ(screen->GetArg<float>(0), 7);
    EXPECT_THAT(told, ElementsAre("InitializeComponent", "Initialize", "GF_VisibleUI True", "InitializeSkin",
                                  "InitializeLater", "Refresh", "OpenLater", "OpenUI"));
    told.clear();
    int actions = 0;
    screen->CloseAction = [&] { ++actions; };
    screen->CloseSelf();
    screen->CloseSelf(); // a double tap
    EXPECT_FALSE(screens->GetUI<FirstUI>());
    WaitFor("CloseUI");
    EXPECT_THAT(told, ElementsAre("CloseBefore", "GF_VisibleUI False", "Dispose", "CloseUI"));
    EXPECT_THAT(Shown(), IsEmpty());
    EXPECT_EQ(actions, 1);
    EXPECT_FALSE(GameFrameEntry::GetModule<ResourcesModule>()->GetBundleInfo("ui/gameframe/firstui.prefab.bundle"));
}

// The second half of a double tap on its close button must press neither it again nor what lies below.
TEST_F(Screens, TakeNoTapsWhileTheyClose) {
    SceneObject::Create("events")->AddComponent<EventSystem>();
    screens->UIRoot->ChildAt("UIWindow")->Fill();
    int taps = 0;
    auto count = [&](const Ptr<RecordingUI>& screen) {
        screen->gameObject->Fill();
        screen->gameObject->AddComponent<Image>();
        screen->gameObject->GetComponent<Button>()->onClick.Add([&] { ++taps; });
    };
    auto tap = [] {
        Input::FingerDown(0, Application::ScreenSize() / 2);
        Frame();
        Input::FingerUp(0, Application::ScreenSize() / 2);
        Frame();
    };
    count(Opened<FirstUI>());
    const auto above = Opened<SecondUI>();
    count(above);
    tap();
    EXPECT_EQ(taps, 1);
    above->CloseSelf();
    for (int i = 0; i < 3; ++i) tap();
    EXPECT_EQ(taps, 1);
    WaitFor("CloseUI");
    tap();
    EXPECT_EQ(taps, 2);
}

TEST_F(Screens, CloseWhileTheyLoadOrOpen) {
    auto loading = screens->Show<FirstUI>();
    const auto waiting = loading->Await();
    screens->Close<FirstUI>();
    WaitFor("CloseUI");
    RunUntil([&] { return waiting.IsDone(); });
    Run(1);
    EXPECT_THAT(told, ElementsAre("CloseBefore", "GF_VisibleUI False", "Dispose", "CloseUI"));

    const auto opening = screens->Show<SecondUI>();
    WaitFor("Refresh");
    for (int i = 0; i < 6; ++i) Frame();
    const auto sizes = opening->gameObject->AddComponent<Sight>()->sizes;
    auto close = [this]() -> Routine { // as a click does, in the middle of a frame
        co_await NextFrame();
        screens->Close<SecondUI>();
    };
    UpdateManager::Instance()->StartRoutine(close);
    for (int i = 0; i < 60; ++i) Frame();
    EXPECT_GT(sizes->size(), 10u);
    EXPECT_LT(sizes->back(), 0.01f); // it doesn't flash up
    EXPECT_EQ(Count("OpenLater") + Count("OpenUI"), 0);
    EXPECT_EQ(Count("CloseUI"), 2);
    EXPECT_THAT(Shown(), IsEmpty()); // nor is the first one's layout left, which may have come late
}

TEST_F(Screens, OpenAnewWhileTheOldOneCloses) {
    auto old = Opened<FirstUI>();
    screens->Close<FirstUI>();
    auto fresh = Opened<FirstUI>();
    EXPECT_NE(fresh, old);
    EXPECT_EQ(Count("CloseUI"), 1);
    old->CloseSelf();
    Run(70); // unused bundles go after a minute
    EXPECT_EQ(screens->GetUI<FirstUI>(), fresh);
    EXPECT_THAT(Shown(), ElementsAre("firstui"));
    screens->Close<FirstUI>();
    WaitFor("CloseUI");
    Opened<FirstUI>();
}

TEST_F(Screens, AllCloseFromInsideAClick) {
    Opened<SecondUI>({Action([&] { screens->Show<ThirdUI>(); })}); // as it closes
    auto first = Opened<FirstUI>();
    const auto button = first->gameObject->GetComponent<Button>();
    button->onClick.Add([&] { screens->CloseAll(); });
    button->Press();
    WaitFor("OpenUI");
    EXPECT_EQ(Count("CloseUI"), 2);
    EXPECT_THAT(Shown(), ElementsAre("thirdui"));
    EXPECT_TRUE(screens->GetUI<ThirdUI>());
}

TEST_F(Screens, WindowsStandAboveTheHighestOpenOne) {
    auto order = [](const Ptr<RecordingUI>& screen) {
        return screen->gameObject->GetComponent<Canvas>()->sortingOrder;
    };
    EXPECT_EQ(order(Opened<FirstUI>()), 10);
    EXPECT_EQ(order(Opened<SecondUI>()), 13);
    screens->Close<FirstUI>();
    EXPECT_EQ(order(Opened<ThirdUI>()), 16);
    screens->CloseAll();
    EXPECT_EQ(order(Opened<FirstUI>()), 10);
}

// Who comes behind a curtain that is there already is awake when it opens.
TEST_F(Screens, RestBelowLaterOnesUntilTheseClose) {
    auto atRest = [](std::initializer_list<Ptr<RecordingUI>> all) {
        Frame();
        std::vector<bool> rest;
        for (auto& screen : all) rest.push_back(IsAtRest(*screen->gameObject));
        return rest;
    };
    const Ptr<RecordingUI> first = Opened<FirstUI>(), curtain = Opened<CurtainUI>(), second = Opened<SecondUI>();
    EXPECT_THAT(atRest({first, curtain, second}), ElementsAre(true, false, false));
    screens->Close<CurtainUI>();
    EXPECT_THAT(atRest({first, second}), ElementsAre(true, false));
    screens->Close<SecondUI>();
    EXPECT_THAT(atRest({first, second}), ElementsAre(false, false)) << "seen again while the other one goes";
}

TEST_F(Screens, OneThatCannotBeBuiltIsForgotten) {
    for (auto* type : {&MissingUI::TypeInfo(), &TwiceNamedUI::TypeInfo()}) {
        const auto screen = screens->Open(*type);
        const auto waiting = screen->Await();
        RunUntil([&] { return waiting.IsDone(); });
        EXPECT_NE(screens->Open(*type), screen) << type->fullName;
        Run(1);
        EXPECT_THAT(Shown(), IsEmpty());
    }
    EXPECT_THAT(told, IsEmpty());
    EXPECT_FALSE(screens->Open("GameFrame", "UIModule"));
}

TEST_F(Screens, AFailingScreenStillGoes) {
    Opened<FirstUI>({Action([] { throw std::runtime_error("in a screen's close"); })});
    Opened<SecondUI>();
    screens->Close<FirstUI>();
    WaitFor("CloseUI");
    EXPECT_THAT(Shown(), ElementsAre("secondui"));
    Opened<FirstUI>({Action([] { throw std::runtime_error("in a screen's close"); })});
    screens->CloseAllNow();
    EXPECT_THAT(Shown(), IsEmpty());
    EXPECT_EQ(Count("CloseUI"), 1);
}

TEST_F(Screens, ComeFromPackagesToo) {
    WriteFile(PackageFolder + "manifest.json", PlatformJson::Write(package));
    AppSetting::UseNewRes = true;
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<PackageResourcesModule>(), nullptr,
                               {int(EPlayMode::Offline), 0});
    const size_t before = Bundle::All().size();
    Opened<FirstUI>();
    EXPECT_THAT(Shown(), ElementsAre("firstui"));
    EXPECT_EQ(Bundle::All().size(), before + 1);
    screens->Close<FirstUI>();
    WaitFor("CloseUI");
    Frame();
    EXPECT_EQ(Bundle::All().size(), before);
}

} // namespace
} // namespace GameFrame
