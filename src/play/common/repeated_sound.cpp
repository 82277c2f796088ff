#include "play/common/repeated_sound.h"

#include "game/progress/config_lookups.h"
#include "kernel/tools/clog.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2 {

using namespace GameFrame;

void RepeatedSound::Start(int audioId) {
    Stop();
    const auto* sound = AudioAttributeConfigManager::Instance().GetAudioAttributeConfigByAudioID(audioId);
    if (!sound || sound->Duration <= 0)
        return CLog::Warning("AudioAttributeConfig has no duration for the repeated sound " + std::to_string(audioId));
    const auto play = [audioId] { PlaySound(audioId); };
    repetition = Sequence().Call(play).Interval(sound->Duration);
    repetition.SetLoops(-1);
}

} // namespace Velmira2
