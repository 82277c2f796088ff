#pragma once
// Sounds. Position and end are functions of the engine's clock; the device only makes them heard, and without one
// nothing else changes.

#include "engine/base/asset.h"
#include "engine/scene/component.h"

#include <memory>

namespace Engine {

// A buffer or a voice that the device keeps for us. It goes with the device, and another device doesn't know its
// number.
struct OnDevice {
    uint32_t number = 0;
    int device = 0;
    uint32_t Get() const; // 0 when it is gone
};

class AudioClip : public Asset {
public:
    SHARED_TYPE(AudioClip, Asset)
    AudioClip() = default;
    explicit AudioClip(std::string ogg); // throws when it isn't a sound
    ~AudioClip() override;
    float Seconds() const { return seconds; }
    size_t Bytes() const override { return file ? file->size() : 0; }
    // For the device; 0 until it is decoded, which begins on first use, with each device anew, and holds up no frame.
    uint32_t Buffer();
    bool IsDecoding() const { return isDecoding; }

private:
    std::shared_ptr<const std::string> file;
    float seconds = 0;
    OnDevice buffer;
    int askedFor = 0; // the device
    bool isDecoding = false;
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
    OnDevice voice;        // none while nothing is heard
    double since = 0, from = 0;
    bool isRunning = false, isPaused = false;
    bool isWaiting = false; // for its clip to be decoded
};

namespace Audio {
void Start();                   // opens the device, and from now on another one whenever it is away
void Stop();                    // at the program's end
int Device();                   // 1 for the first, 2 for the one that took its place; 0 while there is none
void Suspend(bool isSuspended); // with the application
} // namespace Audio

} // namespace Engine
