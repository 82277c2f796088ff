#pragma once
// One value for each member of an enumeration that begins with 0 and ends with End.

#include <array>

namespace Engine {

template <class E, class T> struct EnumArray : std::array<T, size_t(E::End)> {
    T& operator[](E member) { return this->at(size_t(member)); }
    const T& operator[](E member) const { return this->at(size_t(member)); }
};

} // namespace Engine
