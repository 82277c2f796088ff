#pragma once
// The compact JSON of "UserData.txt": no blanks, no escapes but three, numbers with few digits, and a lenient reader.
// Everything else uses PlatformJson.

#include "engine/type.h"

#include <memory>

namespace GameFrame {

struct JsonData;
using JsonPtr = std::shared_ptr<JsonData>; // nothing: null

// A parsed value
struct JsonData {
    std::string Type;  // "object", "array", "number", "string" or "bool"
    std::string Value; // of the last three
    OrderedMap<std::string, JsonPtr> Members;
    std::vector<JsonPtr> Items;

    JsonPtr Get(const std::string& key) const;
    int Count() const { return int(Items.size()); }
    const std::string& ToString() const { return Value; }
    int ToInt() const; // throws for what is no whole number
    float ToFloat() const;
    bool ToBool() const { return Value == "true"; }
};

class Json {
public:
    static std::string ToJson(const JsonPtr& tree);
    static JsonPtr ToObject(const std::string& text); // nothing for a text that can't be parsed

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
