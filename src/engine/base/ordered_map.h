/*
 * Keeps the entries in a list, which gives the order, and an index from key to list position,
 * which gives fast lookup. Every change must touch both, so callers get iterators to entries but
 * no way to insert into the list directly.
 */
#pragma once
// A map that enumerates in the order of insertion. Its entries stay where they are while others come and go.

#include <list>
#include <unordered_map>

namespace Engine {

template <class K, class V> class OrderedMap {
public:
    using Entry = std::pair<const K, V>;

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }

    bool contains(const K& key) const { return index.contains(key); }
    auto find(const K& key) {
        auto found = index.find(key);
        return found == index.end() ? entries.end() : found->second;
    }
    auto find(const K& key) const {
        auto found = index.find(key);
        return found == index.end() ? entries.end() : typename std::list<Entry>::const_iterator(found->second);
    }
    // A missing key is added with a default value, so use find to look without adding.
    V& operator[](const K& key) { return emplace(key, V()).first->second; }
    // An entry that is there already stays as it is.
    std::pair<typename std::list<Entry>::iterator, bool> emplace(const K& key, V value) {
        if (auto found = index.find(key); found != index.end()) return {found->second, false};
        entries.emplace_back(key, std::move(value));
        // List iterators survive other insertions and removals, which is why the index can store
        // them.
        index.emplace(key, std::prev(entries.end()));
        return {std::prev(entries.end()), true};
    }
    bool erase(const K& key) {
        auto found = index.find(key);
        if (found == index.end()) return false;
        entries.erase(found->second);
        // Erased by iterator, since key may refer into the entry just destroyed.
        index.erase(found);
        return true;
    }
    void clear() {
        entries.clear();
        index.clear();
    }

    OrderedMap() = default;
    // The other map's index points into its own list, so the copy builds a new one.
    OrderedMap(const OrderedMap& o) {
        for (auto& [key, value] : o) emplace(key, value);
    }
    OrderedMap(OrderedMap&&) noexcept = default;
    // The argument is already a copy or a moved value; swapping keeps its iterators valid, even on
    // self-assignment.
    OrderedMap& operator=(OrderedMap o) noexcept {
        entries.swap(o.entries);
        index.swap(o.index);
        return *this;
    }

private:
    std::list<Entry> entries;
    std::unordered_map<K, typename std::list<Entry>::iterator> index;
};

} // namespace Engine
