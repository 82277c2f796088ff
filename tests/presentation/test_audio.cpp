// Sounds through their groups: real clips out of bundles, which arrive some frames later, and a clock that moves with
// the frames.

#include "engine/silence.h"
#include "kernel/saving/user_data_prefs.h"
#include "kernel/time/time_module.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/audio/ui_audio_manager.h"
#include "resources/resources_test.h"

namespace GameFrame {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum AudioCompositeType;

class GameAudio : public ResourcesTest {
protected:
    // Ids are the kinds of play; those from 10 on are the same sounds once more.
    static constexpr int Once = 1, Loop = 2, Fade = 3, LoopFade = 4, Other = 10;

    void SetUp() override {
        ResourcesTest::SetUp();
        Store("audio/tune.ogg.bundle", Zip({{"tune.ogg", Engine::Silence(3)}}));
        StoreLists();
        Start();
        GameFrameEntry::Initialize(GameFrameEntry::GetModule<TimeModule>());
        std::vector<AudioData> rows;
        for (int id : {Once, Loop, Fade, LoopFade, Other + Once, Other + Loop}) {
            AudioData row;
            row.id = id;
            row.Ptype = id % Other;
            row.ResPath = "Audio/tune.ogg";
            rows.push_back(row);
        }
        AudioManager::Instance().InitAudioManager(rows);
        for (auto* event : {GlobalEventType::AudioPlayStart, GlobalEventType::AudioPlayEnd}) {
            MsgDispatcher::AddEventListener(event, [this, event](const Args& arguments) {
                const bool isStart = event == std::string(GlobalEventType::AudioPlayStart);
                events.push_back((isStart ? "start " : "end ") + std::to_string(arguments.Get<int>(0)));
            });
        }
    }
    void TearDown() override {
        AudioManager::Instance().Destroy();
        ResourcesTest::TearDown();
    }

    static void Play(AudioCompositeType group, std::vector<int> ids) { UIAudioManager::Instance().Play(group, ids); }
    // The sources that sound, by their kind: "loop".
    static Texts Heard() {
        Texts heard;
        for (auto& component : World::Get().Components()) {
            const auto source = component.As<AudioSource>();
            if (!source || !source->IsPlaying()) continue;
            const std::string& name = source->sceneObject->name;
            heard.push_back(name.substr(0, name.find('_')));
        }
        return heard;
    }
    static float Volume() {
        for (auto& component : World::Get().Components()) {
            if (const auto source = component.As<AudioSource>()) return source->volume;
        }
        return -1;
    }
    static int UsersOfTheClip() {
        int users = 0;
        for (auto& bundle : AssetBundleManager::GetDebugReport().ProviderInfos) {
            if (bundle.BundleName == "audio/tune.ogg.bundle") users += bundle.RefCount;
        }
        return users;
    }
    static void RunUntilHeard(const std::string& kind) {
        RunUntil([&] { return Heard() == Texts{kind}; });
    }
    static void LetLoadsEnd() {
        Frame();
        RunUntil([] { return !Assets::IsBusy() && !AssetBundleManager::IsLoading("audio/tune.ogg.bundle"); });
        for (int i = 0; i < 5; ++i) Frame(); // who waits for them goes on
    }

    Texts events;
};

TEST_F(GameAudio, ASoundThatIsReplacedWhileItLoadsIsNeverHeard) {
    for (int first : {Once, Loop, Fade, LoopFade}) {
        Play(Single, {first});
        Play(Single, {Other + Loop});
        LetLoadsEnd();
        EXPECT_THAT(Heard(), ElementsAre("loop")) << "after kind " << first;
        UIAudioManager::Instance().StopAll();
        EXPECT_THAT(Heard(), IsEmpty());
    }
}

TEST_F(GameAudio, MusicGoesOnAfterAFadeThatWasCutOff) {
    for (int fading : {Fade, LoopFade}) {
        Play(Single, {fading});
        LetLoadsEnd();
        Run(1.2f);
        Play(Single, {Other + Once}); // waits for the fade
        Play(Single, {Other + Loop}); // ends it
        LetLoadsEnd();
        EXPECT_THAT(Heard(), ElementsAre("loop")) << "after kind " << fading;
        UIAudioManager::Instance().StopAll();
    }
}

TEST_F(GameAudio, AStopWhileAPassFadesOutLetsTheNextSoundPlay) {
    Play(Single, {LoopFade});
    RunUntilHeard("loopFade");
    Run(2.3f);
    Play(Single, {Other + Loop});
    EXPECT_THAT(Heard(), ElementsAre("loopFade"));
    Run(1);
    LetLoadsEnd();
    EXPECT_THAT(Heard(), ElementsAre("loop"));
}

TEST_F(GameAudio, AStoppedParallelLoopDoesNotArriveLater) {
    const auto guids = UIAudioManager::Instance().Play(Parallel, {Once, Loop, LoopFade});
    for (int guid : guids) UIAudioManager::Instance().StopParallelAudioByGUID(guid);
    LetLoadsEnd();
    EXPECT_THAT(Heard(), ElementsAre("once")); // it ends by itself
    Run(3.2f);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_THAT(events, ElementsAre("start " + std::to_string(guids[0]), "end " + std::to_string(guids[0])));
}

TEST_F(GameAudio, ASequencePlaysOneAfterAnother) {
    Play(Sequence, {Once, Loop});
    RunUntilHeard("once");
    EXPECT_EQ(events.size(), 1u);
    Run(3.1f);
    RunUntilHeard("once"); // a loop plays once here
    EXPECT_EQ(UsersOfTheClip(), 1);
    Run(3.1f);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(UsersOfTheClip(), 0);
    EXPECT_EQ(events.size(), 4u);
}

TEST_F(GameAudio, FadesInAndFollowsTheSettings) {
    Play(Single, {LoopFade});
    RunUntil([] { return Volume() >= 0; });
    Run(0.5f);
    EXPECT_NEAR(Volume(), 0.5f, 0.1f);
    Run(0.7f);
    EXPECT_FLOAT_EQ(Volume(), 1);
    AudioManager::Instance().SetMusicGameVolume(VoiceType::Music, 0);
    EXPECT_FLOAT_EQ(Volume(), 1); // it is no music
    AudioManager::Instance().SetMusicGameVolume(VoiceType::Sound, 0);
    EXPECT_FLOAT_EQ(Volume(), 0);
}

TEST_F(GameAudio, BeginsAsLoudAsItsOwnSwitchSays) {
    UserDataPrefs::OnInit();
    AudioManager::Instance().SetMusicGameVolume(VoiceType::Music, 0);
    Play(Parallel, {Loop});
    RunUntilHeard("loop");
    EXPECT_EQ(Volume(), 1);
}

} // namespace
} // namespace GameFrame
