#include "play/common/repeated_sound.h"

#include "game/progress/config_lookups.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2 {

using namespace GameFrame;

void RepeatedSound::Start(int audioId) {
    Stop();
    const auto* sound = AudioAttributeConfigManager::Instance().GetAudioAttributeConfigByAudioID(audioId);
    if (!sound || sound->Duration <= 0) return;
    const auto play = [audioId] { PlaySound(audioId); };
    repetition = Sequence().Call(play).Interval(sound->Duration);
    repetition.SetLoops(-1);
}

} // namespace Velmira2
