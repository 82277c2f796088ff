#include "sdk/analytics/event_records.h"

#include <nlohmann/json.hpp>

namespace VexSDK::NewReport::JsonProperties {

namespace {
// The whole record, as its fields take it.
void* Whole(const NewReportJsonPropertiesBase* record) {
    return dynamic_cast<void*>(const_cast<NewReportJsonPropertiesBase*>(record));
}
} // namespace

void NewReportJsonPropertiesBase::ClearProperties() {
    for (auto& field : GetType().fields) field.shape->clear(field.in(Whole(this)));
}

std::string NewReportJsonPropertiesBase::ToJson() const {
    nlohmann::ordered_json json = nlohmann::ordered_json::object();
    for (auto& field : GetType().fields) {
        void* value = field.in(Whole(this));
        if (field.shape->kind == Kind::Text) {
            if (auto& text = Types::As<std::string>(value); !text.empty()) json[field.name] = text;
        } else if (auto& number = Types::As<std::optional<int>>(value)) {
            json[field.name] = *number;
        }
    }
    if (!game_name.empty()) json["game_name"] = game_name;
    return json.empty() ? "" : json.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

bool NewReportJsonPropertiesBase::Set(std::string_view property, const Value& value) {
    const auto text = value.As<std::string>();
    const auto number = value.As<int>();
    if (property == "game_name" && text) {
        game_name = *text;
        return true;
    }
    for (auto& field : GetType().fields) {
        if (field.name != property) continue;
        const bool isText = field.shape->kind == Kind::Text;
        if (isText && text) Types::As<std::string>(field.in(Whole(this))) = *text;
        if (!isText && number) Types::As<std::optional<int>>(field.in(Whole(this))) = number;
        return isText ? text.has_value() : number.has_value();
    }
    return false;
}

#define EVENT(Class, ...)                                                                                              \
    const Type& Class::TypeInfo() {                                                                                    \
        using Self = Class;                                                                                            \
        static const Type& type = *new Type(Types::Describe<Class, void>({ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__)}));   \
        return type;                                                                                                   \
    }                                                                                                                  \
    static const Types::Registered<Class> registered_##Class;
#include "sdk/analytics/events.inc"

} // namespace VexSDK::NewReport::JsonProperties
