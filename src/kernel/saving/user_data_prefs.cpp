#include "kernel/saving/user_data_prefs.h"

#include "engine/system/files.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/data_manager.h"
#include "kernel/saving/file_manager.h"
#include "kernel/saving/game_path.h"
#include "kernel/saving/md5.h"
#include "kernel/services.h"
#include "kernel/text/json.h"
#include "kernel/text/string_tools.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

namespace {

struct State {
    std::optional<OrderedMap<std::string, UserVariable>> variables; // absent before OnInit
    std::string lastSavedMd5;
};

State& Store() {
    static auto& state = *new State;
    return state;
}

std::string File() { return GamePath::Instance().UserDataPath + GameConst::UserDataFileName; }

const UserVariable* Find(const std::string& key) {
    auto& variables = Store().variables;
    if (!variables) return nullptr;
    auto found = variables->find(key);
    return found == variables->end() ? nullptr : &found->second;
}

UserVariable* Entry(const std::string& key) {
    if (!Store().variables || key.empty()) return nullptr;
    auto& entry = (*Store().variables)[key];
    entry.Key = key;
    return &entry;
}

// What a cut text still holds. A quotation mark inside a value is written as a code, so braces are easily told apart.
std::string UpToTheLastWholeEntry(const std::string& text) {
    size_t end = 0;
    bool isInValue = false;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '"') isInValue = !isInValue;
        if (text[i] == '}' && !isInValue) end = i + 1;
    }
    return text.substr(0, end);
}

// Takes what can be read, and throws when that isn't all.
void Read(const std::string& text, OrderedMap<std::string, UserVariable>& variables) {
    const bool isWhole = StringTools::Trim(text).ends_with("]}");
    const auto tree = Json::ToObject(isWhole ? text : UpToTheLastWholeEntry(text));
    const auto list = tree ? tree->Get("UserDataList") : nullptr;
    bool isRead = isWhole && list && list->Type == DataType::ARRAY;
    for (auto& item : list ? list->GetList() : std::vector<JsonPtr>()) {
        UserVariable variable;
        try {
            variable = Json::GetT<UserVariable>(*item);
        } catch (const std::logic_error&) {} // a number that is none, or too large
        if (variable.Key && !variable.Key->empty())
            variables[*variable.Key] = variable;
        else
            isRead = false;
    }
    if (!isRead) throw std::runtime_error("not all of it can be read");
}

} // namespace

void UserDataPrefs::OnInit() {
    if (Store().variables) {
        CLog::FrameworkLog("UserDataPrefs已经初始化");
        return;
    }
    auto& variables = Store().variables.emplace();
    const std::string text = FileManager::Instance().ReadFileText(File());
    const bool isUnreadable = Files::IsUnreadable(File());
    if (text.empty() && !isUnreadable && !FileManager::Instance().IsFileExists(File())) {
        Services::Sdk().ReportClientError(1001, "文件不存在");
        return;
    }
    try {
        if (isUnreadable) throw std::runtime_error("it can't be read now");
        Read(text, variables);
    } catch (const std::exception& error) {
        CLog::Warning(std::string("UserData.txt: ") + error.what());
        Files::SetAside(File(), error);
        Services::Sdk().ReportClientError(1001, "数据解析失败");
        if (!variables.empty()) OnSave(); // what could be read has no other place now
    }
}

void UserDataPrefs::OnSave() {
    if (DataManagerPool::storageDisabled) {
        CLog::Warning("UserDataPrefs数据存储功能被禁用了");
        return;
    }
    if (!Store().variables) return;
    UserData data;
    data.UserDataList.emplace();
    for (auto& [key, variable] : *Store().variables) data.UserDataList->push_back(variable);
    const std::string text = Json::ToJson(data);
    const std::string digest = MD5Utils::MD5(text);
    if (digest == Store().lastSavedMd5) {
        CLog::Log("UserData数据没有发生变化，不存储");
        return;
    }
    if (!FileManager::Instance().SaveFile(File(), text, true)) return;
    Store().lastSavedMd5 = digest;
    const auto* user = Find(UserDataKey::LoginUserID);
    const std::string id = user ? user->StrVar.value_or("") : "";
    Services::Sdk().ReportUserDataSaved(!user ? "空" : id.empty() ? "userId空" : id);
}

void UserDataPrefs::SetInt(const std::string& key, int value) {
    if (auto* entry = Entry(key)) entry->IntVar = value;
}
void UserDataPrefs::SetFloat(const std::string& key, float value) {
    if (auto* entry = Entry(key)) entry->FloatVar = value;
}
void UserDataPrefs::SetString(const std::string& key, const std::string& value) {
    if (auto* entry = Entry(key)) entry->StrVar = value;
}

int UserDataPrefs::GetInt(const std::string& key, int otherwise) {
    auto* entry = Find(key);
    return entry ? entry->IntVar : otherwise;
}
float UserDataPrefs::GetFloat(const std::string& key, float otherwise) {
    auto* entry = Find(key);
    return entry ? entry->FloatVar : otherwise;
}
std::string UserDataPrefs::GetString(const std::string& key, const std::string& otherwise) {
    auto* entry = Find(key);
    return entry && entry->StrVar ? *entry->StrVar : otherwise;
}

bool UserDataPrefs::HasKey(const std::string& key) { return Find(key); }
void UserDataPrefs::DeleteKey(const std::string& key) {
    if (Store().variables) Store().variables->erase(key);
}
void UserDataPrefs::DeleteAll() {
    if (Store().variables) Store().variables->clear();
}
void UserDataPrefs::Reset() { Store() = {}; }

} // namespace GameFrame
