#pragma once

namespace GameFrame {

// For a start that can't go on without what is missing or damaged: says so, and ends the program when it was read.
void EndForMissingFiles();

} // namespace GameFrame
