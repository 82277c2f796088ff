#pragma once
// The framework's message box, with two answers or one, and its overlay for a purchase under way. Both are built when
// they are first shown.

#include "engine/base/value.h"
#include "presentation/lang/game_frame_lang.h"

namespace GameFrame::ConfirmTips {

// What a button says: one of the framework's own texts, or one of the game's by its key.
struct Caption {
    Caption(GameFrameLangKey key);
    template <class T>
    requires(std::is_convertible_v<T, std::string> && !std::is_null_pointer_v<T>) Caption(const T& key)
        : text(OfGame(key)) {}
    std::string text;

private:
    static std::string OfGame(const std::string& key);
};

// The box closes before an answer is called. A second show takes the first one's place.
void ShowConfirm(const std::string& content, Action onTrue, Caption trueCaption, Caption falseCaption, Action onFalse);
void ShowConfirm(const std::string& content, Caption caption, Action onClick);
inline void ShowConfirm(const std::string& content, Action onTrue, Action onFalse) {
    ShowConfirm(content, std::move(onTrue), GameFrameLangKey::True, GameFrameLangKey::Fasle, std::move(onFalse));
}
void CloseConfirm(); // without an answer

void ShowLoadingUI();
void CloseLoadingUI();

} // namespace GameFrame::ConfirmTips
