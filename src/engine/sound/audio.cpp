#define AL_ALEXT_PROTOTYPES
#include "engine/sound/audio.h"

#include "engine/base/log.h"
#include "engine/base/time.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

namespace Engine {

// The device

namespace {
ALCdevice* device = nullptr;
}

void Audio::Start() {
    if (device) return;
    device = alcOpenDevice(nullptr);
    ALCcontext* context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (context && alcMakeContextCurrent(context)) return;
    Log::Warning("There is no audio device: the game is silent");
    if (context) alcDestroyContext(context);
    if (device) alcCloseDevice(device);
    device = nullptr;
}

void Audio::Stop() {
    if (!device) return;
    ALCcontext* context = alcGetCurrentContext();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
    device = nullptr;
}

bool Audio::IsOpen() { return device != nullptr; }

void Audio::Suspend(bool isSuspended) {
    if (device) isSuspended ? alcDevicePauseSOFT(device) : alcDeviceResumeSOFT(device);
}

// A source

void AudioSource::OnCreate() {
    if (playOnCreate && clip) Play();
}

void AudioSource::OnDisable() { Stop(); }
void AudioSource::OnDestroy() { Stop(); }

float AudioSource::Time() const {
    const double at = from + (isRunning ? (Time::Unscaled() - since) * std::max(pitch, 0.0f) : 0);
    if (!clip) return 0;
    return float(loop && Length() > 0 ? std::fmod(at, Length()) : std::min<double>(at, Length()));
}

void AudioSource::SetTime(float seconds) {
    from = std::max(seconds, 0.0f);
    since = Time::Unscaled();
    Silence();
    if (isRunning) Sound();
}

bool AudioSource::IsPlaying() const { return isRunning && clip && clip == played && (loop || Time() < Length()); }

void AudioSource::Play() {
    if (IsPlaying() || Time() >= Length()) from = 0;
    Silence();
    isPaused = false;
    isRunning = bool(clip);
    played = clip;
    since = Time::Unscaled();
    if (isRunning) Sound();
}

void AudioSource::Pause() {
    if (!IsPlaying()) return;
    from = Time();
    isRunning = false;
    isPaused = true;
    Silence();
}

void AudioSource::UnPause() {
    if (isPaused) Play();
}

void AudioSource::Stop() {
    isRunning = isPaused = false;
    from = 0;
    Silence();
}

void AudioSource::OnUpdate() {
    if (!isRunning) return;
    if (clip != played) return Stop();
    if (std::exchange(isWaiting, false)) since = Time::Unscaled(); // it begins late, but from its start
    // From here on with the loop and pitch as they are now.
    const bool isOver = !IsPlaying();
    from = Time();
    since = Time::Unscaled();
    if (isOver) {
        isRunning = false;
        Silence();
    } else {
        Sound();
    }
}

void AudioSource::Sound() {
    if (!Audio::IsOpen()) return;
    const bool isNew = !voice;
    if (isNew) {
        const uint32_t buffer = clip->Buffer();
        if (!buffer) { // the next frame asks again
            isWaiting = clip->IsDecoding();
            return;
        }
        alGetError();
        alGenSources(1, &voice);
        if (alGetError() != AL_NO_ERROR) { // as many as the device can play are at it
            voice = 0;
            return;
        }
        alSourcei(voice, AL_BUFFER, ALint(buffer));
        alSourcef(voice, AL_SEC_OFFSET, Time());
    }
    alSourcef(voice, AL_GAIN, mute ? 0 : std::max(volume, 0.0f));
    alSourcef(voice, AL_PITCH, std::max(pitch, 0.01f));
    alSourcei(voice, AL_LOOPING, loop);
    if (isNew) alSourcePlay(voice);
}

void AudioSource::Silence() {
    if (voice && Audio::IsOpen()) alDeleteSources(1, &voice);
    voice = 0;
}

} // namespace Engine
