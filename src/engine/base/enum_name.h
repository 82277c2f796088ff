#pragma once
// The names of enumeration members, read off the compiler, so that they are written once only.

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

namespace EnumNames {

struct Member {
    int value;
    std::string_view name;
};

// Members outside these bounds are not found; an enumeration may raise its own. It needs a fixed type (`enum class`, or
// `enum E : int`).
constexpr int Lowest = -16;
template <class E> constexpr int Highest = 300;

// One function for all values: its spelling lists them, members by name and the others as casts.
template <class E, E... V> std::string_view Spelled() { return __PRETTY_FUNCTION__; }
template <class E, int... I> std::string_view SpelledAll(std::integer_sequence<int, I...>) {
    return Spelled<E, static_cast<E>(I + Lowest)...>();
}
std::vector<Member> Read(std::string_view spelled);

} // namespace EnumNames

template <class E> const std::vector<EnumNames::Member>& NamesOf() {
    static_assert(std::is_enum_v<E> && sizeof(std::underlying_type_t<E>) <= 4);
    static const auto& members = *new std::vector(EnumNames::Read(
        EnumNames::SpelledAll<E>(std::make_integer_sequence<int, EnumNames::Highest<E> - EnumNames::Lowest>())));
    return members;
}

std::string EnumText(const std::vector<EnumNames::Member>& names, int value);
std::optional<int> EnumValue(const std::vector<EnumNames::Member>& names, std::string_view text);

// The member's name; a value without a member prints as digits.
template <class E> std::string EnumText(E value) { return EnumText(NamesOf<E>(), static_cast<int>(value)); }

// By name or by decimal value.
template <class E> std::optional<E> EnumFrom(std::string_view text) {
    const auto value = EnumValue(NamesOf<E>(), text);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

} // namespace Engine
