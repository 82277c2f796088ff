#pragma once
// The rows of the game's sounds, the groups that play them, the one listener and the volumes. Screens play sounds
// through UIAudioManager.

#include "presentation/audio/audio_group.h"
#include "presentation/lazy_table.h"

namespace GameFrame {

class AudioManager {
public:
    static AudioManager& Instance();
    static constexpr int MinNodeId = 1, MaxNodeId = 10000; // the groups' ids stay below the second

    void InitAudioManager(); // once the configuration bundle is there
    void InitAudioManager(const std::vector<AudioData>& rows);
    void Destroy();

    // Absent without a row, and before the table has been read.
    const AudioData* GetAudioData(int id) const { return m_AudioDataDic.Known(id); }
    std::string GetAndroidAudioID(int id) const; // the path for the host's player, empty without one

    // Below the audio root without a parent. Absent for no such kind.
    Ptr<AudioCompositeBase> CreateNode(AudioCompositeType type, Ref<SceneObject> parent = nullptr);
    void DestroyNode(int nodeId);
    void ClearNode(); // forgets the rows, too

    void MoveAudioListen(AudioMode mode);
    void SetMusicGameVolume(VoiceType type, float volume); // 0 to 1, kept; every live sound takes it
    void SetGameVolume(float volume);

private:
    void PreloadSdkEffects();
    void CreateAudioRoot();

    Ref<AudioListener> m_AudioListener;
    Ref<SceneObject> m_AudioRoot;
    OrderedMap<int, Ptr<AudioCompositeBase>> m_NodeDic;
    LazyTable<AudioData> m_AudioDataDic{{"AudioConfig", "音效表", "Audio", "设置音频数据", LogTAG::Audio}};
    OrderedMap<int, std::string> m_SdkEffectPathDic;
};

} // namespace GameFrame
