#pragma once
// The engine's own log: three levels, from any thread, to whoever listens and to standard error.

#include <exception>
#include <functional>
#include <string>
#include <string_view>

namespace Engine {

enum class LogType { Error, Assert, Warning, Log, Exception };

namespace Log {

void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);
void Exception(std::string_view place, const std::exception& error);

// Whether standard error gets plain information, too: a player's terminal shows warnings and errors. At first it does.
void PrintInfos(bool arePrinted);

// Called on the thread that logs. Returns an id for StopListening.
using Listener = std::function<void(std::string_view text, std::string_view stack, LogType type)>;
int Listen(Listener listener);
void StopListening(int id); // returns when no other thread is inside the listener

} // namespace Log

// The engine's boundary around its calls into game code: an error is logged with its place, and the frame goes on.
// Returns whether the call came through.
template <class F> bool Guard(std::string_view place, F&& call) {
    try {
        call();
        return true;
    } catch (const std::exception& error) {
        Log::Exception(place, error);
        return false;
    }
}

} // namespace Engine
