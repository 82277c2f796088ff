#pragma once
// How values read in logs and texts, whatever the device's language: True, null, 0.5, 1E-06, a member's name.

#include "engine/base/enum_name.h"
#include "engine/base/value.h"

#include <string>

namespace Engine {
struct Type;
}

namespace GameFrame {

// At most 7 digits for a float and 15 for a double; exponent form below 0.00001 and from the digits' limit on.
std::string NumberText(float value);
std::string NumberText(double value);

std::string TextForm(const Value& value);

template <class T> std::string TextForm(const T& value) {
    if constexpr (std::is_same_v<T, bool>) {
        return value ? "True" : "False";
    } else if constexpr (std::is_null_pointer_v<T>) {
        return "null";
    } else if constexpr (std::is_convertible_v<T, std::string_view>) {
        return std::string(std::string_view(value));
    } else if constexpr (std::is_enum_v<T>) {
        return EnumText(value);
    } else if constexpr (std::is_floating_point_v<T>) {
        return NumberText(value);
    } else if constexpr (std::is_integral_v<T>) {
        return std::to_string(value);
    } else if constexpr (requires { value->GetType(); }) {
        if (!value) return "null";
        if constexpr (requires { value->name; })
            return value->name;
        else
            return std::string(value->GetType().fullName);
    } else {
        return value ? TextForm(*value) : "null"; // an optional
    }
}

// "{0}" and so on, replaced by the arguments' texts. A place without an argument stays.
std::string FormatText(std::string_view format, const std::vector<std::string>& arguments);
template <class... A> std::string Format(std::string_view format, const A&... arguments) {
    return FormatText(format, {TextForm(arguments)...});
}

namespace Utility::Text {
using GameFrame::Format;
// The type's full name, and behind a dot the name if there is one.
std::string GetFullName(const Type& type, const std::string& name);
} // namespace Utility::Text

} // namespace GameFrame
