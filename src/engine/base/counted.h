/*
 * Counts the holders of an object inside the object itself, with Ptr raising and lowering the
 * count. New makes an object whose count starts at 1 and adopts it; copies of the Ptr add to it,
 * moves don't. When the last holder lets go, an object not yet retired is retired at once and
 * handed to DeleteLater.
 */
#pragma once
// Objects that live as long as somebody holds them: screens, cells, controllers, models and assets.

#include "engine/base/object.h"

#include <utility>

namespace Engine {

class Counted : public Object {
public:
    void Take() const { ++holders; }
    void Drop() const {
        if (--holders > 0) return;
        auto* self = const_cast<Counted*>(this);
        if (!IsRetired()) {
            self->Retire();
            DeleteLater(self);
        }
    }
    bool IsShared() const { return holders > 1; }

private:
    mutable int holders = 1; // the maker's, taken over by New
};

// Shared ownership of a Counted. Using an empty one throws, as with Ref.
template <class T> class Ptr {
public:
    Ptr(std::nullptr_t = nullptr) {}
    explicit Ptr(T* t) : target(t) {
        // Qualified, so that a Take declared in T can't hide the counting one.
        if (target) target->Counted::Take();
    }
    Ptr(const Ptr& o) : Ptr(o.target) {}
    Ptr(Ptr&& o) noexcept : target(std::exchange(o.target, nullptr)) {}
    template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ptr(const Ptr<U>& o)
        : Ptr(static_cast<T*>(o.Get())) {}
    // The parameter already holds the new target; after the swap it lets go of the old one when it
    // dies, which makes self-assignment harmless.
    Ptr& operator=(Ptr o) noexcept {
        std::swap(target, o.target);
        return *this;
    }
    ~Ptr() {
        if (target) target->Counted::Drop();
    }
    // Adds no holder, since the count starts at 1; the explicit constructor would make it 2, and
    // it would never come back to 0.
    static Ptr Adopt(T* made) {
        Ptr p;
        p.target = made;
        return p;
    }

    explicit operator bool() const { return target != nullptr; }
    operator Ref<T>() const { return Ref<T>(target); }
    T* operator->() const {
        if (!target) [[unlikely]]
            throw Absent(__PRETTY_FUNCTION__);
        return target;
    }
    T& operator*() const { return *operator->(); }
    T* Get() const { return target; }
    template <class U> Ptr<U> As() const { return Ptr<U>(dynamic_cast<U*>(target)); }
    friend bool operator==(const Ptr& a, const Ptr& b) { return a.target == b.target; }

private:
    T* target = nullptr;
};

template <class T, class... A> Ptr<T> New(A&&... arguments) {
    return Ptr<T>::Adopt(new T(std::forward<A>(arguments)...));
}

} // namespace Engine
