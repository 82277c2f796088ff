// Below a dialog all stands still but what somebody may wait for.

#include "engine/motion/animation.h"
#include "engine/motion/particles.h"
#include "engine/motion/rest.h"
#include "engine/motion/tween.h"
#include "engine/scene/world.h"
#include "engine/system/frame.h"
#include "engine/system/time.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

class RestTest : public testing::Test {
protected:
    void TearDown() override {
        World::Get().Clear();
        Tweens::Reset();
        Time::Reset();
    }

    Ref<SceneObject> screen = SceneObject::Create("screen"), part = SceneObject::Create("part", screen);
};

// Each moves the part by 1 a second.
TEST_F(RestTest, OnlyWhatNeverEndsStandsStillAndGoesOnFromThere) {
    const auto clip = New<AnimationSet>("<clips><clip name='endless' loop='true'><track node='' property='x' keys='0:0 "
                                        "9:9:Linear'/></clip><clip name='once'><track node='' property='x' keys='0:0 "
                                        "9:9:Linear'/></clip></clips>");
    auto animate = [&](const std::string& name) {
        auto animator = part->AddComponent<Animator>();
        animator->animations = clip;
        animator->Play(name);
    };
    auto skeleton = [&](bool isLoop) {
        auto body = part->AddComponent<Skeleton>();
        body->animations = clip;
        return body->SetAnimation(0, "once", isLoop);
    };
    auto tween = [&](int loops) {
        part->SetAnchoredPosition({});
        return Tweens::MoveAnchoredX(part, 9, 9).SetEase(Ease::Linear).SetLoops(loops);
    };
    int told = 0;
    const struct {
        const char* name;
        std::function<void()> start;
        bool rests;
    } cases[] = {
        {"an endless clip", [&] { animate("endless"); }, true},
        {"a clip", [&] { animate("once"); }, false},
        {"an endless movement of a body", [&] { skeleton(true); }, true},
        {"one whose rounds are counted", [&] { skeleton(true)->complete = [&] { ++told; }; }, false},
        {"a movement of a body", [&] { skeleton(false); }, false},
        {"an endless tween", [&] { tween(-1); }, true},
        {"one that somebody follows", [&] { tween(-1).OnUpdate([&] { ++told; }); }, false},
        {"a tween", [&] { tween(1); }, false},
    };
    for (auto& [name, start, rests] : cases) {
        part = SceneObject::Create("part", screen);
        start();
        RunFrame(1);
        LetRest({screen});
        RunFrame(2);
        EXPECT_NEAR(part->AnchoredPosition().x, rests ? 1 : 3, 1e-3) << name;
        LetRest({});
        RunFrame(1);
        EXPECT_NEAR(part->AnchoredPosition().x, rests ? 2 : 4, 1e-3) << name;
        Tweens::KillAll(part);
    }
}

TEST_F(RestTest, WhatComesAfterAWhileWaitsAgain) {
    auto animator = part->AddComponent<Animator>();
    animator->patience = 2;
    animator->animations = New<AnimationSet>(
        "<clips><clip name='visit' loop='true'><track node='' property='x' keys='0:0 9:9:Linear'/></clip></clips>");
    animator->Play("visit");
    const struct {
        bool rests;
        float seconds, place;
    } steps[] = {{false, 3, 1}, {true, 1, 0}, {false, 1.5, 0}, {false, 1, 0.5}};
    for (auto& step : steps) {
        LetRest(step.rests ? std::vector{screen} : std::vector<Ref<SceneObject>>());
        RunFrame(step.seconds);
        EXPECT_FLOAT_EQ(part->AnchoredPosition().x, step.place);
    }
}

TEST_F(RestTest, SparksHangInTheAirUnlessTheirSpringRunsDry) {
    auto sparks = part->AddComponent<ParticleSystem>();
    RunFrame(0.5);
    LetRest({screen});
    const int before = sparks->Count();
    EXPECT_GT(before, 0);
    for (int i = 0; i < 4; ++i) RunFrame(0.5);
    EXPECT_EQ(sparks->Count(), before);
    sparks->loop = false;
    for (int i = 0; i < 4; ++i) RunFrame(0.5);
    EXPECT_EQ(sparks->Count(), 0);
}

} // namespace
} // namespace Engine
