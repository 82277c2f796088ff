#pragma once
// Opens and closes the game's screens by the names of their classes, which its rules needn't know otherwise.

#include "presentation/screens/base_ui.h"

namespace Velmira2::GameScreens {

// False, with a line in the log, while there is no such screen. Ask before anything is closed for it.
bool Exists(const std::string& className);
Ptr<GameFrame::BaseUI> Open(const std::string& className, const Args& arguments = {}); // absent when there is none
void Close(const std::string& className);

// The way from one screen to the next: the curtains close, `open` runs unseen, they open again.
//
//     GameScreens::Change([] { GameScreens::Open("LoadingUI"); });
//
// The open screens hear no more touches from the call on, and all but `staying` close behind the curtains: nobody
// closes his own screen before, or a bare wall is seen. Tips and the banner's strip stay. A second change while the
// curtains close is a second tap, and nothing.
struct Passage {
    std::vector<std::string> staying; // class names
    Action opened;                    // when the curtains are open again
    float hold = 0;                   // seconds closed; 0: the usual ones
};
void Change(Action open, const Passage& passage = {});

// Without curtains: the screen hears no more touches, and closes once the next one stands in its place. That one hears
// them a moment later.
void Replace(Ptr<GameFrame::BaseUI> screen, const std::string& className, const Args& arguments = {});

} // namespace Velmira2::GameScreens
