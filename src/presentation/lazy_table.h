#pragma once
// A configuration table by its rows' ids, read at the first look-up after the configuration bundle has loaded.

#include "kernel/tools/config_read.h"

namespace GameFrame {

template <class Row> class LazyTable {
public:
    using Key = decltype(Row::id);
    using Rows = OrderedMap<Key, Row>;
    struct Texts {
        const char *table, *title, *owner, *reading; // its name in the bundle and in errors; who reads it, and the note
        LogTAG tag;
    };
    explicit LazyTable(Texts t) : texts(t) {}

    const Row* Find(const Key& key) {
        Read();
        return Known(key);
    }
    const Row* Known(const Key& key) const { // among what has been read
        const auto found = rows.find(key);
        return found == rows.end() ? nullptr : &found->second;
    }
    const Rows& All() const { return rows; }
    // Until the bundle is there, the rows stay as they are and the next call tries again.
    void Read() {
        if (isRead) return;
        if (!ConfigRead::Source) {
            CLog::Error(std::string(texts.owner) + ":配置文件AB资源为null");
            return;
        }
        CLog::Log(texts.tag, std::string(texts.owner) + ":" + texts.reading);
        Rows read;
        if (auto list = ConfigRead::ReadConfigList<Row>(texts.table)) {
            ConfigRead::AddRows(read, std::move(*list), texts.title);
        }
        Set(std::move(read));
    }
    bool IsRead() const { return isRead; }
    void Set(Rows given) { // instead of the bundle's
        if (!rows.empty()) earlier.push_back(std::exchange(rows, {}));
        rows = std::move(given);
        isRead = true;
    }
    void Invalidate() { isRead = false; } // the next look-up reads it again
    void Clear() { rows.clear(); }

private:
    Texts texts;
    Rows rows;
    std::list<Rows> earlier; // somebody may still hold a row of them
    bool isRead = false;
};

} // namespace GameFrame
