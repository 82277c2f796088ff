#include "engine/motion/particles.h"
#include "engine/scene/world.h"
#include "engine/system/frame.h"
#include "engine/system/random.h"
#include "engine/system/time.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

class ParticleTest : public testing::Test {
protected:
    void TearDown() override {
        World::Get().Clear();
        Time::Reset();
    }
    std::vector<int> Counts(int frames) {
        std::vector<int> counts;
        for (int i = 0; i < frames; ++i) {
            RunFrame(0.5);
            counts.push_back(system->Count());
        }
        return counts;
    }
    Ref<ParticleSystem> system = SceneObject::Create("object")->AddComponent<ParticleSystem>();
};

TEST_F(ParticleTest, EmitsLivesAndEnds) {
    system->Stop();
    system->Clear();
    system->rate = 4;
    system->burst = 5;
    system->loop = false;
    system->lifetime = {0.9f, 0.9f};
    system->Play();
    EXPECT_EQ(system->Count(), 5);
    EXPECT_EQ(Counts(5), (std::vector{7, 4, 2, 0, 0}));
    EXPECT_FALSE(system->IsPlaying());
    system->Emit(1000);
    EXPECT_EQ(system->Count(), system->maxCount);
    system->loop = true;
    system->Clear();
    system->Play();
    EXPECT_EQ(Counts(4), (std::vector{7, 9, 9, 9})) << "a burst at every start";
}

TEST_F(ParticleTest, PlaysWhenItsObjectBecomesActive) {
    EXPECT_EQ(Counts(1), std::vector{5});
    system->sceneObject->SetActive(false);
    EXPECT_EQ(Counts(1), std::vector{5});
    system->playOnCreate = false;
    system->Stop();
    system->sceneObject->SetActive(true);
    EXPECT_EQ(Counts(2), (std::vector{0, 0}));
}

} // namespace
} // namespace Engine
