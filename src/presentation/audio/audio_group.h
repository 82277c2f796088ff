#pragma once
// How sounds relate to each other: one at a time, one after another, or side by side. Every start and end is told by
// "AudioPlayStart" and "AudioPlayEnd" with the sound's number.

#include "presentation/audio/audio_action.h"

#include <deque>

namespace GameFrame {

class AudioCompositeBase : public Counted {
public:
    SHARED_TYPE(AudioCompositeBase, Counted)
    using Ids = std::vector<int>;
    AudioCompositeBase(Ref<SceneObject> parent, int nodeId, const std::string& name);

    int GetNodeId() const { return s_NodeId; }
    virtual Ids Play(const Ids& audioIds) = 0;                                    // parallel: a number for each sound
    virtual Ids Play(Ref<SceneObject> parent, const Ids& audioIds) { return {}; } // parallel: below that object
    virtual void StopByGUID(int guid) {}
    virtual void Stop(int voiceType) = 0; // parallel: those of that VoiceType, 0 for all
    virtual void Pause(bool isPaused) = 0;
    virtual void Destroy();

protected:
    AudioActionType getAudioType(int audioId) const; // Once without a row
    Ptr<AudioActionBase> NewAudio(AudioActionType type, int audioId);
    virtual void OnAudioStart(int guid);
    virtual void OnAudioEnd(int guid);

    Ref<SceneObject> s_AudioRoot; // the sources' parent

private:
    const int s_NodeId;
    const Ref<SceneObject> ownObject;
};

// A new sound replaces the current one, and waits for its fade.
class AudioSingle : public AudioCompositeBase {
public:
    SHARED_TYPE(AudioSingle, AudioCompositeBase)
    using AudioCompositeBase::AudioCompositeBase;
    using AudioCompositeBase::Play;
    Ids Play(const Ids& audioIds) override;
    void Stop(int) override;
    void Pause(bool isPaused) override;
    void Destroy() override;

protected:
    void OnAudioEnd(int guid) override;

private:
    void PlayNext();
    Ptr<AudioActionBase> s_CurAction, s_NextAction;
};

class AudioSequence : public AudioCompositeBase {
public:
    SHARED_TYPE(AudioSequence, AudioCompositeBase)
    using AudioCompositeBase::AudioCompositeBase;
    using AudioCompositeBase::Play;
    Ids Play(const Ids& audioIds) override;
    void Stop(int) override;
    void Pause(bool isPaused) override;
    void Destroy() override;

protected:
    void OnAudioEnd(int guid) override;

private:
    void PlayOneAudio(int audioId);
    std::deque<Ptr<AudioActionBase>> s_ActionQueue; // the first one plays
};

class AudioParallel : public AudioCompositeBase {
public:
    SHARED_TYPE(AudioParallel, AudioCompositeBase)
    using AudioCompositeBase::AudioCompositeBase;
    Ids Play(const Ids& audioIds) override;
    Ids Play(Ref<SceneObject> parent, const Ids& audioIds) override;
    void StopByGUID(int guid) override;
    void Stop(int voiceType) override;
    void Pause(bool isPaused) override;
    void Destroy() override;

protected:
    void OnAudioStart(int guid) override;
    void OnAudioEnd(int guid) override;

private:
    int PlayOneAudio(int audioId);
    void CancelLoading(const std::function<bool(const AudioActionBase&)>& isMeant);
    OrderedMap<int, Ptr<AudioActionBase>> s_ActionDic; // what has started
    std::vector<Ref<AudioActionBase>> loading;
};

} // namespace GameFrame
