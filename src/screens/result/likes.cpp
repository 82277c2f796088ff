#include "screens/result/likes.h"

#include "engine/motion/animation.h"
#include "engine/system/random.h"
#include "engine/text/text.h"
#include "game/base/game_consts.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

Sequence RollLikes(const BaseUI& screen, const std::string& number) {
    const int likes = Random::Range(2136, 10000);
    const auto label = screen.Get<Text>(number);
    label->text = std::to_string(likes);
    PlaySound(AudioParams::LIKES);
    if (const auto cheering = screen.gameObject->GetComponent<Animator>()) cheering->Play("count");
    return Sequence().Append(Tweens::Value(0, float(likes), 1.5f, [label](float value) {
        if (label) label->text = std::to_string(int(value)) + " likes";
    }));
}

} // namespace Velmira2::UI::MainMenu
