#pragma once
// A callback that knows whom it calls: Remove(On<&Shop::Buy>(this)) takes away what Add(On<&Shop::Buy>(this)) put in.
// It keeps a counted target alive and passes over a scene object or component that is gone.

#include "engine/base/counted.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

namespace Engine {

template <class... A> class Delegate {
public:
    Delegate(std::nullptr_t = nullptr) {}
    // Delegates of the same function are equal; any other free callable is equal to its own copies only.
    template <class F>
    requires(!std::is_same_v<std::decay_t<F>, Delegate> && std::is_invocable_v<F&, A...>) Delegate(F f)
        : free(std::make_shared<std::function<void(A...)>>(f)) {
        if constexpr (std::is_pointer_v<F>)
            self = reinterpret_cast<void*>(f);
        else
            self = free.get();
    }

    template <auto M, class T> static Delegate To(T* target) {
        Delegate d;
        if (!target) return d;
        d.alive = target;
        if constexpr (std::is_base_of_v<Counted, T>) d.keep = Ptr<Counted>(target);
        d.self = target;
        d.method = &methodOf<M, T>;
        return d;
    }

    explicit operator bool() const { return free ? bool(*free) : bool(alive); }
    void operator()(A... a) const {
        if (free)
            (*free)(a...);
        else if (alive)
            method->call(self, a...);
    }
    std::string_view Name() const { return method ? method->name : std::string_view("lambda"); } // "Shop::Buy"
    Ref<Object> Target() const { return alive; }
    // A new object may lie where one that is gone has lain: that makes them no equals.
    bool operator==(const Delegate& o) const { return self == o.self && method == o.method && alive == o.alive; }

private:
    struct Method {
        void (*call)(void*, A...);
        std::string_view name;
    };
    template <auto M> static consteval std::string_view NameOf() {
        std::string_view s = __PRETTY_FUNCTION__;
        s.remove_prefix(s.rfind('&') + 1);
        return s.substr(0, s.find_first_of(",]"));
    }
    // Its address is the method's identity.
    template <auto M, class T>
    static constexpr Method methodOf{[](void* t, A... a) { (static_cast<T*>(t)->*M)(a...); }, NameOf<M>()};

    Ref<Object> alive;
    Ptr<Counted> keep;
    void* self = nullptr; // the target, the function or the callable
    const Method* method = nullptr;
    std::shared_ptr<std::function<void(A...)>> free;
};

template <class T, class R, class... A> Delegate<A...> DelegateFor(R (T::*)(A...));
template <class T, class R, class... A> T* ClassOf(R (T::*)(A...));
template <auto M> auto On(decltype(ClassOf(M)) target) { return decltype(DelegateFor(M))::template To<M>(target); }

// Picks an overload: On<With<int>(&Shop::Show)>(this)
template <class... A> struct Picker {
    template <class T, class R> constexpr auto operator()(R (T::*m)(A...)) const { return m; }
};
template <class... A> inline constexpr Picker<A...> With{};

// Listeners in the order they were added. A call reaches those that were there when it began.
template <class... A> class Listeners {
public:
    void Add(Delegate<A...> listener) { list.push_back(std::move(listener)); }
    void Remove(const Delegate<A...>& listener) { // the last equal one
        auto found = std::find(list.rbegin(), list.rend(), listener);
        if (found != list.rend()) list.erase(std::next(found).base());
    }
    void Clear() { list.clear(); }
    bool Empty() const { return list.empty(); }
    size_t Count() const { return list.size(); }
    void operator()(A... a) const {
        const auto now = list;
        for (auto& listener : now) listener(a...);
    }

private:
    std::vector<Delegate<A...>> list;
};

} // namespace Engine
