#pragma once
// Newer texts of configuration tables than those that come with the game: the value of an online parameter, or a file
// of the content network, of which the last good one is kept on the device.

#include "kernel/tools/config_read.h"

namespace Velmira2 {

class CustomConfigRead {
public:
    // By their ids; the first of two equal ones stays. Throws for a text that is no array of rows with ids: a log-in
    // page or an error report may hold an array, too.
    template <class Row> static OrderedMap<int, Row> ReadConfig(const std::string& text) {
        auto list = GameFrame::ConfigRead::ParseArray<Row>(text);
        for (auto& row : list) {
            if (row.UniqueID() < 1) throw std::runtime_error("an item that is no row");
        }
        OrderedMap<int, Row> rows;
        GameFrame::ConfigRead::AddRows(rows, std::move(list), "vrqm_prop");
        return rows;
    }
};

// A table that the content network may replace.
struct OnlineTable {
    std::string key;                                    // of the online parameter that names the newest version
    std::function<void(const std::string& text)> apply; // throws, and changes nothing, for a text that can't be used
};

// Applies the newest version, downloaded in later frames if need be, or else the last copy on the device.
void RequestOnlineTable(const OnlineTable& table);

} // namespace Velmira2
