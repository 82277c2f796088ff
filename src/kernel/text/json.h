#pragma once
// The compact JSON of "UserData.txt": no blanks, no escapes but three, numbers with few digits, and a lenient reader.
// Everything else uses PlatformJson.

#include "engine/base/type.h"
#include "kernel/text/text_form.h"

#include <memory>

namespace GameFrame {

// The kinds of values
namespace DataType {
inline constexpr const char *NUMBER = "number", *STRING = "string", *BOOL = "bool";
inline constexpr const char *ARRAY = "array", *DICTIONARY = "dictionary", *OBJECT = "object", *OTHER = "other";
} // namespace DataType

namespace JsonTools {
std::string GetDataType(const Shape& shape);
template <class T> std::string GetDataType() { return GetDataType(Types::ShapeOf<T>()); }
} // namespace JsonTools

struct JsonData;
using JsonPtr = std::shared_ptr<JsonData>; // nothing: null

// A value, parsed or to be written
struct JsonData {
    std::string Type;  // a DataType: OBJECT, ARRAY, NUMBER, STRING or BOOL
    std::string Value; // of the last three
    OrderedMap<std::string, JsonPtr> Members;
    std::vector<JsonPtr> Items;

    void SetValue(const std::string& key, JsonPtr member) { Members[key] = std::move(member); }
    void SetValue(std::vector<JsonPtr> items); // makes it an array
    template <class T>
    requires std::is_arithmetic_v<T>
    void SetValue(T number) { SetScalar(DataType::NUMBER, TextForm(number)); }
    void SetValue(bool value) { SetScalar(DataType::BOOL, value ? "true" : "false"); }
    void SetValue(const std::string& text) { SetScalar(DataType::STRING, text); }
    void SetValue(const char* text) { SetScalar(DataType::STRING, text); }

    JsonPtr Get(const std::string& key) const;
    std::vector<std::string> GetKeys() const; // in the order in which they came
    const std::vector<JsonPtr>& GetList() const { return Items; }
    const OrderedMap<std::string, JsonPtr>& GetObjDict() const { return Members; }
    int Count() const { return int(Items.size()); }
    const std::string& ToString() const { return Value; }
    int ToInt() const; // throws for what is no whole number
    float ToFloat() const;
    bool ToBool() const;
    Engine::Value ToValue() const; // the list, bool, float or text that it is

private:
    void SetScalar(std::string type, std::string value);
};

class Json {
public:
    static std::string ToJson(const JsonPtr& tree);
    static JsonPtr ToObject(const std::string& text); // nothing for a text that can't be parsed

    // Throws for a list with an empty element.
    template <class T> static std::string ToJson(const T& value) {
        std::string text;
        Write(Types::ShapeOf<T>(), &value, text);
        return text;
    }
    // Nothing for a text that can't be parsed; throws when a number doesn't fit its field.
    template <class T> static std::optional<T> ToObject(const std::string& text) {
        const auto tree = ToObject(text);
        return tree ? std::optional(GetT<T>(*tree)) : std::nullopt;
    }
    template <class T> static T GetT(const JsonData& tree) {
        T value{};
        Bind(Types::ShapeOf<T>(), &value, tree);
        return value;
    }

private:
    static void Write(const Shape& shape, const void* value, std::string& text);
    static void Bind(const Shape& shape, void* value, const JsonData& node);
};

} // namespace GameFrame
