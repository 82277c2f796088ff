#pragma once
// What the home screen and the choice of a game share: the backdrop, the figure of a character and buttons that sound.

#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu::HomeStage {

void FitBackground(Ref<SpriteRenderer> backdrop); // over the whole canvas, whatever its shape
void PlayClickSound();

// What the buttons of a screen do.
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

// Loads a character's figure and puts it below the node at that height. `ready` isn't called when there is no such
// figure, or no such node any more.
void LoadFigure(const std::string& modelName, Ref<SceneObject> parent, float height,
                std::function<void(Ref<SceneObject>)> ready);

} // namespace Velmira2::UI::MainMenu::HomeStage
