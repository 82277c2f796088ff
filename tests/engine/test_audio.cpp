// Without a device: what the game sees of a sound depends on the engine's clock only.

#include "engine/base/frame.h"
#include "engine/base/time.h"
#include "engine/scene/world.h"
#include "engine/silence.h"
#include "engine/sound/audio.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

class AudioTest : public testing::Test {
protected:
    void SetUp() override { source->clip = New<AudioClip>(Silence(2)); }
    void TearDown() override {
        World::Get().Clear();
        Time::Reset();
    }
    Ref<AudioSource> source = SceneObject::Create("sound")->AddComponent<AudioSource>();
};

TEST_F(AudioTest, PlaysToItsEndOnTheClock) {
    EXPECT_FLOAT_EQ(source->clip->Seconds(), 2);
    EXPECT_FALSE(source->IsPlaying());
    source->SetTime(0.5f);
    source->Play();
    EXPECT_TRUE(source->IsPlaying());
    Time::SetScale(0); // sounds go on in a game that stands still
    RunFrame(1);
    EXPECT_FLOAT_EQ(source->Time(), 1.5f);
    source->Pause();
    RunFrame(1);
    EXPECT_FALSE(source->IsPlaying());
    source->UnPause();
    RunFrame(0.25);
    EXPECT_FLOAT_EQ(source->Time(), 1.75f);
    RunFrame(1);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_FLOAT_EQ(source->Time(), 2);
    source->UnPause();
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    EXPECT_FLOAT_EQ(source->Time(), 0);
    EXPECT_TRUE(source->IsPlaying());
    source->sceneObject->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioTest, LoopGoesAroundToTheClipsStart) {
    source->loop = true;
    source->SetTime(1.5f);
    source->Play();
    RunFrame(1);
    EXPECT_FLOAT_EQ(source->Time(), 0.5f);
    RunFrame(10);
    EXPECT_TRUE(source->IsPlaying());
    source->loop = false; // ends with this pass
    EXPECT_TRUE(source->IsPlaying());
    RunFrame(1.5);
    EXPECT_FALSE(source->IsPlaying());
}

TEST(AudioClip, RefusesWhatIsNoSound) {
    EXPECT_THROW(New<AudioClip>("OggS, or so it says"), std::exception);
    EXPECT_THROW(New<AudioClip>(""), std::exception);
}

} // namespace
} // namespace Engine
