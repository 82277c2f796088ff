#include "kernel/saving/keyword_encryption.h"

#include "engine/content/web_request.h"
#include "engine/system/application.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/local_data_cipher.h"
#include "kernel/text/string_tools.h"
#include "kernel/tools/clog.h"

namespace GameFrame::KeywordEncryption {

namespace {
std::unordered_map<std::string, std::string>& Map() {
    static auto& map = *new std::unordered_map<std::string, std::string>;
    return map;
}
} // namespace

std::string GetValue(const std::string& name) {
    auto found = Map().find(name);
    return found == Map().end() ? name : found->second;
}

Routine LoadKeywordMap() {
    auto request = WebRequest::Get(Application::StreamingAssetsPath() + "/" + AppSetting::PlatformName() + "/" +
                                   GameConst::KeywordEncryption);
    request->Send();
    co_await request;
    if (request->HasError()) {
        CLog::Log("关键字：" + request->error);
        co_return;
    }
    try {
        for (auto& line : StringTools::SplitStr(LocalDataCipher::DecryptToString(request->bytes), '\n')) {
            const auto names = StringTools::SplitStr(line, '|');
            if (names.size() == 2) Map().emplace(names[0], StringTools::Trim(names[1]));
        }
    } catch (const std::exception& error) { CLog::Warning("关键字：" + std::string(error.what())); }
}

} // namespace GameFrame::KeywordEncryption
