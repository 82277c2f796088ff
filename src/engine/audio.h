#pragma once
// Sounds. Position and end are functions of the engine's clock; the device only makes them heard, and without one
// nothing else changes.

#include "engine/asset.h"
#include "engine/component.h"

namespace Engine {

class AudioClip : public Asset {
public:
    TYPE(AudioClip, Asset)
    AudioClip() = default;
    explicit AudioClip(std::string ogg); // throws when it isn't a sound
    ~AudioClip() override;
    float Seconds() const { return seconds; }
    size_t Bytes() const override { return file.size(); }
    uint32_t Buffer() const; // decoded on first use

private:
    std::string file;
    float seconds = 0;
    mutable uint32_t buffer = 0;
};

class AudioListener : public Component {
public:
    TYPE(AudioListener, Component)
};

class AudioSource : public Component {
public:
    TYPE(AudioSource, Component, clip, volume, mute, loop, playOnCreate, spatialBlend, dopplerLevel, pitch)
    Ptr<AudioClip> clip;
    float volume = 1, pitch = 1, spatialBlend = 0, dopplerLevel = 1; // the last two are kept; nothing here is spatial
    bool mute = false, loop = false, playOnCreate = true;

    void Play(); // from the start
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
    void Sound();
    uint32_t voice = 0;
    double since = 0;
    float from = 0;
    bool isRunning = false;
};

namespace Audio {
void Start(); // opens the device; says so once when there is none
void Stop();
void Suspend(bool isSuspended); // with the application
} // namespace Audio

} // namespace Engine
