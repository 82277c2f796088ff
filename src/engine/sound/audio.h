#pragma once
// Sounds. Position and end are functions of the engine's clock; the device only makes them heard, and without one
// nothing else changes.

#include "engine/base/asset.h"
#include "engine/scene/component.h"

#include <memory>

namespace Engine {

class AudioClip : public Asset {
public:
    SHARED_TYPE(AudioClip, Asset)
    AudioClip() = default;
    explicit AudioClip(std::string ogg); // throws when it isn't a sound
    ~AudioClip() override;
    float Seconds() const { return seconds; }
    size_t Bytes() const override { return file ? file->size() : 0; }
    uint32_t Buffer(); // for the device; 0 until it is decoded, which begins on first use and holds up no frame
    bool IsDecoding() const { return isDecoding; }

private:
    std::shared_ptr<const std::string> file;
    float seconds = 0;
    uint32_t buffer = 0;
    bool isAsked = false, isDecoding = false;
};

class AudioListener : public Component {
public:
    SHARED_TYPE(AudioListener, Component)
};

class AudioSource : public Component {
public:
    SHARED_TYPE(AudioSource, Component, clip, volume, mute, loop, playOnCreate, spatialBlend, dopplerLevel, pitch)
    Ptr<AudioClip> clip;
    float volume = 1, pitch = 1, spatialBlend = 0, dopplerLevel = 1; // the last two are kept; nothing here is spatial
    bool mute = false, loop = false, playOnCreate = true;

    void Play(); // from the start, or from the time that was set or paused at
    void Pause();
    void UnPause();
    void Stop();
    bool IsPlaying() const; // true in the call that starts it, false when paused or at the end
    float Time() const;     // seconds
    void SetTime(float seconds);

    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    float Length() const { return clip ? clip->Seconds() : 0; }
    void Sound();
    void Silence();

    Ptr<AudioClip> played; // another clip ends the playing
    uint32_t voice = 0;    // the device's; 0 while nothing is heard
    double since = 0, from = 0;
    bool isRunning = false, isPaused = false;
    bool isWaiting = false; // for its clip to be decoded
};

namespace Audio {
void Start(); // opens the device; says so once when there is none
void Stop();  // at the program's end
bool IsOpen();
void Suspend(bool isSuspended); // with the application
} // namespace Audio

} // namespace Engine
