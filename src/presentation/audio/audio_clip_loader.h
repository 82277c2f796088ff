#pragma once
// What touches the engine's sounds and the resources that they come from.

#include "engine/base/value.h"
#include "engine/sound/audio.h"
#include "kernel/tools/utils.h"

namespace GameFrame::AudioClipLoader {

using Utils::RandomId;

// Absent without a parent.
Ref<AudioSource> CreateAudioSource(Ref<SceneObject> parent, const std::string& name);
void DestroyAudioSource(Ref<AudioSource> source); // with its object

struct LoadedClip {
    Ptr<AudioClip> clip; // absent when there is none
    Action UnLoad;       // to be called once, whatever came of the load
};
Task<LoadedClip> LoadAudioClip(std::string resPath);
void UnLoadAudioClip(const std::string& resPath); // gives one use back; LoadedClip::UnLoad does it, too

} // namespace GameFrame::AudioClipLoader
