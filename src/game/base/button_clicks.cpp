#include "game/base/button_clicks.h"

#include "game/base/game_consts.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2 {

using namespace GameFrame;

void PlayClickSound() { PlaySound(AudioParams::AUDIO_BUTTON_CLICK); }

} // namespace Velmira2
