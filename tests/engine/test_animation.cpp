#include "engine/motion/animation.h"
#include "engine/scene/world.h"
#include "engine/system/frame.h"
#include "engine/system/time.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

using testing::HasSubstr;

class AnimationTest : public testing::Test {
protected:
    void TearDown() override {
        World::Get().Clear();
        Time::Reset();
    }

    Ref<SceneObject> body = SceneObject::Create("body"), head = SceneObject::Create("head", body);
    std::string notes;
};

Ptr<AnimationSet> Clip(const std::string& attributes, const std::string& content) {
    return New<AnimationSet>("<clips><clip name='a' " + attributes + ">" + content + "</clip></clips>");
}

std::string Track(const std::string& property, const std::string& keys) {
    return "<track node='head' property='" + property + "' keys='" + keys + "'/>";
}

TEST_F(AnimationTest, KeysAreEasedAndLoopsGoAround) {
    struct Case {
        const char *attributes, *keys;
        float at, expected;
    };
    for (auto c : {
             Case{"", "0:0 1:10 2:0", 0.5f, 5}, // in and out by default
             Case{"", "0:0 1:10 2:0", 0.25f, 10 * (1 - std::sqrt(0.5f)) / 2},
             Case{"", "0:0 1:10:Linear", 0.25f, 2.5f},
             Case{"", "0:0 1:10:Linear", 3, 10},
             Case{"", "1:4 2:8", 0.5f, 4},
             Case{"length='2' loop='true'", "0:0 1:10", 1.5f, 5},  // back to the first key
             Case{"length='2' loop='true'", "0.5:0 1.5:10", 2, 5}, // also around the end
             Case{"length='2' loop='true'", "0:0 2:360", 2.5f, 360 * (1 - std::sqrt(0.5f)) / 2},
         }) {
        auto animator = body->AddComponent<Animator>();
        animator->animations = Clip(c.attributes, Track("rotation", c.keys));
        animator->Play("a");
        RunFrame(c.at);
        EXPECT_NEAR(head->LocalEuler().z, c.expected, 1e-3) << c.attributes << " " << c.keys << " at " << c.at;
        SceneObject::Destroy(animator);
    }
}

TEST_F(AnimationTest, AnimatorStartsWithItsObjectAndHoldsAtSpeedZero) {
    body->SetActive(false);
    auto animator = body->AddComponent<Animator>();
    animator->animations =
        Clip("length='2' loop='true'", Track("x", "0:1 2:5:Linear") + Track("active", "0:1 1:0") +
                                           "<event at='0' name='start '/><event at='1.5' name='late '/>");
    animator->onEvent.Add([&](const std::string& name) { notes += name; });
    RunFrame(1);
    EXPECT_EQ(head->AnchoredPosition().x, 0);
    body->SetActive(true);
    EXPECT_EQ(head->AnchoredPosition().x, 1) << "shown at once";
    RunFrame(1);
    EXPECT_EQ(head->AnchoredPosition().x, 3);
    EXPECT_FALSE(head->IsActive());
    animator->speed = 0;
    RunFrame(1);
    EXPECT_EQ(head->AnchoredPosition().x, 3);
    animator->speed = 1;
    RunFrame(3.5);
    EXPECT_EQ(notes, "start late start late start ");
    animator->Play("a", 0, 0.5f);
    EXPECT_EQ(head->AnchoredPosition().x, 3);
    animator->animations = nullptr;
    RunFrame(1);
    EXPECT_EQ(head->AnchoredPosition().x, 3);
    EXPECT_EQ(animator->Length("a"), 0);
}

TEST_F(AnimationTest, ALoopWaitsBeforeEachRoundAndSeveralNodesMoveAlike) {
    const auto arm = SceneObject::Create("arm", body);
    auto animator = body->AddComponent<Animator>();
    animator->patience = 3;
    animator->animations =
        New<AnimationSet>("<clips><clip name='a' loop='true'><event at='0.5' name='half '/>"
                          "<track node='head arm' property='x' keys='0:0 1:8:Linear'/></clip></clips>");
    animator->onEvent.Add([&](const std::string& name) { notes += name; });
    animator->Play("a");
    const struct {
        float seconds, place;
        const char* notes;
    } steps[] = {{2, 0, ""}, {1.25f, 2, ""}, {0.5f, 6, "half "}, {1.25f, 0, "half "}, {2.5f, 4, "half half "}};
    for (auto& step : steps) {
        RunFrame(step.seconds);
        for (auto& part : {head, arm}) EXPECT_FLOAT_EQ(part->AnchoredPosition().x, step.place);
        EXPECT_EQ(notes, step.notes);
    }
}

TEST_F(AnimationTest, SkeletonPlaysOneAfterTheOtherAndGoesBackToItsSetup) {
    auto skeleton = body->AddComponent<Skeleton>();
    skeleton->animations =
        New<AnimationSet>("<clips><clip name='Start'>" + Track("x", "0:10 1:20:Linear") +
                          "</clip><clip name='Loop' length='1'>" + Track("y", "0:0 0.5:4") + "</clip></clips>");
    head->SetAnchoredPosition({7, 0});
    EXPECT_FALSE(skeleton->SetAnimation(0, "none", false));
    EXPECT_EQ(skeleton->Duration("Start"), 1);
    EXPECT_EQ(skeleton->Duration("none"), 0);

    auto start = skeleton->SetAnimation(0, "Start", false);
    start->complete = [&] {
        notes += "over ";
        EXPECT_EQ(head->AnchoredPosition(), (Vec2{20, 0}));
        skeleton->SetAnimation(0, "Loop", true)->complete = [&] { notes += "round "; };
    };
    EXPECT_EQ(head->AnchoredPosition(), (Vec2{10, 0}));
    skeleton->timeScale = 0;
    RunFrame(5);
    skeleton->timeScale = 1;
    RunFrame(0.5);
    EXPECT_EQ(head->AnchoredPosition(), (Vec2{15, 0}));
    RunFrame(1);
    RunFrame(0.5);
    EXPECT_EQ(head->AnchoredPosition(), (Vec2{7, 4})) << "what only the first one moved is back";
    RunFrame(0.75);
    EXPECT_EQ(notes, "over round ");
    skeleton->ClearTracks();
    skeleton->SetToSetupPose();
    RunFrame(1);
    EXPECT_EQ(head->AnchoredPosition(), (Vec2{7, 0}));
}

TEST(AnimationSet, SaysWhatIsWrong) {
    struct Case {
        std::string xml, message;
    };
    for (auto& c : {Case{"<clips><clip", "at byte"}, Case{"<clips/>", "no clips"},
                    Case{"<clips><clip name='a'>" + Track("width", "0:1") + "</clip></clips>",
                         "clip \"a\", track of \"head\": there is no property \"width\""},
                    Case{"<clips><clip>" + Track("x", "0:1 1:b") + "</clip></clips>", "\"b\" is no number"},
                    Case{"<clips><clip>" + Track("x", "0:1:Soft") + "</clip></clips>", "no ease \"Soft\""},
                    Case{"<clips><clip>" + Track("x", "1:1 0:1") + "</clip></clips>", "too late"}}) {
        try {
            New<AnimationSet>(c.xml);
            ADD_FAILURE() << "taken: " << c.xml;
        } catch (const std::exception& error) { EXPECT_THAT(error.what(), HasSubstr(c.message)); }
    }
}

} // namespace
} // namespace Engine
