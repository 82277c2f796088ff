#pragma once
// Loosely typed arguments of events and screens. A value keeps the exact type it was made of.

#include "engine/base/counted.h"

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Engine {

using Action = std::function<void()>;

class Value {
public:
    Value() = default;
    Value(std::nullptr_t) {}
    Value(const char* text) : held(std::string(text)) {}
    template <class T>
    requires(!std::is_same_v<std::decay_t<T>, Value>) Value(T&& value) : held(Keep(std::forward<T>(value))) {}

    bool IsNull() const { return !held.has_value(); }

    // The value when it is a T. References to objects are read as any class that the object is of.
    template <class T> std::optional<T> As() const {
        if constexpr (Reference<T>::value) {
            using Target = typename Reference<T>::Target;
            Ref<Object> object;
            if (auto* counted = std::any_cast<Ptr<Counted>>(&held))
                object = counted->Get();
            else if (auto* kept = std::any_cast<Ref<Object>>(&held))
                object = *kept;
            const auto found = object.template As<Target>();
            return found ? std::optional(T(&*found)) : std::nullopt;
        } else {
            auto* value = std::any_cast<T>(&held);
            return value ? std::optional<T>(*value) : std::nullopt;
        }
    }
    template <class T> T Or(T otherwise = T()) const { return As<T>().value_or(std::move(otherwise)); }

private:
    template <class T> struct Reference : std::false_type {};
    template <class T> struct Reference<Ref<T>> : std::true_type { using Target = T; };
    template <class T> struct Reference<Ptr<T>> : std::true_type { using Target = T; };
    template <class T> static std::any Keep(T&& value) {
        using D = std::decay_t<T>;
        if constexpr (std::is_convertible_v<D, std::string_view> && !std::is_same_v<D, std::string>) {
            return std::string(std::string_view(value));
        } else if constexpr (Reference<D>::value) {
            if (!value) return {};
            if constexpr (std::is_base_of_v<Counted, typename Reference<D>::Target>)
                return Ptr<Counted>(&*value);
            else
                return Ref<Object>(value);
        } else if constexpr (std::is_pointer_v<D> && std::is_convertible_v<D, const Counted*>) {
            return value ? std::any(Ptr<Counted>(value)) : std::any();
        } else if constexpr (std::is_pointer_v<D> && std::is_convertible_v<D, const Object*>) {
            return value ? std::any(Ref<Object>(value)) : std::any();
        } else if constexpr (!std::is_same_v<D, Action> && std::is_invocable_v<D&> && std::is_class_v<D>) {
            return Action(std::forward<T>(value));
        } else {
            return std::forward<T>(value);
        }
    }

    std::any held;
};

// An argument array. It may be absent, which is not the same as empty; copies share their values.
class Args {
public:
    Args(std::nullptr_t = nullptr) {}
    Args(std::initializer_list<Value> list) : values(std::make_shared<std::vector<Value>>(list)) {}
    explicit Args(std::vector<Value> list) : values(std::make_shared<std::vector<Value>>(std::move(list))) {}

    explicit operator bool() const { return values != nullptr; }
    size_t size() const { return values ? values->size() : 0; }
    // A null value past the end.
    const Value& operator[](size_t i) const {
        static const Value none;
        return i < size() ? (*values)[i] : none;
    }
    // The type's default past the end and for another type; numbers are read as any other kind of number.
    template <class T> T Get(size_t i) const {
        const Value& value = (*this)[i];
        if constexpr (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) {
            if (const auto number = value.template As<int>()) return T(*number);
            if (const auto number = value.template As<float>()) return T(*number);
            if (const auto number = value.template As<double>()) return T(*number);
        }
        return value.template Or<T>();
    }
    auto begin() const { return values ? values->data() : nullptr; }
    auto end() const { return values ? values->data() + values->size() : nullptr; }

private:
    std::shared_ptr<std::vector<Value>> values;
};

} // namespace Engine
