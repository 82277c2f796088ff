#include "tables.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace Pack {
namespace {

using Json = nlohmann::ordered_json;

const std::map<std::string, std::string> kCopies = {{"MakeupItemBConfig", "MakeupItemConfig"},
                                                    {"MakeupItemCConfig", "MakeupItemConfig"},
                                                    {"BannerMoudleBConfig", "BannerMoudleAConfig"},
                                                    {"BannerMoudleCConfig", "BannerMoudleAConfig"}};

// The line on which each row begins: rows are the objects two brackets deep.
std::vector<size_t> RowLines(const std::string& text) {
    std::vector<size_t> lines;
    size_t line = 1;
    int depth = 0;
    bool quoted = false;
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c == '\n') ++line;
        if (quoted) {
            if (c == '\\') ++i;
            if (c == '"') quoted = false;
        } else if (c == '"') {
            quoted = true;
        } else if (c == '{' || c == '[') {
            if (depth++ == 2) lines.push_back(line);
        } else if (c == '}' || c == ']') {
            --depth;
        }
    }
    return lines;
}

std::set<std::string> Members(const Json& row) {
    std::set<std::string> names;
    for (const auto& [name, value] : row.items()) names.insert(name);
    return names;
}

std::string Difference(const std::set<std::string>& from, const std::set<std::string>& without) {
    std::string names;
    for (const auto& name : from)
        if (!without.contains(name)) names += (names.empty() ? "\"" : ", \"") + name + "\"";
    return names;
}

// All rows have the members that most of them have.
void CheckMembers(const Json& rows, const std::vector<size_t>& lines, const std::string& file, Faults& faults) {
    std::map<std::set<std::string>, int> kinds;
    for (const auto& row : rows) ++kinds[Members(row)];
    if (kinds.size() < 2) return;
    const auto& usual =
        std::max_element(kinds.begin(), kinds.end(), [](auto& a, auto& b) { return a.second < b.second; })->first;
    for (size_t i = 0; i < rows.size(); ++i) {
        const auto members = Members(rows[i]);
        const std::string lacks = Difference(usual, members), adds = Difference(members, usual);
        if (!lacks.empty()) faults.Add(fmt::format("{}:{}: the row lacks {}, which the other rows have", file, lines[i], lacks));
        if (!adds.empty()) faults.Add(fmt::format("{}:{}: the other rows have no {}", file, lines[i], adds));
    }
}

Json ReadTable(const fs::path& path, Faults& faults) {
    const std::string text = ReadFile(path);
    const Json table = ParseJson(text, path.string());
    if (!table.is_object() || !table.contains("Datas") || !table["Datas"].is_array())
        throw Refusal(path.string() + ":1", "a table is {\"Datas\":[rows]}");
    const auto lines = RowLines(text);
    for (size_t i = 0; i < table["Datas"].size(); ++i)
        if (!table["Datas"][i].is_object()) throw Refusal(path.string(), fmt::format("row {} is not an object", i + 1));
    CheckMembers(table["Datas"], lines, path.string(), faults);
    return table;
}

} // namespace

Json ParseJson(const std::string& text, const std::string& file) {
    try {
        return Json::parse(text);
    } catch (const Json::parse_error& e) {
        const std::string what = e.what();
        const size_t colon = what.find(": ");
        throw Refusal(fmt::format("{}:{}", file, LineAt(text, e.byte)), what.substr(colon == what.npos ? 0 : colon + 2));
    }
}

Entries BuildTables(const fs::path& folder, Faults& faults) {
    Entries entries;
    if (!fs::exists(folder)) return entries;
    for (const auto& file : fs::directory_iterator(folder)) {
        if (file.path().extension() != ".json") continue;
        faults.Guard([&] { entries[file.path().filename()] = ReadTable(file.path(), faults).dump(); });
    }
    for (const auto& [copy, table] : kCopies)
        if (const auto source = entries.find(table + ".json"); source != entries.end())
            entries.try_emplace(copy + ".json", source->second);
    return entries;
}

} // namespace Pack
