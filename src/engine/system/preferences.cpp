#include "engine/system/preferences.h"

#include "engine/system/application.h"
#include "engine/system/files.h"

#include <nlohmann/json.hpp>

namespace Engine::Preferences {

namespace {

using Json = nlohmann::ordered_json;

std::optional<Json> kept;

std::filesystem::path File() { return Application::Get().persistentData / "preferences.json"; }

Json& All() {
    if (kept) return *kept;
    kept = Json::object();
    if (const auto text = Files::Read(File())) {
        try {
            Json read = Json::parse(*text);
            if (!read.is_object()) throw std::runtime_error("no object");
            kept = std::move(read);
        } catch (const std::exception& error) { Files::SetAside(File(), error); }
    }
    return *kept;
}

void Set(const std::string& key, Json value) {
    Json& entry = All()[key];
    if (entry == value && entry.type() == value.type()) return;
    entry = std::move(value);
    Save();
}

template <class T> T Get(const std::string& key, bool (Json::*isKind)() const noexcept, const T& otherwise) {
    const auto found = All().find(key);
    return found != All().end() && ((*found).*isKind)() ? found->template get<T>() : otherwise;
}

} // namespace

int GetInt(const std::string& key, int otherwise) { return Get(key, &Json::is_number_integer, otherwise); }
void SetInt(const std::string& key, int value) { Set(key, value); }
float GetFloat(const std::string& key, float otherwise) { return Get(key, &Json::is_number_float, otherwise); }
void SetFloat(const std::string& key, float value) { Set(key, value); }
std::string GetText(const std::string& key, const std::string& otherwise) {
    return Get(key, &Json::is_string, otherwise);
}
void SetText(const std::string& key, const std::string& value) { Set(key, value); }
bool Has(const std::string& key) { return All().contains(key); }

void Delete(const std::string& key) {
    if (All().erase(key)) Save();
}

void Save() { Files::Write(File(), All().dump(1, ' ', false, Json::error_handler_t::replace)); }
void Reload() { kept.reset(); }

} // namespace Engine::Preferences
