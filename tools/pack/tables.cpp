#include "tables.h"

#include "table_rules.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace Pack {
namespace {

using Json = nlohmann::ordered_json;

const std::map<std::string, std::string> Copies = {{"MakeupItemBConfig", "MakeupItemConfig"},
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
void CheckMembers(const Table& table, Faults& faults) {
    const auto& [file, rows, lines] = table;
    std::map<std::set<std::string>, int> kinds;
    for (const auto& row : rows) ++kinds[Members(row)];
    if (kinds.size() < 2) return;
    const auto& usual =
        std::max_element(kinds.begin(), kinds.end(), [](auto& a, auto& b) { return a.second < b.second; })->first;
    for (size_t i = 0; i < rows.size(); ++i) {
        const auto members = Members(rows[i]);
        const std::string lacks = Difference(usual, members), adds = Difference(members, usual);
        if (!lacks.empty())
            faults.Add(fmt::format("{}:{}: the row lacks {}, which the other rows have", file, lines[i], lacks));
        if (!adds.empty()) faults.Add(fmt::format("{}:{}: the other rows have no {}", file, lines[i], adds));
    }
}

Table ReadTable(const fs::path& path) {
    const std::string text = ReadFile(path), file = path.string();
    const Json json = ParseJson(text, file);
    if (json.size() != 1 || !json.contains("Datas") || !json["Datas"].is_array())
        throw Refusal(file + ":1", "a table is {\"Datas\":[rows]}");
    Table table{file, json["Datas"], RowLines(text)};
    for (const auto& row : table.rows)
        if (!row.is_object()) throw Refusal(file, "a row is not an object: " + row.dump());
    return table;
}

} // namespace

Json ParseJson(const std::string& text, const std::string& file) {
    try {
        return Json::parse(text);
    } catch (const Json::parse_error& e) {
        const std::string what = e.what();
        const size_t colon = what.find(": ");
        throw Refusal(fmt::format("{}:{}", file, LineAt(text, e.byte)),
                      what.substr(colon == what.npos ? 0 : colon + 2));
    }
}

Entries BuildTables(const fs::path& folder, const Shelf& shelf, Faults& faults) {
    Tables tables;
    if (fs::exists(folder))
        for (const auto& file : fs::directory_iterator(folder))
            if (file.path().extension() == ".json")
                faults.Guard([&] { tables[file.path().stem()] = ReadTable(file.path()); });
    for (const auto& [name, table] : tables) CheckMembers(table, faults);
    CheckTables(tables, shelf, faults);

    for (const auto& [copy, table] : Copies)
        if (const auto source = tables.find(table); source != tables.end()) tables.try_emplace(copy, source->second);
    Entries entries;
    for (const auto& [name, table] : tables) entries[name + ".json"] = Json{{"Datas", table.rows}}.dump();
    return entries;
}

} // namespace Pack
