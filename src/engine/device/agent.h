#pragma once
// Drives the game by commands: one a line, each answered with one line of JSON, {"ok":true,…} or
// {"ok":false,"error":"…"}. Time moves only by commands, 1/60 s a frame, as fast as the machine can.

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
