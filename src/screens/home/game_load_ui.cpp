#include "screens/home/game_load_ui.h"

namespace Velmira2::UI::MainMenu {

DEFINE_TYPE(GameLoadUI)

void GameLoadUI::InitializeLater() {
    const auto bar = Get<Image>("ProgressBar");
    bar->fillAmount = 0;
    progress = Sequence()
                   .Append(Tweens::Fill(bar, 0.5f, 0.5f))
                   .Append(Tweens::Fill(bar, 1, 2))
                   .OnComplete([self = Ptr<GameLoadUI>(this)] { self->CloseSelf(); });
}

void GameLoadUI::Dispose() {
    BaseUI::Dispose();
    progress.Kill();
}

} // namespace Velmira2::UI::MainMenu
