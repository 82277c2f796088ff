#pragma once
// The engine's own pool of threads, for reading files and decoding pictures. Objects belong to the main thread: the
// work gets plain data to fill, the answer makes objects of it.

#include <functional>

namespace Engine::Workers {

// The answer runs in the loads phase of a later frame, again and again until it says true. A frame gives all answers
// together a few milliseconds; those that are left go on in the next one.
// Without work there is only the answer.
void Run(std::function<void()> work, std::function<bool()> answer);
bool IsBusy(); // some work isn't finished

} // namespace Engine::Workers
