#include "kernel/text/text_form.h"

#include "engine/scene/scene_object.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>

namespace GameFrame {

namespace {

std::string General(double value, int digits) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    if (value == 0) return "0";
    // "d.ddde±xx" gives the digits and the exponent after rounding.
    const std::string spelled = fmt::format("{:.{}e}", value, digits - 1);
    const auto e = spelled.find('e');
    const int exponent = std::stoi(spelled.substr(e + 1));
    std::string mantissa = spelled.substr(0, e);
    if (mantissa.find('.') != std::string::npos) {
        mantissa.erase(mantissa.find_last_not_of('0') + 1);
        if (mantissa.back() == '.') mantissa.pop_back();
    }
    if (exponent < -5 || exponent >= digits) {
        return fmt::format("{}E{}{:02}", mantissa, exponent < 0 ? '-' : '+', std::abs(exponent));
    }
    const bool isNegative = mantissa.front() == '-';
    std::string figures;
    for (char c : mantissa) {
        if (c >= '0' && c <= '9') figures += c;
    }
    std::string text;
    if (exponent < 0) {
        text = "0." + std::string(-exponent - 1, '0') + figures;
    } else if (int(figures.size()) <= exponent + 1) {
        text = figures + std::string(exponent + 1 - figures.size(), '0');
    } else {
        text = figures.substr(0, exponent + 1) + "." + figures.substr(exponent + 1);
    }
    return isNegative ? "-" + text : text;
}

} // namespace

std::string NumberText(float value) { return General(value, 7); }
std::string NumberText(double value) { return General(value, 15); }

std::string TextForm(const Value& value) {
    if (value.IsNull()) return "null";
    if (auto text = value.As<std::string>()) return *text;
    if (auto number = value.As<int32_t>()) return TextForm(*number);
    if (auto flag = value.As<bool>()) return TextForm(*flag);
    if (auto number = value.As<float>()) return TextForm(*number);
    if (auto number = value.As<int64_t>()) return TextForm(*number);
    if (auto number = value.As<double>()) return TextForm(*number);
    if (auto object = value.As<Ref<SceneObject>>()) return (*object)->name;
    if (auto object = value.As<Ref<Object>>()) return (*object)->GetType().fullName;
    return "?";
}

std::string FormatText(std::string_view format, const std::vector<std::string>& arguments) {
    std::string result;
    for (size_t i = 0; i < format.size(); ++i) {
        size_t index = 0;
        const char* from = format.data() + i + 1;
        const char* end = format.data() + format.size();
        if (format[i] == '{') {
            const auto [after, error] = std::from_chars(from, end, index);
            if (error == std::errc() && after != end && *after == '}' && index < arguments.size()) {
                result += arguments[index];
                i = after - format.data();
                continue;
            }
        }
        result += format[i];
    }
    return result;
}

std::string Utility::Text::GetFullName(const Type& type, const std::string& name) {
    return name.empty() ? type.fullName : type.fullName + "." + name;
}

} // namespace GameFrame
