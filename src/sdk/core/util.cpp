#include "sdk/core/util.h"

#include "engine/base/numbers.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/data_manager.h"
#include "kernel/saving/file_manager.h"
#include "kernel/saving/game_path.h"
#include "kernel/text/platform_json.h"
#include "kernel/text/string_tools.h"
#include "kernel/tools/clog.h"

#include <nlohmann/json.hpp>

namespace VexSDK {

using GameFrame::CLog;
using GameFrame::FileManager;
using Tree = nlohmann::ordered_json;

namespace {

template <class T> T Number(const std::string& text, T otherwise) {
    const std::string digits = GameFrame::StringTools::Trim(text);
    return ToNumber<T>(std::string_view(digits).substr(digits.starts_with('+'))).value_or(otherwise);
}

std::string TextOf(const Tree& value) {
    if (value.is_null()) return "";
    if (value.is_string()) return value.get<std::string>();
    if (value.is_boolean()) return GameFrame::TextForm(value.get<bool>());
    if (value.is_number_float()) return GameFrame::TextForm(value.get<double>()); // 1.0 reads 1
    return value.dump();
}

Answer Read(const Tree& tree) {
    Answer answer;
    if (!tree.is_object()) return answer;
    answer.isNull = false;
    for (auto& [key, value] : tree.items()) answer.values[key] = TextOf(value);
    return answer;
}

Tree Parse(const std::string& text) { return Tree::parse(text, nullptr, false); }

std::string Shown(const std::string& text, const Tree& tree, Util::Content content) {
    if (content == Util::Content::Plain) return text;
    std::string keys;
    const Tree& sample = tree.is_array() && !tree.empty() ? tree.front() : tree;
    if (sample.is_object()) {
        for (auto& [key, value] : sample.items()) keys += (keys.empty() ? "" : ",") + key;
    }
    return "[" + keys + "]";
}

std::string LoginFile() { return GameFrame::GamePath::Instance().UserDataPath + "LoginUserInfo.txt"; }
std::string CommodityFile() {
    return GameFrame::GamePath::Instance().UserDataPath + GameFrame::AppSetting::MineGameName() + "IapCommodity.txt";
}

template <class T> std::optional<T> ReadFile(const std::string& path) {
    try {
        const std::string text = FileManager::Instance().ReadFilByEncrypt(path);
        if (!text.empty()) return GameFrame::PlatformJson::Read<T>(text);
    } catch (const std::exception& error) { // whose text may quote what is enciphered
        CLog::Error("读取本地文件[" + path + "]发生异常");
        Files::SetAside(path, error);
    }
    return std::nullopt;
}

OrderedMap<std::string, std::string> DataParseUserInfo(const std::string& text) {
    OrderedMap<std::string, std::string> values;
    const size_t from = std::min(text.find_first_not_of('{'), text.size());
    const std::string inner = text.substr(from, text.find_last_not_of('}') + 1 - from);
    for (auto& part : GameFrame::StringTools::SplitStr(inner, ',')) {
        if (const auto equals = part.find('='); equals != std::string::npos)
            values.emplace(GameFrame::StringTools::Trim(part.substr(0, equals)), part.substr(equals + 1));
    }
    return values;
}

} // namespace

std::string Answer::operator[](const std::string& key) const {
    const auto found = values.find(key);
    return found == values.end() ? "" : found->second;
}
int Answer::Int(const std::string& key, int otherwise) const { return Util::ToInt((*this)[key], otherwise); }
int64_t Answer::Long(const std::string& key, int64_t otherwise) const {
    return Number<int64_t>((*this)[key], otherwise);
}

int Util::ToInt(const std::string& text, int otherwise) { return Number<int>(text, otherwise); }

Answer Util::DataParse(const std::string& text, Content content) {
    const Tree tree = Parse(text);
    Log::Info("get callback data: " + Shown(text, tree, content));
    return Read(tree);
}

Answer Util::ReadObject(const std::string& json) { return Read(Parse(json)); }

std::vector<Answer> Util::DataParses(const std::string& text, Content content) {
    const Tree tree = Parse(text);
    Log::Info("DataParses:get callback data: " + Shown(text, tree, content));
    std::vector<Answer> answers;
    if (tree.is_array()) {
        for (auto& item : tree) answers.push_back(Read(item));
    }
    return answers;
}

std::optional<LoginUserData> Util::ResolveUserInfo(const std::string& text) {
    if (text.empty()) {
        CLog::Log("Login:用户数据解析失败，用户数据为空");
        return std::nullopt;
    }
    const auto values = DataParseUserInfo(text);
    LoginUserData user;
    for (auto* field : LoginUserData::TypeInfo().AllFields()) {
        if (auto found = values.find(std::string(field->name)); found != values.end())
            *static_cast<std::string*>(field->in(&user)) = found->second;
    }
    return user;
}

std::optional<LoginUserData> Util::ReadLoginUserInfo() { return ReadFile<LoginUserData>(LoginFile()); }
void Util::SaveLoginUserInfo(const LoginUserData& user) {
    FileManager::Instance().SaveFileByEncrypt(LoginFile(), GameFrame::PlatformJson::Write(user));
}
void Util::DeleteLoginInfo() { FileManager::Instance().DelFile(LoginFile()); }

std::vector<Commodity> Util::ReadCommodityInfo() {
    return ReadFile<std::vector<Commodity>>(CommodityFile()).value_or(std::vector<Commodity>());
}
bool Util::SaveCommodityInfo(const std::vector<Commodity>& owned) {
    if (GameFrame::DataManagerPool::storageDisabled) {
        CLog::Warning("IapCommodity: 数据存储功能被禁用了");
        return false;
    }
    return FileManager::Instance().SaveFileByEncrypt(CommodityFile(), GameFrame::PlatformJson::Write(owned));
}
void Util::DeleteCommodityInfo() { FileManager::Instance().DelFile(CommodityFile()); }

void Util::DeleteSDKCashInfo() {
    DeleteCommodityInfo();
    DeleteLoginInfo();
}

} // namespace VexSDK
