#pragma once
// What the program has freed. Pictures come and go by the megabyte: it is kept for the next ones, because fresh memory
// from the system can take longer than a frame.

namespace Engine::Heap {

void KeepFreed(); // from the start on
void GiveBack();  // to the system, which takes a millisecond for each few megabytes

} // namespace Engine::Heap
