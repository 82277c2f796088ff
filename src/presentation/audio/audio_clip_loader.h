#pragma once
// What touches the engine's sounds and the bundles that they come from.

#include "engine/audio.h"

namespace GameFrame::AudioClipLoader {

// Absent without a parent.
Ref<AudioSource> CreateAudioSource(Ref<SceneObject> parent, const std::string& name);
void DestroyAudioSource(Ref<AudioSource> source); // with its object
// Absent when there is none. Each load, whatever its result, is given back by one UnLoadAudioClip.
Task<Ptr<AudioClip>> LoadAudioClip(std::string resPath);
void UnLoadAudioClip(const std::string& resPath);

} // namespace GameFrame::AudioClipLoader
