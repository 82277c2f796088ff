#include "engine/sound/audio.h"

#include "engine/system/time.h"

#include <AL/al.h>

namespace Engine {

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
    if (!Audio::Device()) return;
    const bool isNew = !voice.Get();
    if (isNew) {
        const uint32_t buffer = clip->Buffer();
        if (!buffer) { // the next frame asks again
            isWaiting = clip->IsDecoding();
            return;
        }
        alGetError();
        uint32_t made = 0;
        alGenSources(1, &made);
        if (alGetError() != AL_NO_ERROR) return; // as many as the device can play are at it
        voice = {made, Audio::Device()};
        alSourcei(made, AL_BUFFER, ALint(buffer));
        alSourcef(made, AL_SEC_OFFSET, Time());
    }
    alSourcef(voice.number, AL_GAIN, mute ? 0 : std::max(volume, 0.0f));
    alSourcef(voice.number, AL_PITCH, std::max(pitch, 0.01f));
    alSourcei(voice.number, AL_LOOPING, loop);
    if (isNew) alSourcePlay(voice.number);
}

void AudioSource::Silence() {
    if (const uint32_t number = std::exchange(voice, {}).Get()) alDeleteSources(1, &number);
}

} // namespace Engine
