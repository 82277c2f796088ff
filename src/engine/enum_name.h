#pragma once
// The names of enumeration members, read off the compiler, so that they are written once only.

#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

namespace EnumNames {

template <auto V> constexpr std::string_view Spelled() {
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("V = ") + 4);
    text.remove_suffix(1);
    // A value without a member is spelled as a cast.
    if (text.front() == '(') return {};
    const auto colon = text.rfind(':');
    return colon == std::string_view::npos ? text : text.substr(colon + 1);
}

struct Member {
    int value;
    std::string_view name;
};

// Members outside these bounds are not found. Enumerations need a fixed type (`enum class`, or `enum E : int`).
constexpr int Lowest = -16, Highest = 300;

template <class E, int... I> std::vector<Member> Collect(std::integer_sequence<int, I...>) {
    static constexpr std::string_view names[] = {Spelled<static_cast<E>(I + Lowest)>()...};
    std::vector<Member> members;
    for (int i = 0; i < int(sizeof...(I)); ++i) {
        if (!names[i].empty()) members.push_back({i + Lowest, names[i]});
    }
    return members;
}

} // namespace EnumNames

template <class E> const std::vector<EnumNames::Member>& NamesOf() {
    static_assert(std::is_enum_v<E> && sizeof(std::underlying_type_t<E>) <= 4);
    static const auto members =
        EnumNames::Collect<E>(std::make_integer_sequence<int, EnumNames::Highest - EnumNames::Lowest>());
    return members;
}

inline std::string EnumText(const std::vector<EnumNames::Member>& names, int value) {
    for (auto& member : names) {
        if (member.value == value) return std::string(member.name);
    }
    return std::to_string(value);
}

inline std::optional<int> EnumValue(const std::vector<EnumNames::Member>& names, std::string_view text) {
    for (auto& member : names) {
        if (member.name == text) return member.value;
    }
    int value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

// The member's name; a value without a member prints as digits.
template <class E> std::string EnumText(E value) { return EnumText(NamesOf<E>(), static_cast<int>(value)); }

// By name or by decimal value.
template <class E> std::optional<E> EnumFrom(std::string_view text) {
    const auto value = EnumValue(NamesOf<E>(), text);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

} // namespace Engine
