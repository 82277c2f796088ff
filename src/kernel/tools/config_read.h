#pragma once
// Reads configuration tables into rows. A table's text is an array of rows, or an object whose "Datas" holds it;
// whatever stands before and behind is skipped. So the array is found inside the object, too.

#include "engine/scene/routine.h"
#include "kernel/text/platform_json.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

// A row. One that is read into a dictionary has a UniqueID, a number or a text.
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
    using Text = std::optional<std::string>;
    // The text of a table, or nothing. Set once the configuration bundle has loaded.
    static inline std::function<Text(const std::string& table)> Source;
    static inline bool IsUserJsonUtility = false; // ReadConfigList expects objects with "Datas"

    // Add rows by their UniqueID, in the table's order; the first of two equal keys stays.
    template <class Key, class Row> static void readConfigByEngineJson(OrderedMap<Key, Row>& rows) {
        const Counted counted;
        if (const auto text = Load(NameOf<Row>())) AddRows(rows, ParseEnvelope<Row>(*text), NameOf<Row>());
    }
    template <class Key, class Row> static void readConfig(OrderedMap<Key, Row>& rows) {
        const Counted counted;
        if (const auto text = Load(NameOf<Row>())) AddRows(rows, ParseArray<Row>(*text), NameOf<Row>());
    }
    // Empties the dictionary first and takes the whole text for the array.
    template <class Key, class Row> static void ReloadConfig(OrderedMap<Key, Row>& rows) {
        rows.clear();
        if (const auto text = Load(NameOf<Row>()))
            AddRows(rows, PlatformJson::Read<std::vector<Row>>(*text), NameOf<Row>());
    }

    template <class Row> static std::optional<std::vector<Row>> readConfig() {
        const auto text = Load(NameOf<Row>());
        return text ? std::optional(ParseArray<Row>(*text)) : std::nullopt;
    }
    template <class Row> static std::optional<Row> readConfigV() { // the first row
        const auto rows = readConfig<Row>();
        return rows && !rows->empty() ? std::optional(rows->front()) : std::nullopt;
    }
    template <class Row> static std::optional<Row> readConfigVByEngineJson() {
        const auto text = Load(NameOf<Row>());
        return text ? std::optional(PlatformJson::ReadFrom<Row>('{', *text)) : std::nullopt;
    }
    // Records that each end with "^", by the text of their first member.
    template <class Row> static std::optional<OrderedMap<std::string, std::string>> readConfigB() {
        const Counted counted;
        const auto text = Load(NameOf<Row>());
        return text ? std::optional(Records(*text, NameOf<Row>())) : std::nullopt;
    }
    // Nothing, without a word, for a table that isn't there.
    template <class Row> static std::optional<std::vector<Row>> ReadConfigList(const std::string& table) {
        const auto text = Source ? Source(table) : std::nullopt;
        if (!text) return std::nullopt;
        return IsUserJsonUtility ? ParseEnvelope<Row>(*text) : ParseArray<Row>(*text);
    }
    static Task<void> waitLoadComplate(); // until every counted read has ended

    template <class Row> static std::vector<Row> ParseEnvelope(std::string_view text) {
        return PlatformJson::ReadFrom<UnSerialization<Row>>('{', text).Datas;
    }
    template <class Row> static std::vector<Row> ParseArray(std::string_view text) {
        return PlatformJson::ReadFrom<std::vector<Row>>('[', text);
    }
    template <class Key, class Row>
    static void AddRows(OrderedMap<Key, Row>& rows, std::vector<Row> list, const std::string& table) {
        for (auto& row : list) {
            const Key key = row.UniqueID();
            if (!rows.emplace(key, std::move(row)).second) {
                CLog::Error(Format("表[{0}]中有相同键({1})", table, key));
            }
        }
    }

private:
    // A read between its start and its end, however it ends.
    struct Counted {
        Counted() { ++requestedCount; }
        ~Counted() { ++finishedCount; }
    };
    static inline int requestedCount = 0, finishedCount = 0;

    template <class Row> static std::string NameOf() { return std::string(Row::TypeInfo().Name()); }
    static Text Load(const std::string& table);
    static OrderedMap<std::string, std::string> Records(const std::string& text, const std::string& table);
};

} // namespace GameFrame
