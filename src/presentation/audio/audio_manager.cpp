#include "presentation/audio/audio_manager.h"

#include "engine/system/log.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/global_data.h"
#include "kernel/services.h"
#include "kernel/tools/game_frame_exception.h"
#include "presentation/audio/audio_clip_loader.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/screens/ui_module.h"
#include "resources/bundles/asset_path.h"

namespace GameFrame {

AudioManager& AudioManager::Instance() {
    static auto& instance = *new AudioManager;
    return instance;
}

void AudioManager::InitAudioManager() {
    if (m_AudioDataDic.IsRead()) return;
    m_AudioDataDic.Read();
    if (m_AudioDataDic.IsRead()) PreloadSdkEffects();
}

void AudioManager::InitAudioManager(const std::vector<AudioData>& rows) {
    if (m_AudioDataDic.IsRead()) return;
    LazyTable<AudioData>::Rows byId;
    for (auto& row : rows) {
        if (!byId.emplace(row.id, row).second) {
            throw GameFrameException(Format("the sound {0} is there twice", row.id));
        }
    }
    m_AudioDataDic.Set(std::move(byId));
    PreloadSdkEffects();
}

void AudioManager::Destroy() {
    Services::Sdk().End();
    ClearNode();
    SceneObject::Destroy(m_AudioRoot);
    if (m_AudioListener) SceneObject::Destroy(m_AudioListener->sceneObject);
    UIAudioManager::Instance().Destroy();
}

// The host's player takes the short sounds by path.

void AudioManager::PreloadSdkEffects() {
    Engine::Log::Info("开始预加载音频");
    std::string paths;
    m_SdkEffectPathDic.clear();
    for (auto& [id, row] : m_AudioDataDic.All()) {
        if (AssetPath::Lower(row.ResPath).find("audio/once") == std::string::npos) continue;
        const std::string path = ResPipeline::SoundFile(row.ResPath);
        CLog::AudioLog("SDK加载音频路径：" + path);
        m_SdkEffectPathDic[id] = path;
        paths += path + ",";
    }
    Services::Sdk().PreloadEffect(paths);
    CreateAudioRoot();
    MoveAudioListen(AudioMode::A2D);
}

std::string AudioManager::GetAndroidAudioID(int id) const {
    const auto found = m_SdkEffectPathDic.find(id);
    return found == m_SdkEffectPathDic.end() ? "" : found->second;
}

// Groups

Ptr<AudioCompositeBase> AudioManager::CreateNode(AudioCompositeType type, Ref<SceneObject> parent) {
    if (!m_AudioRoot) {
        Engine::Log::Info("m_AudioRoot是空 播放音频");
        CreateAudioRoot();
        MoveAudioListen(AudioMode::A2D);
    }
    std::vector<int> taken;
    for (auto& [id, node] : m_NodeDic) taken.push_back(id);
    const int id = AudioClipLoader::RandomId(MinNodeId, MaxNodeId, taken);
    if (!parent) parent = m_AudioRoot;
    Ptr<AudioCompositeBase> node;
    if (type == AudioCompositeType::Single) node = New<AudioSingle>(parent, id, "single_" + std::to_string(id));
    if (type == AudioCompositeType::Sequence) node = New<AudioSequence>(parent, id, "sequence_" + std::to_string(id));
    if (type == AudioCompositeType::Parallel) node = New<AudioParallel>(parent, id, "parallel_" + std::to_string(id));
    if (node) m_NodeDic[id] = node;
    return node;
}

void AudioManager::DestroyNode(int nodeId) {
    const auto found = m_NodeDic.find(nodeId);
    if (found == m_NodeDic.end()) return;
    const auto node = found->second;
    node->Stop(0);
    m_NodeDic.erase(nodeId);
}

void AudioManager::ClearNode() {
    for (auto& [id, node] : std::exchange(m_NodeDic, {})) node->Stop(0);
    m_AudioDataDic.Clear();
    m_AudioDataDic.Invalidate();
}

void AudioManager::CreateAudioRoot() {
    if (m_AudioRoot) return;
    m_AudioRoot = SceneObject::Create("AudioRoot");
    m_AudioRoot->SurviveSceneLoads();
}

void AudioManager::MoveAudioListen(AudioMode mode) {
    if (!m_AudioListener) m_AudioListener = SceneObject::Create("AudioListener")->AddComponent<AudioListener>();
    const auto camera = GameFrameEntry::GetModule<UIModule>()->UICamera;
    if (mode == AudioMode::A2D && camera) m_AudioListener->sceneObject->SetParent(camera->sceneObject);
}

// Volumes

void AudioManager::SetMusicGameVolume(VoiceType type, float volume) {
    if (type == VoiceType::Music) GlobalData::SetMusicGameVolume(volume);
    if (type == VoiceType::Sound) {
        GlobalData::SetSoundGameVolume(volume);
        Services::Sdk().SetEffectsVolume(volume);
    }
    MsgDispatcher::SendMessage(GlobalEventType::GlobalVolumeChange, {type, volume});
}

void AudioManager::SetGameVolume(float volume) {
    SetMusicGameVolume(VoiceType::Music, volume);
    SetMusicGameVolume(VoiceType::Sound, volume);
}

} // namespace GameFrame
