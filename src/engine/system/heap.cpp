#include "engine/system/heap.h"

#include <malloc.h>

namespace Engine {

void Heap::KeepFreed() {
    constexpr int Megabyte = 1 << 20;
    mallopt(M_ARENA_MAX, 1); // what a worker has used serves the main thread, too
    mallopt(M_MMAP_THRESHOLD, 32 * Megabyte);
    mallopt(M_TRIM_THRESHOLD, 256 * Megabyte);
}

void Heap::GiveBack() { malloc_trim(0); }

} // namespace Engine
