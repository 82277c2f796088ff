#include "sdk/analytics/event_records.h"

#include <nlohmann/json.hpp>

namespace VexSDK::NewReport::JsonProperties {

namespace {

// Calls `number` or `text` with the name and the value of each property of the event's own.
template <class Number, class Text> void Visit(const NewReportJsonPropertiesBase& record, Number number, Text text) {
    void* whole = dynamic_cast<void*>(const_cast<NewReportJsonPropertiesBase*>(&record));
    for (auto& field : record.GetType().fields) {
        if (field.shape->kind == Kind::Text)
            text(field.name, Types::As<std::string>(field.in(whole)));
        else
            number(field.name, Types::As<std::optional<int>>(field.in(whole)));
    }
}

} // namespace

void NewReportJsonPropertiesBase::ClearProperties() {
    Visit(
        *this, [](auto, std::optional<int>& number) { number.reset(); }, [](auto, std::string& text) { text.clear(); });
}

std::string NewReportJsonPropertiesBase::ToJson() const {
    auto json = nlohmann::ordered_json::object();
    const auto writeText = [&](std::string_view name, const std::string& text) {
        if (!text.empty()) json[name] = text;
    };
    const auto writeNumber = [&](std::string_view name, std::optional<int> number) {
        if (number) json[name] = *number;
    };
    Visit(*this, writeNumber, writeText);
    writeText("game_name", game_name);
    return json.empty() ? "" : json.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

bool NewReportJsonPropertiesBase::Set(std::string_view property, const Value& value) {
    bool isSet = false;
    const auto set = [&](std::string_view name, auto& place) {
        if (name != property) return;
        using Plain = std::conditional_t<std::is_same_v<decltype(place), std::string&>, std::string, int>;
        const auto given = value.As<Plain>();
        if (given) place = *given;
        isSet = given.has_value();
    };
    Visit(*this, set, set);
    set("game_name", game_name);
    return isSet;
}

#define EVENT(Class, ...)                                                                                              \
    const Type& Class::TypeInfo() {                                                                                    \
        using Self [[maybe_unused]] = Class;                                                                           \
        static const Type& type = *new Type(Types::Describe<Class, void>({ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__)}));   \
        return type;                                                                                                   \
    }                                                                                                                  \
    static const Types::Registered<Class> registered_##Class;
#include "sdk/analytics/events.inc"

} // namespace VexSDK::NewReport::JsonProperties
