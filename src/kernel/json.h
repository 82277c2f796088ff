#pragma once
// The compact JSON of "UserData.txt": no blanks, no escapes but three, numbers with few digits, and a lenient reader.
// Everything else uses PlatformJson.

#include "engine/type.h"

namespace GameFrame {

class Json {
public:
    template <class T> static std::string ToJson(const T& value) {
        std::string text;
        Write(Types::ShapeOf<T>(), &value, text);
        return text;
    }
    // Nothing for a text that can't be parsed; throws when a number doesn't fit its field.
    template <class T> static std::optional<T> ToObject(const std::string& text) {
        T value{};
        return Read(text, Types::ShapeOf<T>(), &value) ? std::optional(std::move(value)) : std::nullopt;
    }

private:
    static void Write(const Shape& shape, const void* value, std::string& text);
    static bool Read(const std::string& text, const Shape& shape, void* value);
};

} // namespace GameFrame
