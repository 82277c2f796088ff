#pragma once
// A linked list whose removed nodes wait to be used again: one that changes every frame allocates nothing.

#include "kernel/tools/game_frame_exception.h"

#include <algorithm>
#include <list>

namespace GameFrame {

template <class T> class GameFrameLinkedList {
public:
    using Node = typename std::list<T>::iterator; // End() stands for none

    Node AddFirst(T value) { return AddBefore(values.begin(), std::move(value)); }
    Node AddLast(T value) { return AddBefore(values.end(), std::move(value)); }
    Node AddAfter(Node node, T value) { return AddBefore(std::next(node), std::move(value)); }
    Node AddBefore(Node node, T value) {
        if (cached.empty()) return values.insert(node, std::move(value));
        const Node reused = cached.begin();
        *reused = std::move(value);
        values.splice(node, cached, reused);
        return reused;
    }
    // A node of the list moves there.
    void AddFirst(Node node) { AddBefore(First(), node); }
    void AddLast(Node node) { AddBefore(End(), node); }
    void AddAfter(Node place, Node node) { AddBefore(std::next(place), node); }
    void AddBefore(Node place, Node node) { values.splice(place, values, node); }

    bool Remove(const T& value) {
        const Node node = Find(value);
        if (node == End()) return false;
        Remove(node);
        return true;
    }
    void Remove(Node node) {
        *node = T();
        cached.splice(cached.end(), values, node);
    }
    void RemoveFirst() {
        if (values.empty()) throw GameFrameException("First is invalid.");
        Remove(First());
    }
    void RemoveLast() {
        if (values.empty()) throw GameFrameException("Last is invalid.");
        Remove(Last());
    }
    void Clear() {
        while (!values.empty()) RemoveFirst();
    }
    void ClearCachedNodes() { cached.clear(); }

    Node First() { return values.begin(); }
    Node Last() { return values.empty() ? values.end() : std::prev(values.end()); }
    Node End() { return values.end(); }
    Node Find(const T& value) { return std::find(values.begin(), values.end(), value); }
    Node FindLast(const T& value) {
        const auto found = std::find(values.rbegin(), values.rend(), value);
        return found == values.rend() ? End() : std::prev(found.base());
    }
    bool Contains(const T& value) const { return std::find(values.begin(), values.end(), value) != values.end(); }
    template <class Out> void CopyTo(Out out) const { std::copy(values.begin(), values.end(), out); }
    int Count() const { return int(values.size()); }
    int CachedNodeCount() const { return int(cached.size()); }

    auto begin() { return values.begin(); }
    auto end() { return values.end(); }
    auto begin() const { return values.begin(); }
    auto end() const { return values.end(); }

private:
    std::list<T> values, cached; // cached ones hold the type's default
};

} // namespace GameFrame
