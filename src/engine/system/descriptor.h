#pragma once
// An open file of the system's, closed with its owner.

#include <unistd.h>
#include <utility>

namespace Engine {

class Descriptor {
public:
    explicit Descriptor(int number) : number(number) {}
    Descriptor(Descriptor&& other) noexcept : number(std::exchange(other.number, -1)) {}
    ~Descriptor() { Close(); }
    bool IsOpen() const { return number >= 0; }
    bool Close() { return number < 0 || close(std::exchange(number, -1)) == 0; }
    int number;
};

} // namespace Engine
