// What the game sees of a sound depends on the engine's clock only, with a device or without.

#include "engine/scene/world.h"
#include "engine/silence.h"
#include "engine/sound/audio.h"
#include "engine/system/time.h"
#include "frames.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <atomic>
#include <dlfcn.h>
#include <gtest/gtest.h>

namespace {
std::atomic<bool> isPlugged = false, isStuck = false;

template <class Function> Function* Real(Function*, const char* name) {
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}
} // namespace

// In place of the library's: a device that comes and goes.
extern "C" ALCdevice* alcOpenDevice(const ALCchar* name) {
    static const auto real = Real(alcOpenDevice, "alcOpenDevice");
    isStuck.wait(true);
    return isPlugged ? real(name) : nullptr;
}
extern "C" void alcGetIntegerv(ALCdevice* device, ALCenum what, ALCsizei size, ALCint* values) {
    static const auto real = Real(alcGetIntegerv, "alcGetIntegerv");
    real(device, what, size, values);
    if (what == ALC_CONNECTED) *values = isPlugged;
}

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

TEST_F(AudioTest, IsHeardWheneverThereIsADevice) {
    setenv("ALSOFT_DRIVERS", "null", 1);
    auto isHeard = [] {
        ALint state = 0;
        alGetSourcei(1, AL_SOURCE_STATE, &state);
        return Audio::Device() && state == AL_PLAYING;
    };
    source->loop = true;
    source->Play();
    isStuck = true;
    Audio::Start(); // the game begins all the same
    EXPECT_EQ(Audio::Device(), 0);
    isStuck = false;
    isStuck.notify_all();
    for (int i = 0; i < 2; ++i) {
        isPlugged = true;
        EXPECT_TRUE(RunFramesUntil(isHeard)) << i; // somebody opens it, somebody decodes
        isPlugged = false;
        EXPECT_TRUE(RunFramesUntil([] { return !Audio::Device(); })) << i;
        EXPECT_TRUE(source->IsPlaying());
    }
    Audio::Stop();
}

TEST(AudioClip, RefusesWhatIsNoSound) {
    EXPECT_THROW(New<AudioClip>("OggS, or so it says"), std::exception);
    EXPECT_THROW(New<AudioClip>(""), std::exception);
}

} // namespace
} // namespace Engine
