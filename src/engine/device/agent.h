#pragma once
// Drives the game by commands: one a line, each answered with one line of JSON, {"ok":true,…} or
// {"ok":false,"error":"…"}. Time moves only by commands, 1/60 s a frame, as fast as the machine can.
//
//     step [FRAMES]                  one frame, or so many
//     wait NAME [SECONDS]            until it is shown; "gone" until it isn't any more. 30 without a number
//     find NAME                      where it is, what it shows, whether it is enabled and a finger reaches it
//     tree [NAME] [DEPTH]            the same for all below it
//     tap NAME | tap X,Y             in pixels from the lower left corner
//     press X,Y [FINGER]             then "move X,Y [FINGER]" and "release [FINGER]"
//     drag X,Y X,Y [SECONDS]
//     key NAME                       of a KeyCode, a letter or a digit
//     focus on | focus off           as when the player turns to another program
//     shot FILE                      the picture of the last frame, a PNG
//     events | calls | logs          the game's events, its calls of the native host, the log: what is new
//     host NAME [TEXT]               a message of the native host
//     quit
//
// A name may be the ending of a path, "SettingUI/BtnClose", and have a number among those shown, "MakeupIcon#2".

#include <functional>
#include <iosfwd>
#include <string>

namespace Engine {

namespace Agent {

// Before each frame the agent waits in real time while something is busy, so that a run doesn't depend on the machine's
// speed; at most that long in a row.
void AddBusy(std::function<bool()> isBusy, double seconds = 60);
// One more line for the answer to `events` or `calls`. Without an agent nothing is kept.
void Note(const std::string& command, std::string text);
// Takes the messages of `host NAME [TEXT]`.
void SetHost(std::function<void(const std::string& name, const std::string& text)> deliver);

} // namespace Agent

// Until `quit`, the end of the commands or the game's own end. The quit notification is left to the caller, as after
// the window's close button.
void RunAgent(std::istream& commands, std::ostream& answers);

} // namespace Engine
