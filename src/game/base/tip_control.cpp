#include "game/base/tip_control.h"

#include "engine/motion/tween.h"
#include "game/base/game_screens.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(TipControl)

namespace {

Task<void> PushTip(std::string languageKey, TipPlace place) {
    const auto screen = GameScreens::Open("TipTextUI", {TipControl::DefaultTipAnima, TipControl::DefaultTipAnima});
    if (!screen) co_return;
    co_await screen->Await(); // an earlier tip may have opened it, and its layout still be on the way
    if (auto* tips = dynamic_cast<TipScreen*>(screen.Get()); tips && !screen->IsDisposed())
        tips->PushTip(languageKey, place);
}

} // namespace

void TipControl::ShowTip(const std::string& languageKey, TipPlace place) { PushTip(languageKey, place); }

void TipControl::PlayTipAnima(Ref<SceneObject> target, TipAnima kind, ShowUIType direction, float seconds) {
    const bool isIn = direction == ShowUIType::ShowIn;
    switch (kind) {
    case TipAnima::TipAnima_Scale:
        if (isIn) target->SetLocalScale({0, 0, 0});
        Tweens::Scale(target, isIn ? 1 : 0, seconds);
        break;
    case TipAnima::TipAnima_ScaleX:
        if (isIn) target->SetLocalScale({0, 1, 0});
        Tweens::ScaleX(target, isIn ? 1 : 0, seconds);
        break;
    case TipAnima::TipAnima_ScaleY:
        if (isIn) target->SetLocalScale({1, 0, 0});
        Tweens::ScaleY(target, isIn ? 1 : 0, seconds);
        break;
    case TipAnima::TipAnima_Alpha:
        for (auto& graphic : target->GetComponentsBelow<Graphic>()) {
            auto fade = Tweens::Alpha(graphic, 0, seconds);
            if (isIn) fade.From();
        }
        break;
    case TipAnima::TipAnima_None:
        break;
    }
}

} // namespace Velmira2
