#include "host/settings.h"

#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/log.h"

namespace Host {

using Json = nlohmann::ordered_json;

namespace {

Json ReadFile() {
    const auto program = std::filesystem::path("/proc/self/exe");
    std::error_code error;
    for (auto& folder :
         {Engine::Application::Get().persistentData, std::filesystem::read_symlink(program, error).parent_path()}) {
        const auto text = Engine::Files::Read(folder / "host.json");
        if (!text) continue;
        Json json = Json::parse(*text, nullptr, false, true); // with comments
        if (json.is_object()) return json;
        Engine::Log::Error("host.json in " + folder.string() + " is no JSON object: it is left out");
    }
    return Json::object();
}

std::optional<Value> ToValue(const Json& json) {
    if (json.is_boolean()) return json.get<bool>();
    if (json.is_number_integer()) return json.get<int64_t>();
    if (json.is_number()) return json.get<float>();
    if (json.is_string()) return json.get<std::string>();
    return std::nullopt;
}

void TellUnfitAnswers(const Json& json) {
    const auto answers = json.find("answers");
    if (answers == json.end() || !answers->is_object()) return;
    const auto isFit = [](const Json& answer) { return ToValue(answer).has_value(); };
    for (auto& [method, answer] : answers->items()) {
        if (answer.is_object() ? std::all_of(answer.begin(), answer.end(), isFit) : isFit(answer)) continue;
        Engine::Log::Error("host.json: an answer of " + method + " is no truth, number or text");
    }
}

} // namespace

Settings::Settings() : json(ReadFile()) { TellUnfitAnswers(json); }

bool Settings::IsSilent() const { return json.value("silent", Json()) == true; }

std::optional<Value> Settings::Answer(const std::string& method, const Values& arguments) const {
    const auto answers = json.find("answers");
    if (answers == json.end() || !answers->is_object() || !answers->contains(method)) return std::nullopt;
    const Json& answer = (*answers)[method];
    if (!answer.is_object()) return ToValue(answer);
    const auto* key = arguments.empty() ? nullptr : std::get_if<std::string>(&arguments[0]);
    return key && answer.contains(*key) ? ToValue(answer[*key]) : std::nullopt;
}

bool Settings::HasMessage(const std::string& name) const {
    const auto messages = json.find("messages");
    return messages != json.end() && messages->is_object() && messages->contains(name);
}

std::optional<std::string> Settings::Message(const std::string& name, const std::string& text) const {
    if (!HasMessage(name)) return text;
    const Json& change = json["messages"][name];
    if (change.is_null()) return std::nullopt;
    if (change.is_string()) return change.get<std::string>();
    Json message = Json::parse(text, nullptr, false);
    if (!message.is_object() || !change.is_object()) return change.dump();
    message.update(change);
    return message.dump();
}

} // namespace Host
