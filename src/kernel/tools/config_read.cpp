#include "kernel/tools/config_read.h"

#include "kernel/text/string_tools.h"

namespace GameFrame {

ConfigRead::Text ConfigRead::Load(const std::string& table) {
    if (!Source) CLog::Error("ResourcesInfo为NULL");
    const Text text = Source ? Source(table) : std::nullopt;
    if (!text) CLog::Error("配置文件不存在" + table);
    return text;
}

Task<void> ConfigRead::waitLoadComplate() {
    co_await Until([] { return finishedCount == requestedCount; });
}

OrderedMap<std::string, std::string> ConfigRead::Records(const std::string& text, const std::string& table) {
    OrderedMap<std::string, std::string> records;
    auto parts = StringTools::SplitStr(text, '^');
    if (!parts.empty()) parts.pop_back(); // what no "^" ends
    for (auto& part : parts) {
        if (part.empty()) continue;
        const size_t from = part.find(':'), to = part.find(',', from);
        std::string key = to == std::string::npos ? "" : part.substr(from + 1, to - from - 1);
        key.erase(0, std::min(key.find_first_not_of('"'), key.size()));
        key.erase(key.find_last_not_of('"') + 1);
        if (key.empty())
            CLog::Error("配置文件" + table + " 中数据[" + part + "]不合法");
        else if (!records.emplace(key, part).second)
            CLog::Error(Format("表[{0}]中有相同键({1})", table, key));
    }
    return records;
}

} // namespace GameFrame
