#pragma once
// Plays the game's sounds by their ids in "AudioConfig":
//
//     PlaySound(AudioParams::SET_FREE);

#include "presentation/audio/audio_data.h"

namespace GameFrame {

class AudioCompositeBase;

class UIAudioManager {
public:
    static UIAudioManager& Instance();

    // A parallel play answers a number for each sound; with it a looping one is stopped.
    std::vector<int> Play(AudioCompositeType type, const std::vector<int>& audioIds);
    void StopParallelAudioByGUID(int guid);
    void StopParallelNode(int voiceType); // 0 for all, or those of that VoiceType
    void StopSingleNode(bool stop);
    void StopAll();
    void PauseParallerNode(bool isPaused);
    void PauseAll(bool isPaused);
    void Destroy(); // when the audio manager has ended its groups

private:
    Ptr<AudioCompositeBase> Node(AudioCompositeType type) const; // absent before its first play
    OrderedMap<AudioCompositeType, Ptr<AudioCompositeBase>> nodes;
};

// Once, beside whatever else is heard.
inline void PlaySound(int audioId) { UIAudioManager::Instance().Play(AudioCompositeType::Parallel, {audioId}); }

// Plays them below a scene object.
class SceneAudioManager {
public:
    static SceneAudioManager& Instance();
    void Play(AudioCompositeType type, Ref<SceneObject> parent, const std::vector<int>& audioIds); // parallel only
    void PauseAll(bool isPaused);
    void PauseParallerNode(bool isPaused) { PauseAll(isPaused); }
    void StopAll();
    void Destroy();

private:
    Ptr<AudioCompositeBase> m_ParallelNode;
};

} // namespace GameFrame
