#pragma once
// What touches the engine's sounds and the resources that they come from.

#include "kernel/tools/utils.h"
#include "resources/res_pipeline.h"

namespace GameFrame::AudioClipLoader {

using Utils::RandomId;

// Absent without a parent.
inline Ref<AudioSource> CreateAudioSource(Ref<SceneObject> parent, const std::string& name) {
    return parent ? Utils::NewSceneObject(parent, name)->AddComponent<AudioSource>() : nullptr;
}
inline void DestroyAudioSource(Ref<AudioSource> source) { // with its object
    if (source) SceneObject::Destroy(source->sceneObject);
}

// Absent when there is none. Whatever came of it, UnLoadAudioClip has to follow, once.
inline Task<Ptr<AudioClip>> LoadAudioClip(std::string resPath) { return ResPipeline::LoadSound(resPath); }
inline void UnLoadAudioClip(const std::string& resPath) { ResPipeline::UnloadSound(resPath); }

} // namespace GameFrame::AudioClipLoader
