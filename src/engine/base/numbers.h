#pragma once
// Reading numbers.

#include <charconv>
#include <optional>
#include <string_view>

namespace Engine {

// Nothing when the text isn't a number as a whole.
template <class T> std::optional<T> ToNumber(std::string_view text, int base = 10) {
    T value{};
    const char* end = text.data() + text.size();
    std::from_chars_result read{};
    if constexpr (std::is_floating_point_v<T>)
        read = std::from_chars(text.data(), end, value);
    else
        read = std::from_chars(text.data(), end, value, base);
    return read.ec == std::errc() && read.ptr == end ? std::optional(value) : std::nullopt;
}

} // namespace Engine
