#include "engine/scene/world.h"
#include "engine/system/frame.h"
#include "engine/system/time.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace Engine {
namespace {

std::vector<std::string> calls;

class Recorder : public Component {
public:
    TYPE(Recorder, Component, label, other)
    std::string label;
    Ref<SceneObject> other;

    void Note(const char* what) { calls.push_back(label.empty() ? what : label + " " + what); }
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnUpdate() override { Note("update"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
};

class Scene : public testing::Test {
protected:
    void SetUp() override { calls.clear(); }
    void TearDown() override {
        World::Get().Clear();
        Routines::Reset();
        Time::Reset();
    }
    static std::vector<std::string> Taken() { return std::exchange(calls, {}); }
};

using Texts = std::vector<std::string>;

TEST_F(Scene, ComponentLivesThroughItsCallsInOrder) {
    auto object = SceneObject::Create("object");
    auto recorder = object->AddComponent<Recorder>();
    EXPECT_EQ(Taken(), (Texts{"create", "enable"}));
    RunFrame(0.1);
    EXPECT_EQ(Taken(), (Texts{"start", "update"}));
    object->SetActive(false);
    RunFrame(0.1);
    object->SetActive(true);
    RunFrame(0.1);
    EXPECT_EQ(Taken(), (Texts{"disable", "enable", "update"}));
    SceneObject::Destroy(object);
    EXPECT_FALSE(object);
    EXPECT_FALSE(recorder);
    EXPECT_THROW(recorder->Note("late"), Absent);
    RunFrame(0.1);
    EXPECT_EQ(Taken(), (Texts{"disable", "destroy"}));
}

TEST_F(Scene, ComponentMayEndBeforeItsStart) {
    auto object = SceneObject::Create("object");
    object->AddComponent<Recorder>();
    object->SetActive(false);
    object->SetActive(true);
    SceneObject::Destroy(object);
    Taken();
    for (int i = 0; i < 2; ++i) RunFrame(0.1);
    EXPECT_EQ(Taken(), Texts());
}

class Selfish : public Component {
public:
    TYPE(Selfish, Component)
    void OnDestroy() override { SceneObject::Destroy(Ref<Component>(this)); }
};

TEST_F(Scene, ComponentMayDestroyItselfInItsLastCall) {
    auto object = SceneObject::Create("object");
    for (int i = 0; i < 2; ++i) object->AddComponent<Selfish>();
    SceneObject::Destroy(object->GetComponent<Selfish>());
    EXPECT_EQ(object->GetComponents<Component>().size(), 1u);
    SceneObject::Destroy(object);
    RunFrame(0.1);
    EXPECT_FALSE(object);
}

TEST_F(Scene, DestroyedChildCountsUntilTheFrameEnds) {
    auto parent = SceneObject::Create("parent");
    auto child = SceneObject::Create("child", parent);
    SceneObject::Destroy(child);
    EXPECT_EQ(parent->ChildCount(), 1);
    EXPECT_FALSE(parent->Child(0));
    RunFrame(0.1);
    EXPECT_EQ(parent->ChildCount(), 0);
}

TEST_F(Scene, ParentMayEndBeforeOrAfterADestroyedChild) {
    for (bool childFirst : {true, false}) {
        auto parent = SceneObject::Create("parent");
        auto child = SceneObject::Create("child", parent);
        SceneObject::Destroy(childFirst ? child : parent);
        SceneObject::Destroy(childFirst ? parent : child);
        RunFrame(0.1);
        EXPECT_FALSE(SceneObject::Find("parent"));
    }
}

TEST_F(Scene, CopyTurnsInnerReferencesToTheCopy) {
    auto original = SceneObject::Create("root");
    auto child = SceneObject::Create("child", original);
    auto outside = SceneObject::Create("outside");
    child->SetLocalPosition({1, 2, 3});
    original->AddComponent<Recorder>()->other = child;
    child->AddComponent<Recorder>()->other = outside;
    child->GetComponent<Recorder>()->SetEnabled(false);
    auto copy = SceneObject::Copy(original);
    auto copiedChild = copy->ChildAt("child");
    EXPECT_EQ(copy->GetComponent<Recorder>()->other, copiedChild);
    EXPECT_EQ(copiedChild->GetComponent<Recorder>()->other, outside);
    EXPECT_FALSE(copiedChild->GetComponent<Recorder>()->IsEnabled());
    EXPECT_EQ(copiedChild->LocalPosition(), Vec3(1, 2, 3));
}

TEST_F(Scene, AnchorsPlaceARectangleInItsParent) {
    auto parent = SceneObject::Create("parent");
    parent->SetSizeDelta({200, 100});
    auto child = SceneObject::Create("child", parent);
    child->SetAnchors({1, 0}, {1, 1}); // along the right side
    child->SetOffsets({-50, 10}, {0, -10});
    EXPECT_EQ(child->GetRect(), (Rect{-25, -40, 50, 80}));
    EXPECT_EQ(child->Position(), Vec3(75, 0));
    parent->SetSizeDelta({400, 200});
    EXPECT_EQ(child->Position(), Vec3(175, 0));
    EXPECT_EQ(child->GetRect().height, 180);
}

TEST_F(Scene, LocalPositionReadsBackAsItWasSet) {
    auto parent = SceneObject::Create("parent");
    parent->SetSizeDelta({1079.3f, 1919.7f});
    auto child = SceneObject::Create("child", parent);
    child->SetAnchors({0, 1}, {0.3f, 1});
    for (Vec3 position : {Vec3(0.1f, -0.7f, 1), Vec3(1 / 3.0f, 1e-4f), Vec3(12345.678f, -1.9f)}) {
        child->SetLocalPosition(position);
        EXPECT_EQ(child->LocalPosition(), position);
    }
}

TEST_F(Scene, FlatObjectKeepsItsOtherAxes) {
    auto flat = SceneObject::Create("flat");
    flat->SetLocalScale({2, 2, 0});
    auto child = SceneObject::Create("child", flat);
    child->SetPosition({4, 6, 5});
    EXPECT_EQ(child->LocalPosition(), Vec3(2, 3, 0));
    EXPECT_EQ(flat->PointToLocal({4, 6, 5}), Vec3(2, 3, 0));
}

class Host : public Component {
public:
    TYPE(Host, Component)
    Routine Count(int* steps) {
        for (;; ++*steps) co_await NextFrame();
    }
};

TEST_F(Scene, RoutineStepsOnceAFrameAndEndsWithItsHost) {
    auto object = SceneObject::Create("host");
    int steps = 0;
    object->AddComponent<Host>()->StartRoutine(
        [&steps, host = object->GetComponent<Host>()] { return host->Count(&steps); });
    RunFrame(0.1);
    RunFrame(0.1);
    EXPECT_EQ(steps, 2);
    object->SetActive(false);
    object->SetActive(true);
    RunFrame(0.1);
    EXPECT_EQ(steps, 2);
}

Task<int> Later(int frames, int value) {
    for (int i = 0; i < frames; ++i) co_await NextFrame();
    if (value < 0) throw std::runtime_error("negative");
    co_return value;
}
Task<std::string> Sum() {
    const int a = co_await Later(2, 3), b = co_await Later(0, 4);
    co_return std::to_string(a + b);
}
Task<bool> Fails() {
    try {
        co_await Later(1, -1);
    } catch (const std::runtime_error&) { co_return true; }
    co_return false;
}

TEST_F(Scene, TasksWaitForEachOtherAndPassErrorsOn) {
    auto sum = Sum();
    auto fails = Fails();
    RunFrame(0.1);
    EXPECT_FALSE(sum.IsDone());
    RunFrame(0.1);
    ASSERT_TRUE(sum.IsDone());
    EXPECT_EQ(sum.Result(), "7");
    EXPECT_TRUE(fails.Result());
}

TEST_F(Scene, EndOfFrameWaitsResumeInTheirOrder) {
    auto host = SceneObject::Create("host")->AddComponent<Host>();
    std::string order;
    auto wait = [&order](char name) -> Routine {
        co_await EndOfFrame();
        order += name;
        co_await EndOfFrame();
        order += name;
    };
    host->StartRoutine(std::function<Routine()>([=] { return wait('a'); }));
    host->StartRoutine(std::function<Routine()>([=] { return wait('b'); }));
    RunFrame(0.1);
    EXPECT_EQ(order, "ab");
    RunFrame(0.1);
    EXPECT_EQ(order, "abab");
}

TEST_F(Scene, HostMayEndInsideItsOwnRoutine) {
    auto object = SceneObject::Create("host");
    auto host = object->AddComponent<Host>();
    bool wentOn = false;
    host->StartRoutine(std::function<Routine()>([&]() -> Routine {
        co_await NextFrame();
        SceneObject::Destroy(object);
        co_await NextFrame();
        wentOn = true;
    }));
    for (int i = 0; i < 3; ++i) RunFrame(0.1);
    EXPECT_FALSE(wentOn);
    EXPECT_FALSE(object);
}

} // namespace
} // namespace Engine
