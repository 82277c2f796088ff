#include "presentation/audio/audio_action.h"

#include "kernel/events/msg_dispatcher.h"
#include "kernel/events/update_manager.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/global_data.h"
#include "kernel/services.h"
#include "kernel/time/time_module.h"
#include "presentation/audio/audio_clip_loader.h"
#include "presentation/audio/audio_manager.h"

namespace GameFrame {

DEFINE_TYPE(AudioActionBase)
DEFINE_TYPE(AudioOnceAction)
DEFINE_TYPE(AudioLoopAction)
DEFINE_TYPE(AudioFadeAction)
DEFINE_TYPE(AudioLoopFadeAction)

namespace {
int NextGuid() {
    static int last = 0;
    return ++last;
}
} // namespace

AudioActionBase::AudioActionBase(Ref<SceneObject> root, int audioId, Call onStart, Call onEnd)
    : s_AudioRoot(root), s_AudioId(audioId), s_AudioGuid(NextGuid()), s_StartCall(std::move(onStart)),
      s_EndCall(std::move(onEnd)) {}

void AudioActionBase::Play() { Run(); }

Task<void> AudioActionBase::Run() {
    const Ptr<AudioActionBase> self(this);
    const AudioData* row = AudioManager::Instance().GetAudioData(s_AudioId);
    if (!row || !s_AudioRoot) co_return;
    s_AudioData = *row;
    const auto clip = co_await AudioClipLoader::LoadAudioClip(s_AudioData.ResPath);
    holdsClip = true;
    // Stopped meanwhile, or nothing to play or nowhere to play it.
    if (!isDisposed && clip)
        s_audioSource = AudioClipLoader::CreateAudioSource(s_AudioRoot, SourceName() + std::to_string(s_AudioGuid));
    if (!s_audioSource) {
        Dispose();
        co_return;
    }
    s_audioSource->playOnCreate = false;
    s_audioSource->spatialBlend = s_AudioData.Atype == int(AudioMode::A2D) ? 0 : 1;
    if (s_AudioData.Atype == int(AudioMode::A3D)) s_audioSource->dopplerLevel = 0;
    s_audioSource->clip = clip;
    s_audioSource->volume = s_AudioData.Factor() * GetSettingVolume();
    s_audioSource->loop = IsLooping();
    s_audioSource->SetTime(float(s_AudioData.StartTime));
    OnStarting();
    s_audioSource->Play();
    s_UpdateId = UpdateManager::AddHandle(On<&AudioActionBase::OnFrameUpdate>(this));
    MsgDispatcher::AddEventListener(GlobalEventType::GlobalVolumeChange,
                                    On<&AudioActionBase::OnGlobalVolumeChange>(this));
    if (s_StartCall) s_StartCall(s_AudioGuid);
}

void AudioActionBase::OnFrameUpdate() {
    if (isDisposed) return;
    if (s_audioSource)
        OnUpdate();
    else
        End(); // its object was destroyed
}

void AudioActionBase::Pause(bool isPaused) {
    if (!s_audioSource) return;
    isPaused ? s_audioSource->Pause() : s_audioSource->UnPause();
    s_IsPause = isPaused;
}

void AudioActionBase::Mute(bool isMuted) {
    if (s_audioSource) s_audioSource->mute = isMuted;
}

void AudioActionBase::End() {
    const Ptr<AudioActionBase> self(this);
    if (s_audioSource) s_audioSource->Stop();
    // The next sound may start in this call, before this one's bundle is given back.
    if (s_EndCall) s_EndCall(s_AudioGuid);
    Dispose();
}

void AudioActionBase::Dispose() {
    const Ptr<AudioActionBase> self(this);
    if (std::exchange(holdsClip, false)) AudioClipLoader::UnLoadAudioClip(s_AudioData.ResPath);
    if (std::exchange(isDisposed, true)) return;
    if (s_UpdateId) {
        UpdateManager::RemoveHandleById(s_UpdateId);
        MsgDispatcher::RemoveEventListener(GlobalEventType::GlobalVolumeChange,
                                           On<&AudioActionBase::OnGlobalVolumeChange>(this));
    }
    OnDispose();
    AudioClipLoader::DestroyAudioSource(s_audioSource);
}

bool AudioActionBase::IsOver(float secondsBefore) const {
    if (!s_audioSource->IsPlaying() && !s_IsPause) return true;
    const float length = s_audioSource->clip->Seconds();
    const float end = s_AudioData.EndTime > 0 ? std::min(float(s_AudioData.EndTime), length) : length;
    return s_audioSource->Time() >= end - secondsBefore;
}

float AudioActionBase::GetSettingVolume() const {
    switch (S_VoiceType()) {
    case VoiceType::Sound:
        return GlobalData::SoundGameVolume();
    case VoiceType::Music:
        return GlobalData::MusicGameVolume();
    }
    return 1;
}

void AudioActionBase::OnGlobalVolumeChange(const Args& arguments) {
    if (arguments.size() < 2) return;
    const auto type = arguments.Get<VoiceType>(0);
    if (type == S_VoiceType()) RefreshAudioVolume(type, arguments.Get<float>(1));
}

void AudioActionBase::RefreshAudioVolume(VoiceType, float volume) {
    if (s_audioSource) s_audioSource->volume = s_AudioData.Factor() * volume;
}

// Once

void AudioOnceAction::OnStarting() {
    const std::string path = AudioManager::Instance().GetAndroidAudioID(s_AudioData.id);
    if (!path.empty()) s_SdkSoundId = Services::Sdk().PlayEffect(path, s_audioSource->volume);
    if (s_SdkSoundId) s_audioSource->volume = 0;
}

void AudioOnceAction::OnUpdate() {
    if (IsOver()) OnStop();
}

void AudioOnceAction::OnDispose() {
    if (s_SdkSoundId) Services::Sdk().StopEffect(std::exchange(s_SdkSoundId, 0));
}

void AudioOnceAction::RefreshAudioVolume(VoiceType type, float volume) {
    if (!s_SdkSoundId) AudioActionBase::RefreshAudioVolume(type, volume); // the host has its own
}

// Fades

void AudioFadeAction::OnStarting() {
    s_TargetVol = std::exchange(s_audioSource->volume, 0.0f);
    StartFade(true);
}

void AudioFadeAction::OnUpdate() {
    if (!s_IsFadingOut && IsOver(s_FadeTime / 1000.0f)) OnFadePoint();
}

void AudioFadeAction::OnStop() {
    if (s_IsFadingOut) return Dispose();
    if (!s_audioSource) return End();
    s_IsFadingOut = true;
    s_TargetVol = s_audioSource->volume * GetSettingVolume();
    StartFade(false, [this] { End(); });
}

void AudioFadeAction::StartFade(bool isHigh, Action onEnd) {
    auto time = GameFrameEntry::GetModule<TimeModule>();
    if (s_FadeTimerId) time->RemoveTime(s_FadeTimerId);
    const Ptr<AudioFadeAction> self(this);
    auto set = [self, isHigh](float passed) {
        if (self->s_audioSource) self->s_audioSource->volume = self->s_TargetVol * (isHigh ? passed : 1 - passed);
    };
    s_FadeTimerId = time->SetCountDownByMillisecond(
        s_FadeTime,
        [self, set, onEnd](int) {
            self->s_FadeTimerId = 0;
            set(1);
            if (onEnd) onEnd();
        },
        [set](int, int remaining) { set(1 - remaining / float(s_FadeTime)); });
}

void AudioFadeAction::OnDispose() {
    if (s_FadeTimerId) GameFrameEntry::GetModule<TimeModule>()->RemoveTime(std::exchange(s_FadeTimerId, 0));
}

void AudioFadeAction::RefreshAudioVolume(VoiceType type, float volume) {
    s_TargetVol = s_AudioData.Factor() * volume;
    AudioActionBase::RefreshAudioVolume(type, volume);
}

void AudioLoopFadeAction::OnFadePoint() {
    s_IsFadingOut = isPassEnding = true;
    StartFade(false, [this] {
        s_IsFadingOut = isPassEnding = false;
        isLastPass ? End() : StartFade(true);
    });
}

void AudioLoopFadeAction::OnStop() {
    if (isPassEnding && !isLastPass)
        isLastPass = true; // the fade that is under way is its last
    else
        AudioFadeAction::OnStop();
}

} // namespace GameFrame
