#include "screens/result/likes.h"

#include "engine/base/random.h"
#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2::UI::MainMenu {

Sequence RollLikes(Ref<Text> label) {
    const int likes = GameControl::I()->MakeupLikesNum = Random::Range(2136, 10000);
    label->text = std::to_string(likes);
    GameFrame::UIAudioManager::Instance().Play(GameFrame::AudioCompositeType::Parallel, {AudioParams::LIKES});
    return Sequence().Append(Tweens::Value(0, float(likes), 1.5f, [label](float value) {
        if (label) label->text = std::to_string(int(value)) + " likes";
    }));
}

} // namespace Velmira2::UI::MainMenu
