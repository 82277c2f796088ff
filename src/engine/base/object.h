#pragma once
// Objects that can end while others still refer to them, and the weak reference through which they are reached.

#include <cstdint>
#include <stdexcept>
#include <string_view>
#include <type_traits>

namespace Engine {

struct Type;

struct Absent : std::runtime_error {
    explicit Absent(std::string_view call); // as the compiler spells it: "… [T = Engine::Image]"
};

class Object {
public:
    Object();
    virtual ~Object() { Retire(); }
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    virtual const Type& GetType() const = 0;
    // Every reference tests absent from here on; the memory goes later.
    void Retire();
    bool IsRetired() const { return !life; }

private:
    template <class> friend class Ref;
    uint32_t* life; // never freed, only reused: reading it through an old reference is always allowed
};

template <class T> class Ref {
public:
    Ref(std::nullptr_t = nullptr) {}
    Ref(T* t) : Ref(t, t) {}
    // An interface of an object.
    Ref(T* t, const Object* object) : target(t) {
        if (!t) return;
        life = object->life;
        at = life ? *life : 0;
    }
    template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& o)
        : target(o ? o.target : nullptr), life(o.life), at(o.at) {}

    explicit operator bool() const { return life && *life == at; }
    T* operator->() const {
        if (!*this) [[unlikely]]
            throw Absent(__PRETTY_FUNCTION__);
        return target;
    }
    T& operator*() const { return *operator->(); }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    template <class U> Ref<U> As() const {
        auto* object = dynamic_cast<const Object*>(Get());
        return object ? Ref<U>(dynamic_cast<U*>(Get()), object) : Ref<U>();
    }

private:
    template <class> friend class Ref;
    T* Get() const { return *this ? target : nullptr; }
    T* target = nullptr;
    const uint32_t* life = nullptr;
    uint32_t at = 0;
};

// Deletes an object at the end of the frame, so that it may end inside its own call.
void DeleteLater(Object* object);
void DeleteNow(); // what was given to DeleteLater

} // namespace Engine

// The game's namespaces speak the engine's language without a prefix.
namespace GameFrame {
using namespace Engine;
}
namespace VexSDK {
using namespace Engine;
}
namespace Velmira2 {
using namespace Engine;
}
namespace CommonGameModule {
using namespace Engine;
}
