#pragma once
// One sound being played: loads its clip, makes a source under its group's object, follows it to its end and cleans up.
// Once it plays, the frames hold it; before that, who waits for it.

#include "engine/sound/audio.h"
#include "presentation/audio/audio_data.h"

namespace GameFrame {

class AudioActionBase : public Counted {
public:
    SHARED_TYPE(AudioActionBase, Counted)
    using Call = std::function<void(int guid)>;
    AudioActionBase(Ref<SceneObject> root, int audioId, Call onStart, Call onEnd);

    void Play();
    void Pause(bool isPaused);
    void Mute(bool isMuted);
    bool IsPlaying() const { return s_audioSource && s_audioSource->IsPlaying(); }
    void Stop() { // a fade takes its time
        const Ptr<AudioActionBase> self(this);
        if (!IsDisposed()) OnStop();
    }
    void Dispose(); // at once, and nobody is told
    bool IsDisposed() const { return isDisposed; }

    int GetAudioGuid() const { return s_AudioGuid; }
    Ref<AudioSource> GetAudioSource() const { return s_audioSource; }
    VoiceType S_VoiceType() const { return s_AudioData.VoiceType; } // known from Play on
    virtual bool IsLooping() const { return false; }

protected:
    virtual const char* SourceName() const = 0;
    virtual void OnStarting() {} // the source is ready, and silent or not as this leaves it
    virtual void OnUpdate() {}   // every frame while there is a source
    virtual void OnStop() { End(); }
    virtual void OnDispose() {}
    virtual void RefreshAudioVolume(VoiceType type, float volume);
    void End();
    float GetSettingVolume() const;
    bool IsOver(float secondsBefore = 0) const; // its end is reached, or that near

    AudioData s_AudioData;
    Ref<AudioSource> s_audioSource;
    bool s_IsPause = false;

private:
    Task<void> Run();
    void OnFrameUpdate();
    void OnGlobalVolumeChange(const Args& arguments);

    const Ref<SceneObject> s_AudioRoot;
    const int s_AudioId, s_AudioGuid;
    const Call s_StartCall, s_EndCall;
    int s_UpdateId = 0;
    bool holdsClip = false; // as soon as its load has ended
    bool isDisposed = false;
};

class AudioOnceAction : public AudioActionBase {
public:
    SHARED_TYPE(AudioOnceAction, AudioActionBase)
    using AudioActionBase::AudioActionBase;

protected:
    const char* SourceName() const override { return "once_"; }
    void OnStarting() override;
    void OnUpdate() override;
    void OnDispose() override;
    void RefreshAudioVolume(VoiceType type, float volume) override;

private:
    int s_SdkSoundId = 0; // when the host's player plays it, the silent source only times it
};

class AudioLoopAction : public AudioActionBase {
public:
    SHARED_TYPE(AudioLoopAction, AudioActionBase)
    using AudioActionBase::AudioActionBase;
    bool IsLooping() const override { return true; }

protected:
    const char* SourceName() const override { return "loop_"; }
};

class AudioFadeAction : public AudioActionBase {
public:
    SHARED_TYPE(AudioFadeAction, AudioActionBase)
    using AudioActionBase::AudioActionBase;

protected:
    static constexpr int s_FadeTime = 1000; // milliseconds
    const char* SourceName() const override { return "fade_"; }
    void OnStarting() override;
    void OnUpdate() override;
    void OnStop() override;
    void OnDispose() override;
    void RefreshAudioVolume(VoiceType type, float volume) override;
    virtual void OnFadePoint() { OnStop(); } // a fade's time before the end
    void StartFade(bool isHigh, Action onEnd = nullptr);

    bool s_IsFadingOut = false;

private:
    float s_TargetVol = 0;
    int s_FadeTimerId = 0;
};

// Fades out at the end of each pass and in again at the next one's start.
class AudioLoopFadeAction : public AudioFadeAction {
public:
    SHARED_TYPE(AudioLoopFadeAction, AudioFadeAction)
    using AudioFadeAction::AudioFadeAction;
    bool IsLooping() const override { return true; }

protected:
    const char* SourceName() const override { return "loopFade_"; }
    void OnStop() override;
    void OnFadePoint() override;

private:
    bool isPassEnding = false, isLastPass = false;
};

} // namespace GameFrame
