/*
 * Keeps the life counters by which a Ref tells whether its object still exists, and the queue of
 * objects waiting for deletion. Nothing here takes a lock.
 */
#include "engine/base/object.h"

#include <deque>
#include <string>
#include <vector>

namespace Engine {

namespace {

std::vector<uint32_t*>& FreeCells() {
    static auto& cells = *new std::vector<uint32_t*>;
    return cells;
}

uint32_t* TakeCell() {
    // A deque doesn't move its elements as it grows, so pointers to cells stay valid.
    static auto& cells = *new std::deque<uint32_t>;
    if (FreeCells().empty()) return &cells.emplace_back(1);
    uint32_t* cell = FreeCells().back();
    FreeCells().pop_back();
    return cell;
}

std::vector<Object*>& Ended() {
    static auto& objects = *new std::vector<Object*>;
    return objects;
}

} // namespace

Absent::Absent(std::string_view call)
    : std::runtime_error("use of an absent " +
                         std::string(call.substr(call.rfind("T = ") + 4, call.rfind(']') - call.rfind("T = ") - 4))) {}

Object::Object() : life(TakeCell()) {}

void Object::Retire() {
    if (!life) return;
    // A Ref compares this count with the one it stored, so the step must come before the cell is
    // reused.
    ++*life;
    FreeCells().push_back(life);
    life = nullptr;
}

void DeleteLater(Object* object) { Ended().push_back(object); }

void DeleteNow() {
    // Deleting one may end others.
    while (!Ended().empty()) {
        std::vector<Object*> now;
        // Destructors may queue more objects; swapping keeps the list being walked unchanged.
        now.swap(Ended());
        for (Object* object : now) delete object;
    }
}

} // namespace Engine
