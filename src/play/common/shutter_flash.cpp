#include "play/common/shutter_flash.h"

#include "engine/motion/tween.h"
#include "game/base/game_consts.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

void FireShutterFlash(Ref<Image> flash) {
    flash->color.a = 1;
    Tweens::FadedAlpha(flash, 0, 0.8f);
    PlaySound(AudioParams::PHOTOGRAPH);
}

} // namespace Velmira2::UI::MainMenu
