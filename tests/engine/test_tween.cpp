#include "engine/motion/tween.h"
#include "engine/scene/world.h"
#include "engine/system/frame.h"
#include "engine/system/time.h"
#include "engine/text/text.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

class TweenTest : public testing::Test {
protected:
    void TearDown() override {
        Tweens::Reset();
        World::Get().Clear();
        Time::Reset();
    }

    Tween To(float end, float seconds) {
        return Tweens::Float([this] { return value; }, [this](float v) { value = v; }, end, seconds)
            .SetEase(Ease::Linear);
    }
    // The value after each frame.
    std::vector<float> Frames(int count, double seconds) {
        std::vector<float> values;
        for (int i = 0; i < count; ++i) {
            RunFrame(seconds);
            values.push_back(std::round(value * 100) / 100);
        }
        return values;
    }
    Action Note(std::string what) {
        return [this, what] { notes += what; };
    }

    float value = 0;
    std::string notes;
    Ref<SceneObject> object = SceneObject::Create("object");
};

TEST_F(TweenTest, StartsFromTheValueAtItsFirstStepAndEndsExactly) {
    To(0.7f, 0.3f).OnStart(Note("start ")).OnUpdate(Note("update ")).OnComplete(Note("complete ")).OnKill(Note("end"));
    value = 0.1f;
    EXPECT_THAT(Frames(2, 0.1), ElementsAre(0.3f, 0.5f));
    RunFrame(0.1); // three frames of 0.1 s are 0.3 s, whatever floats say
    EXPECT_EQ(value, 0.7f);
    EXPECT_EQ(notes, "start update update update complete end");
}

TEST_F(TweenTest, LoopsDelaysAndReversals) {
    struct Case {
        const char* name;
        std::function<void(Tween)> set;
        std::vector<float> frames; // of 0.5 s each
    };
    const Case cases[] = {
        {"plain", [](Tween t) {}, {1.5, 2, 2, 2}},
        {"restart", [](Tween t) { t.SetLoops(2); }, {1.5, 1, 1.5, 2, 2}},
        {"endless", [](Tween t) { t.SetLoops(-1); }, {1.5, 1, 1.5, 1, 1.5}},
        {"forth and back", [](Tween t) { t.SetLoops(2, Loop::PingPong); }, {1.5, 2, 1.5, 1, 1}},
        {"increment", [](Tween t) { t.SetLoops(2, Loop::Increment); }, {1.5, 2, 2.5, 3, 3}},
        {"delay", [](Tween t) { t.SetDelay(1); }, {1, 1, 1.5, 2, 2}},
        {"relative", [](Tween t) { t.SetRelative(); }, {2, 3, 3}},
        {"from", [](Tween t) { t.From(); }, {1.5, 1, 1}},
        {"paused", [](Tween t) { t.Pause(); }, {1, 1}},
        {"restarted", [](Tween t) { t.SetKeep().Goto(1), t.Restart(); }, {1.5, 2, 2}},
        {"other end",
         [](Tween t) {
             t.ChangeEndValue({5, 0});
         },
         {3, 5, 5}},
        {"killed", [](Tween t) { t.Kill(); }, {1, 1}},
        {"completed", [](Tween t) { t.Complete(); }, {2, 2}},
    };
    for (auto& c : cases) {
        Tweens::Reset();
        value = 1;
        c.set(To(2, 1));
        EXPECT_EQ(Frames(int(c.frames.size()), 0.5), c.frames) << c.name;
    }
}

TEST(EaseTest, CurvesHaveNoJumps) {
    for (auto& [value, name] : NamesOf<Ease>()) {
        float before = 0;
        for (int i = 1; i <= 1000; ++i) {
            const float now = Eased(Ease(value), float(i) / 1000);
            ASSERT_NEAR(now, before, 0.03f) << name << " at " << i;
            before = now;
        }
        EXPECT_EQ(before, 1) << name;
    }
}

TEST_F(TweenTest, ReversedOneShowsItsStartAtOnce) {
    object->SetLocalScale({2, 2, 1});
    Tweens::Scale(object, Vec3(), 0.5f).SetEase(Ease::OutBack).From();
    EXPECT_EQ(object->LocalScale(), Vec3());
    RunFrame(0.3);
    EXPECT_GT(object->LocalScale().x, 2);
    RunFrame(0.3);
    EXPECT_EQ(object->LocalScale(), Vec3(2, 2, 1));
}

TEST_F(TweenTest, YoungerWritesLastAndScaledTimeMayStandStill) {
    To(10, 1).SetUnscaled();
    To(20, 1);
    EXPECT_THAT(Frames(1, 0.5), ElementsAre(12.5f)); // from 5 to 20
    Time::SetScale(0);
    EXPECT_THAT(Frames(1, 0.5), ElementsAre(12.5f));
}

TEST_F(TweenTest, EndsQuietlyWithItsTarget) {
    auto other = SceneObject::Create("other");
    Tweens::MoveX(object, 5, 1).OnComplete(Note("never"));
    Sequence endless;
    endless.Append(Tweens::MoveX(object, 5, 1)).Join(Tweens::MoveX(other, 5, 1)).SetLoops(-1);
    RunFrame(0.1);
    SceneObject::Destroy(object);
    RunFrame(0.1);
    EXPECT_TRUE(endless); // there is still the other
    SceneObject::Destroy(other);
    RunFrame(0.1);
    EXPECT_FALSE(endless);
    RunFrame(2);
    EXPECT_EQ(notes, "");
}

TEST_F(TweenTest, CallsMayEndRestartAndFail) {
    Sequence own;
    own.Append(To(1, 0.1f)).Call(Note("call ")).OnComplete([=, this]() mutable {
        notes += "complete ";
        own.Kill();
        To(5, 0.1f).OnComplete([this] { Tweens::KillAll(object); });
    });
    Tweens::MoveX(object, 5, 1).OnUpdate([] { throw std::runtime_error("expected in this test"); });
    Tween twice = Tweens::DelayedCall(0.1f, Note("late "));
    twice.OnComplete([=, this]() mutable { twice.Restart().OnComplete(Note("end")); });
    EXPECT_THAT(Frames(3, 0.1), ElementsAre(1, 5, 5));
    EXPECT_EQ(notes, "call complete late late end");
    EXPECT_NEAR(object->Position().x, 5 * (1 - 0.8f * 0.8f), 1e-4) << "killed after two frames";
}

TEST_F(TweenTest, KillAllLeavesOtherTargets) {
    auto other = SceneObject::Create("other");
    Sequence both;
    both.Append(Tweens::MoveX(object, 4, 1)).Join(Tweens::MoveX(other, 4, 1)).Call(Note("done"));
    Tweens::MoveY(object, 4, 1);
    Tweens::KillAll(nullptr);
    Tweens::KillAll(object);
    RunFrame(1);
    EXPECT_EQ(object->Position(), Vec3());
    EXPECT_EQ(other->Position(), Vec3(4, 0));
    EXPECT_EQ(notes, "done");
}

TEST_F(TweenTest, SequenceKeepsItsOrderWhateverTheFrames) {
    for (double frame : {0.05, 0.25, 0.5, 3.0}) {
        value = 0;
        notes.clear();
        Sequence sequence;
        sequence.Call(Note("a"));
        sequence.Append(To(1, 0.5f).OnComplete(Note("b")));
        sequence.Interval(0.5f).Call(Note("d"));
        sequence.Append(To(3, 0.5f).OnStart([this] { notes += value == 1 ? "e" : "?"; }));
        sequence.InsertCall(0.75f, Note("c"));
        sequence.OnComplete(Note("f"));
        for (double time = 0; time < 1.5 - 1e-6; time += frame) RunFrame(frame);
        EXPECT_EQ(notes, "abcdef") << "frames of " << frame;
        EXPECT_EQ(value, 3);
        EXPECT_FALSE(sequence);
    }
}

TEST_F(TweenTest, SequenceLoops) {
    // From 0 to 1 in a second, a call, then to 3 in another.
    auto make = [&](Loop loop) {
        Tweens::Reset();
        value = 0;
        notes.clear();
        Sequence().Append(To(1, 1)).Call(Note("x")).Append(To(3, 1)).SetLoops(-1, loop);
    };
    make(Loop::Restart);
    EXPECT_THAT(Frames(6, 0.75), ElementsAre(0.75f, 2, 0.25f, 1, 2.5f, 0.5f));
    EXPECT_EQ(notes, "xx");
    make(Loop::PingPong);
    EXPECT_THAT(Frames(7, 0.75), ElementsAre(0.75f, 2, 2.5f, 1, 0.25f, 0.5f, 1.5f));
    EXPECT_EQ(notes, "xxx");
}

TEST_F(TweenTest, RotationsGoTheWayAskedFor) {
    struct Case {
        Turn turn;
        float from, to, middle, end;
    };
    for (auto c : {Case{Turn::Shortest, 350, 10, 0, 10}, Case{Turn::Shortest, 0, 180, 90, 180},
                   Case{Turn::Shortest, 180, 360, 270, 360}, Case{Turn::Beyond360, 0, -360, -180, -360},
                   Case{Turn::Relative, 90, 720, 450, 810}}) {
        object->SetLocalEuler({0, 0, c.from});
        Tweens::Rotate(object, {0, 0, c.to}, 1, c.turn).SetEase(Ease::Linear);
        RunFrame(0.5);
        const float off = std::remainder(object->LocalEuler().z - c.middle, 360.0f);
        EXPECT_NEAR(off, 0, 1e-3) << c.from << " to " << c.to;
        RunFrame(0.5);
        EXPECT_EQ(object->LocalEuler().z, c.end);
    }
}

TEST_F(TweenTest, SmoothPathGoesThroughItsPointsEvenly) {
    Tweens::Path(object, {{0, 0}, {2, 1}, {4, 0}}, 1, true).SetEase(Ease::Linear);
    std::vector<float> steps;
    Vec3 before;
    for (int i = 0; i < 10; ++i) {
        RunFrame(0.1);
        steps.push_back((object->Position() - before).Length());
        before = object->Position();
        if (i == 4) EXPECT_NEAR((before - Vec3(2, 1)).Length(), 0, 1e-3);
    }
    EXPECT_EQ(object->Position(), Vec3(4, 0));
    EXPECT_THAT(steps, testing::Each(FloatNear(steps[0], 0.03f)));
}

TEST_F(TweenTest, TypesLettersAndKeepsTagsWhole) {
    auto label = object->AddComponent<Text>();
    Tweens::Type(label, "<b>\u00e4b</b> <3", 1).SetEase(Ease::Linear);
    std::vector<std::string> shown;
    for (int i = 0; i < 5; ++i) {
        RunFrame(0.201);
        shown.push_back(label->text);
    }
    EXPECT_THAT(shown, ElementsAre("<b>\u00e4</b>", "<b>\u00e4b</b>", "<b>\u00e4b</b> ", "<b>\u00e4b</b> <",
                                   "<b>\u00e4b</b> <3"));
}

} // namespace
} // namespace Engine
