#include "kernel/application/mine_game_logic_module.h"
#include "kernel/events/update_manager.h"
#include "kernel/modules/procedure.h"
#include "kernel_test.h"

namespace GameFrame {

// Modules stand in the framework's namespace.
namespace ModuleTests {

Texts calls;

template <int P> class Probe : public GameFrameModule {
public:
    int Priority() const override { return P; }
    std::string Name() const { return std::string(GetType().Name()); }
    void OnModuleInit(const Args& arguments) override {
        if (!arguments.Get<bool>(0)) CompleteInit();
    }
    void OnModuleStart() override { calls.push_back("start " + Name()); }
    void OnModuleUpdate(float, float) override { calls.push_back("update " + Name()); }
    void OnModuleShutdown() override { calls.push_back("end " + Name()); }
};
class First : public Probe<50> {
    TYPE(First, GameFrameModule)
};
class Second : public Probe<50> {
    TYPE(Second, GameFrameModule)
};
class Late : public Probe<5> {
    TYPE(Late, GameFrameModule)
};

struct Opening;
struct Playing : ProcedureBase {
    TYPE(Playing, ProcedureBase)
    void OnInit(ProcedureOwner&) override { calls.push_back("init Playing"); }
    void OnEnter(ProcedureOwner& machine) override {
        ProcedureBase::OnEnter(machine);
        calls.push_back("enter Playing");
    }
    void OnLeave(ProcedureOwner& machine, bool isShutdown) override {
        calls.push_back("leave " + machine.CurrentStateName() + (isShutdown ? " at shutdown" : ""));
    }
    void OnDestroy(ProcedureOwner&) override { calls.push_back("destroy Playing"); }
};
struct Opening : ProcedureBase {
    TYPE(Opening, ProcedureBase)
    void OnUpdate(ProcedureOwner& machine, float, float) override {
        ChangeState<Playing>(machine);
        calls.push_back("rest of Opening"); // runs as a state that was left
    }
    void OnDestroy(ProcedureOwner&) override { calls.push_back("destroy Opening"); }
};

} // namespace ModuleTests

namespace {

using namespace ModuleTests;

class Modules : public KernelTest {
protected:
    void SetUp() override {
        KernelTest::SetUp();
        calls.clear();
    }
    static Texts Taken() { return std::exchange(calls, {}); }
};

TEST_F(Modules, RunByPriorityAndEndInReverse) {
    auto late = GameFrameEntry::GetModule<Late>(), second = GameFrameEntry::GetModule<Late>();
    EXPECT_EQ(late, second);
    EXPECT_FALSE(GameFrameEntry::HaveModule<First>());
    int completed = 0;
    GameFrameEntry::Initialize(late, [&] { completed += late->IsInitialized; });
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<First>());
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<Second>(), [&] { ++completed; }, {true}); // never completes
    EXPECT_EQ(completed, 1);

    GameFrameEntry::Update(0, 0);
    EXPECT_EQ(Taken(), Texts());
    GameFrameEntry::Start();
    GameFrameEntry::Update(0, 0);
    EXPECT_EQ(Taken(),
              (Texts{"start First", "start Second", "start Late", "update First", "update Second", "update Late"}));
    GameFrameEntry::Shutdown();
    EXPECT_EQ(Taken(), (Texts{"end Late", "end First"}));
    EXPECT_EQ(CountLogged("Second模块没有初始化，不进行Shutdown操作"), 1);
    EXPECT_TRUE(GameFrameEntry::GetAllModule().empty());
}

TEST_F(Modules, ProceduresFollowEachOtherUntilTheShutdown) {
    auto manager = GameFrameEntry::GetModule<ProcedureManager>();
    GameFrameEntry::Initialize(GameFrameEntry::GetModule<FsmManager>());
    GameFrameEntry::Initialize(manager);
    EXPECT_THROW(manager->CurrentProcedure(), GameFrameException);
    manager->Register({New<Opening>(), New<Playing>()});
    EXPECT_FALSE(manager->CurrentProcedure());
    manager->StartProcedure<Opening>();
    EXPECT_THROW(manager->StartProcedure<Playing>(), GameFrameException);
    GameFrameEntry::Start();
    GameFrameEntry::Update(0.5f, 0.5f);
    EXPECT_EQ(manager->CurrentProcedureTime(), 0);
    GameFrameEntry::Update(0.5f, 0.5f);
    EXPECT_EQ(manager->CurrentProcedureTime(), 0.5f);
    GameFrameEntry::Shutdown();
    EXPECT_EQ(Taken(),
              (Texts{"init Playing", "enter Playing", "rest of Opening",
                     "leave GameFrame.ModuleTests.Playing at shutdown", "destroy Opening", "destroy Playing"}));
    EXPECT_EQ(CountLogged("<color=#4688BC>[Fsm:]Enter 'GameFrame.ModuleTests.Playing' procedure.</color>"), 1);
}

TEST_F(Modules, RefuseMachinesThatCantWork) {
    auto fsm = GameFrameEntry::GetModule<FsmManager>();
    auto owner = New<ProcedureManager>();
    using States = std::vector<Ptr<FsmState<ProcedureManager>>>;
    auto message = [&](const std::string& name, Ref<ProcedureManager> owner, const States& states) {
        try {
            fsm->CreateFsm<ProcedureManager>(name, owner, states);
        } catch (const GameFrameException& error) { return std::string(error.what()); }
        return std::string("made");
    };
    EXPECT_EQ(message("", nullptr, {New<Opening>()}), "FSM owner is invalid.");
    EXPECT_EQ(message("", owner, {}), "FSM states is invalid.");
    EXPECT_EQ(message("a", owner, {New<Opening>(), New<Opening>()}),
              "FSM 'GameFrame.ProcedureManager.a' state 'GameFrame.ModuleTests.Opening' is already exist.");
    EXPECT_EQ(message("a", owner, {New<Opening>()}), "made");
    EXPECT_EQ(message("a", owner, {New<Opening>()}), "Already exist FSM 'GameFrame.ProcedureManager.a'.");
    EXPECT_TRUE(fsm->DestroyFsm<ProcedureManager>("a"));
    EXPECT_FALSE(fsm->DestroyFsm<ProcedureManager>("a"));
}

class GameControl : public ControlBase<GameControl> {
public:
    TYPE(GameControl, IControl)
    void OnInit() override { calls.push_back("init"); }
    void Updata(float, float) override { calls.push_back("step"); }
    void OnDispose() override {
        ForgetInstance();
        calls.push_back("dispose");
    }
};

TEST_F(Modules, ControllersAreSteppedWhateverTheirSwitchAndMayStartAfresh) {
    auto module = GameFrameEntry::GetModule<MineGameLogicModule>();
    GameFrameEntry::Initialize(module);
    const auto control = GameControl::I();
    control->ActiveUpdate = false;
    module->RegisterLogicCtr(control, false);
    module->RegisterLogicCtr(control, true);
    EXPECT_EQ(CountLogged("逻辑控制类[GameControl]已经被注册"), 1);
    module->InitCtrl(false);
    EXPECT_EQ(Taken(), Texts());
    module->InitCtrl(true);
    module->OnModuleUpdate(0, 0);
    GameFrameEntry::Shutdown();
    EXPECT_EQ(Taken(), (Texts{"init", "step", "dispose"}));
    EXPECT_FALSE(GameControl::I() == control);
}

class Updates : public Modules {};

TEST_F(Updates, EndWithTheirOwnRegistrationOnly) {
    Texts order;
    const UpdateManager::UpdateHandle same = [&] { order.push_back("same"); };
    const int first = UpdateManager::AddHandle(same), second = UpdateManager::AddHandle(same);
    UpdateManager::AddForceHandle([&] { order.push_back("force"); });
    int once = 0;
    once = UpdateManager::AddHandle([&] {
        order.push_back("once");
        UpdateManager::RemoveHandleById(once);
    });
    auto frame = [&] {
        RunFrame(0.001);
        return std::exchange(order, {});
    };
    EXPECT_EQ(frame(), (Texts{"force", "same", "same", "once"}));
    UpdateManager::RemoveHandleById(second);
    EXPECT_EQ(frame(), (Texts{"force", "same"}));
    UpdateManager::RemoveHandleById(second); // gone: the other one stays
    EXPECT_EQ(frame(), (Texts{"force", "same"}));
    UpdateManager::RemoveHandleById(first);
    EXPECT_EQ(frame(), (Texts{"force"}));
}

} // namespace
} // namespace GameFrame
