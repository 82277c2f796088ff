#pragma once
// What the stand-in draws itself, above everything of the game.

#include "engine/base/value.h"
#include "engine/scene/scene_object.h"

namespace Host::Surfaces {

using Engine::Action;
using Engine::Ref;
using Engine::SceneObject;

enum class Text {
    Yes,
    No,
    AskExit,
    AskPurchase,
    Advertisement,
    WatchVideo,
    PrivacyTitle,
    Privacy,
    TermsTitle,
    Terms,
    PictureSaved,
};
std::string In(Text text); // the game's language, which is the device's if the game knows it

void Toast(const std::string& text);
Ref<SceneObject> Ask(const std::string& question, std::function<void(bool isYes)> answered);
void ShowPage(const std::string& title, const std::string& text);

// A picture in place of an ad, with the seconds that it still takes. The player may close it earlier.
void PlayAd(const std::string& text, int seconds, std::function<void(bool isWatched)> ended);
void ShowBanner(float height); // as a part of the screen's, at its lower edge
void HideBanner();

} // namespace Host::Surfaces
