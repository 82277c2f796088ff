#pragma once
// What the buttons of a screen do, as a table, each with its click sound:
//
//     static constexpr Click<HelloUI> clicks[] = {{"BtnHome", &HelloUI::GoHome}, {"BtnClose", &HelloUI::CloseSelf}};
//     BindClicks(this, clicks);

#include "presentation/widgets/ui_extension.h"

namespace Velmira2 {

void PlayClickSound();

template <class Screen> struct Click {
    const char* outlet;
    void (Screen::*action)();
    bool hasSound = true;
};
template <class Screen, size_t N> void BindClicks(Screen* screen, const Click<Screen> (&clicks)[N]) {
    for (const auto& click : clicks) {
        GameFrame::UIExtension::AddClick(screen->template Get<Button>(click.outlet), [screen, click] {
            if (click.hasSound) PlayClickSound();
            (screen->*click.action)();
        });
    }
}

} // namespace Velmira2
