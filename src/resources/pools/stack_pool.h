#pragma once
// Pools of temporary values: what was given back is handed out again, the latest first.
// This game never runs it, only its tests do: it was asked for and stays.

#include "engine/system/log.h"

#include <functional>
#include <memory>
#include <unordered_set>
#include <vector>

namespace GameFrame {

template <class T> class StackPool {
public:
    using Call = std::function<void(T&)>;
    explicit StackPool(Call onGet = nullptr, Call onRelease = nullptr)
        : onGet(std::move(onGet)), onRelease(std::move(onRelease)) {}

    T* Get() {
        if (stack.empty()) {
            all.push_back(std::make_unique<T>());
            stack.push_back(all.back().get());
        }
        T* element = stack.back();
        stack.pop_back();
        if (onGet) onGet(*element);
        return element;
    }
    void Release(T* element) {
        if (std::find(stack.begin(), stack.end(), element) != stack.end()) {
            Engine::Log::Error("this element is back in its pool already");
            return;
        }
        if (onRelease) onRelease(*element);
        stack.push_back(element);
    }
    int countAll() const { return int(all.size()); }
    int countInactive() const { return int(stack.size()); }
    int countActive() const { return countAll() - countInactive(); }

private:
    const Call onGet, onRelease;
    std::vector<std::unique_ptr<T>> all;
    std::vector<T*> stack;
};

// One pool for each kind of collection; they come empty.
template <class Collection> struct CollectionPool {
    static Collection* Get() { return Pool().Get(); }
    static void Release(Collection* collection) { Pool().Release(collection); }

private:
    static StackPool<Collection>& Pool() {
        static StackPool<Collection> pool(nullptr, [](Collection& collection) { collection.clear(); });
        return pool;
    }
};
template <class T> using ListPool = CollectionPool<std::vector<T>>;
template <class T> using HashSetPool = CollectionPool<std::unordered_set<T>>;

} // namespace GameFrame
