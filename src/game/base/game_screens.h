#pragma once
// Opens and closes the game's screens by the names of their classes, which its rules needn't know otherwise.

#include "presentation/screens/base_ui.h"

namespace Velmira2::GameScreens {

// False, with a line in the log, while there is no such screen. Ask before anything is closed for it.
bool Exists(const std::string& className);
Ptr<GameFrame::BaseUI> Open(const std::string& className, const Args& arguments = {}); // absent when there is none
void Close(const std::string& className);
// Behind the closed curtains: closes a screen and goes on.
void Change(const std::string& closed, Action open);

} // namespace Velmira2::GameScreens
