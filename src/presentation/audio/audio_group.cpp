#include "presentation/audio/audio_group.h"

#include "kernel/events/msg_dispatcher.h"
#include "kernel/tools/utils.h"
#include "presentation/audio/audio_manager.h"

namespace GameFrame {

DEFINE_TYPE(AudioCompositeBase)
DEFINE_TYPE(AudioSingle)
DEFINE_TYPE(AudioSequence)
DEFINE_TYPE(AudioParallel)

AudioCompositeBase::AudioCompositeBase(Ref<SceneObject> parent, int nodeId, const std::string& name)
    : s_AudioRoot(Utils::NewSceneObject(parent, name)), s_NodeId(nodeId), ownObject(s_AudioRoot) {}

void AudioCompositeBase::Destroy() { SceneObject::Destroy(ownObject); }

AudioActionType AudioCompositeBase::getAudioType(int audioId) const {
    const AudioData* row = AudioManager::Instance().GetAudioData(audioId);
    return row ? AudioActionType(row->Ptype) : AudioActionType::Once;
}

Ptr<AudioActionBase> AudioCompositeBase::NewAudio(AudioActionType type, int audioId) {
    // Its sounds must not keep a group alive.
    const Ref<AudioCompositeBase> group(this);
    auto onStart = [group](int guid) {
        if (group) group->OnAudioStart(guid);
    };
    auto onEnd = [group](int guid) {
        if (group) group->OnAudioEnd(guid);
    };
    switch (type) {
    case AudioActionType::Once:
        return New<AudioOnceAction>(s_AudioRoot, audioId, onStart, onEnd);
    case AudioActionType::Loop:
        return New<AudioLoopAction>(s_AudioRoot, audioId, onStart, onEnd);
    case AudioActionType::Fade:
        return New<AudioFadeAction>(s_AudioRoot, audioId, onStart, onEnd);
    case AudioActionType::LoopFade:
        return New<AudioLoopFadeAction>(s_AudioRoot, audioId, onStart, onEnd);
    }
    CLog::Error(Format("the sound {0} has no such kind of play: {1}", audioId, int(type)));
    return nullptr;
}

void AudioCompositeBase::OnAudioStart(int guid) { MsgDispatcher::SendMessage(GlobalEventType::AudioPlayStart, {guid}); }
void AudioCompositeBase::OnAudioEnd(int guid) { MsgDispatcher::SendMessage(GlobalEventType::AudioPlayEnd, {guid}); }

// Single

AudioSingle::Ids AudioSingle::Play(const Ids& audioIds) {
    const int audioId = audioIds.empty() ? 0 : audioIds[0];
    s_NextAction = NewAudio(getAudioType(audioId), audioId);
    const auto current = s_CurAction;
    if (current) current->Stop();
    // A second stop cuts a fade off without a word.
    if (s_CurAction == current && (!current || current->IsDisposed())) PlayNext();
    return {};
}

void AudioSingle::PlayNext() {
    s_CurAction = std::exchange(s_NextAction, nullptr);
    if (const auto current = s_CurAction) current->Play();
}

void AudioSingle::OnAudioEnd(int guid) {
    s_CurAction = nullptr;
    AudioCompositeBase::OnAudioEnd(guid);
    if (!s_CurAction) PlayNext(); // else a listener has played another
}

void AudioSingle::Stop(int) {
    s_NextAction = nullptr;
    if (const auto current = s_CurAction) current->Stop();
    Destroy();
}

void AudioSingle::Pause(bool isPaused) {
    if (s_CurAction) s_CurAction->Pause(isPaused);
}

void AudioSingle::Destroy() {
    if (const auto current = std::exchange(s_CurAction, nullptr)) current->Dispose();
    AudioCompositeBase::Destroy();
}

// Sequence

AudioSequence::Ids AudioSequence::Play(const Ids& audioIds) {
    for (int audioId : audioIds) PlayOneAudio(audioId);
    return {};
}

void AudioSequence::PlayOneAudio(int audioId) {
    const auto type = getAudioType(audioId);
    const auto action = NewAudio(type == AudioActionType::Loop ? AudioActionType::Once : type, audioId);
    if (!action) return;
    s_ActionQueue.push_back(action);
    if (s_ActionQueue.size() == 1) action->Play();
}

void AudioSequence::OnAudioEnd(int guid) {
    Ptr<AudioActionBase> next;
    if (!s_ActionQueue.empty() && s_ActionQueue.front()->GetAudioGuid() == guid) {
        s_ActionQueue.pop_front();
        if (!s_ActionQueue.empty()) next = s_ActionQueue.front();
    }
    AudioCompositeBase::OnAudioEnd(guid);
    // A listener may have stopped it all.
    if (next && !s_ActionQueue.empty() && s_ActionQueue.front() == next) next->Play();
}

void AudioSequence::Stop(int) {
    for (auto& action : std::exchange(s_ActionQueue, {})) {
        if (action->GetAudioSource()) action->Stop();
        action->Dispose();
    }
    Destroy();
}

void AudioSequence::Pause(bool isPaused) {
    for (auto& action : s_ActionQueue) action->Pause(isPaused);
}

void AudioSequence::Destroy() {
    for (auto& action : std::exchange(s_ActionQueue, {})) action->Dispose();
    AudioCompositeBase::Destroy();
}

// Parallel

AudioParallel::Ids AudioParallel::Play(const Ids& audioIds) {
    Ids guids;
    for (int audioId : audioIds) guids.push_back(PlayOneAudio(audioId));
    return guids;
}

AudioParallel::Ids AudioParallel::Play(Ref<SceneObject> parent, const Ids& audioIds) {
    if (!parent) return {};
    s_AudioRoot = parent;
    return Play(audioIds);
}

int AudioParallel::PlayOneAudio(int audioId) {
    const auto action = NewAudio(getAudioType(audioId), audioId);
    if (!action) return 0;
    std::erase_if(loading, [](auto& other) { return !other || other->IsDisposed() || other->GetAudioSource(); });
    loading.push_back(action);
    action->Play();
    return action->GetAudioGuid();
}

void AudioParallel::OnAudioStart(int guid) {
    for (auto& action : loading) {
        if (action && action->GetAudioGuid() == guid) s_ActionDic[guid] = Ptr<AudioActionBase>(&*action);
    }
    AudioCompositeBase::OnAudioStart(guid);
}

void AudioParallel::OnAudioEnd(int guid) {
    s_ActionDic.erase(guid);
    AudioCompositeBase::OnAudioEnd(guid);
}

void AudioParallel::StopByGUID(int guid) {
    if (const auto found = s_ActionDic.find(guid); found != s_ActionDic.end()) {
        const auto action = found->second;
        action->Stop();
    } else {
        CancelLoading([guid](const AudioActionBase& action) { return action.GetAudioGuid() == guid; });
    }
}

void AudioParallel::CancelLoading(const std::function<bool(const AudioActionBase&)>& isMeant) {
    // One that ends by itself may still be heard; the others would go on for ever.
    for (auto& action : loading) {
        if (action && !action->GetAudioSource() && action->IsLooping() && isMeant(*action)) action->Dispose();
    }
}

void AudioParallel::Stop(int voiceType) {
    auto isMeant = [=](const AudioActionBase& action) {
        return voiceType == 0 || VoiceType(voiceType) == action.S_VoiceType();
    };
    CancelLoading(isMeant);
    for (auto& [guid, action] : OrderedMap(s_ActionDic)) {
        if (!isMeant(*action)) continue;
        action->Stop();
        s_ActionDic.erase(guid);
    }
}

void AudioParallel::Pause(bool isPaused) {
    for (auto& [guid, action] : OrderedMap(s_ActionDic)) action->Pause(isPaused);
}

void AudioParallel::Destroy() {
    for (auto& [guid, action] : std::exchange(s_ActionDic, {})) action->Dispose();
    AudioCompositeBase::Destroy();
}

} // namespace GameFrame
