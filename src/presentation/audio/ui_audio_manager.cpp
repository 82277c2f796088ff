#include "presentation/audio/ui_audio_manager.h"

#include "presentation/audio/audio_manager.h"

namespace GameFrame {

UIAudioManager& UIAudioManager::Instance() {
    static auto& instance = *new UIAudioManager;
    return instance;
}

Ptr<AudioCompositeBase> UIAudioManager::Node(AudioCompositeType type) const {
    const auto found = nodes.find(type);
    return found == nodes.end() ? nullptr : found->second;
}

std::vector<int> UIAudioManager::Play(AudioCompositeType type, const std::vector<int>& audioIds) {
    auto node = Node(type);
    if (!node && (node = AudioManager::Instance().CreateNode(type))) nodes[type] = node;
    return node ? node->Play(audioIds) : std::vector<int>();
}

void UIAudioManager::StopParallelAudioByGUID(int guid) {
    if (auto node = Node(AudioCompositeType::Parallel)) node->StopByGUID(guid);
}

void UIAudioManager::StopParallelNode(int voiceType) {
    CLog::AudioLog(Format("StopParallelNode==StopParallelNode[{0}]", voiceType));
    if (auto node = Node(AudioCompositeType::Parallel)) node->Stop(voiceType);
}

void UIAudioManager::StopSingleNode(bool stop) {
    const auto node = Node(AudioCompositeType::Single);
    if (!node || !stop) return;
    nodes.erase(AudioCompositeType::Single); // the next play makes a new one
    AudioManager::Instance().DestroyNode(node->GetNodeId());
}

void UIAudioManager::Destroy() { nodes.clear(); }

void UIAudioManager::StopAll() {
    for (auto& [type, node] : std::exchange(nodes, {})) node->Stop(0); // its fades go on to their end
}

void UIAudioManager::PauseParallerNode(bool isPaused) {
    if (auto node = Node(AudioCompositeType::Parallel)) node->Pause(isPaused);
}

void UIAudioManager::PauseAll(bool isPaused) {
    for (auto& [type, node] : nodes) node->Pause(isPaused);
}

SceneAudioManager& SceneAudioManager::Instance() {
    static auto& instance = *new SceneAudioManager;
    return instance;
}

void SceneAudioManager::Play(AudioCompositeType type, Ref<SceneObject> parent, const std::vector<int>& audioIds) {
    if (type != AudioCompositeType::Parallel) return;
    if (!m_ParallelNode) {
        AudioManager::Instance().MoveAudioListen(AudioMode::A3D);
        m_ParallelNode = AudioManager::Instance().CreateNode(type);
    }
    m_ParallelNode->Play(parent, audioIds);
}

void SceneAudioManager::PauseAll(bool isPaused) {
    if (m_ParallelNode) m_ParallelNode->Pause(isPaused);
}

void SceneAudioManager::StopAll() { Destroy(); }

void SceneAudioManager::Destroy() {
    if (const auto node = std::exchange(m_ParallelNode, nullptr))
        AudioManager::Instance().DestroyNode(node->GetNodeId());
}

} // namespace GameFrame
