#pragma once
// Reads configuration tables into rows. A table's text is an array of rows, or an object whose "Datas" holds it.

#include "kernel/clog.h"
#include "kernel/platform_json.h"

namespace GameFrame {

// A row. One that is read into a dictionary gives its key.
struct BaseConfig {
    struct ListArrayInt {
        std::vector<int> datas;
        RECORD(ListArrayInt, datas)
    };
    struct ListArrayString {
        std::vector<std::string> datas;
        RECORD(ListArrayString, datas)
    };
};

template <class Row> struct UnSerialization {
    std::vector<Row> Datas;
    RECORD(UnSerialization, Datas)
    void Add(Row row) { Datas.push_back(std::move(row)); }
};

class ConfigRead {
public:
    // The text of a table, or nothing. Set once the configuration bundle has loaded.
    static inline std::function<std::optional<std::string>(const std::string& table)> Source;
    static inline bool IsUserJsonUtility = false; // the tables come as objects with "Datas"

    // Rows by their UniqueID, in the table's order; the first of two equal keys stays.
    template <class Row> static void readConfigByEngineJson(OrderedMap<int, Row>& rows) {
        const std::string table(Row::TypeInfo().Name());
        const auto text = Load(table);
        if (!text) {
            CLog::Error("配置文件不存在" + table);
            return;
        }
        AddRows(rows, ParseEnvelope<Row>(*text), table);
    }

    template <class Row> static std::optional<std::vector<Row>> ReadConfigList(const std::string& table) {
        const auto text = Source ? Source(table) : std::nullopt;
        if (!text) return std::nullopt;
        return IsUserJsonUtility ? ParseEnvelope<Row>(*text) : ParseArray<Row>(*text);
    }

    template <class Row> static std::vector<Row> ParseEnvelope(std::string_view text) {
        return PlatformJson::Read<UnSerialization<Row>>(PlatformJson::From(text, '{')).Datas;
    }
    template <class Row> static std::vector<Row> ParseArray(std::string_view text) {
        return PlatformJson::Read<std::vector<Row>>(Array(text));
    }

    template <class Row>
    static void AddRows(OrderedMap<int, Row>& rows, std::vector<Row> list, const std::string& table) {
        for (auto& row : list) {
            const int key = row.UniqueID();
            if (!rows.emplace(key, std::move(row)).second) {
                CLog::Error(Format("表[{0}]中有相同键({1})", table, key));
            }
        }
    }

private:
    static std::optional<std::string> Load(const std::string& table);
    static std::string_view Array(std::string_view text); // from its first "[" to the "]" that closes it
};

} // namespace GameFrame
