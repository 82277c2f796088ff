/*
 * Builds, from one macro line in a class, tables through which code holding only a void* can walk,
 * read and write its fields. The generated TypeInfo runs Describe on its first call, with one
 * Field for each listed member. MakeShape chooses the Kind of a member's C++ type at compile time
 * and fills in the matching functions, going through ShapeOf again for items and keys. Types and
 * Shapes are made once and never freed, so pointers to them can be kept. TYPE and DEFINE_TYPE also
 * register TypeInfo for lookup by name.
 */
#pragma once
// What is known of a class at run time: its full name, base, maker, attributes and fields. One declaration a class:
//
//     struct MaterialRow { int ID = 0; std::string Name;  RECORD(MaterialRow, ID, Name) };
//     class LoadingUI : public BaseUI { TYPE(LoadingUI, BaseUI) … };
//     class Image : public Graphic { public: Ptr<Sprite> sprite; TYPE(Image, Graphic, sprite) … };
//
// Screens, modules and states created by name, layouts, copies of scene objects and every form of JSON read this.

#include "engine/base/counted.h"
#include "engine/base/enum_name.h"
#include "engine/base/math.h"
#include "engine/base/ordered_map.h"

#include <any>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class SceneObject;
class Component;
class Asset;

// Tells which of Shape's functions are set; check it before calling one, as the others stay null.
enum class Kind {
    Bool,
    Int32,
    Int64,
    Float,
    Double,
    Text,
    Enum,
    Record,   // fields of its own: `record`
    List,     // std::vector: `item`, `count`, `at`, `append`, `clear`
    Map,      // OrderedMap by texts or numbers: `key`, `item`, `count`, `at`, `keyAt`, `appendKey`, `clear`
    Nullable, // std::optional or a Ptr to a plain record: `item`, `get` (nothing when null), `make`, `clear`
    Vec2,
    Vec3,
    Color,
    Rect,
    Quat,
    ObjectRef,    // Ref<SceneObject>
    ComponentRef, // Ref of a component class: `record`
    AssetRef,     // Ptr of an asset class: `record`
};

// How values of one C++ type are read and written by code that doesn't know the type.
struct Shape {
    Kind kind{};
    // A function, not a pointer, so that the record is described only when asked for. A record
    // holding a list of its own type would otherwise enter its own unfinished TypeInfo.
    const Type* (*record)() = nullptr;
    const Shape *item = nullptr, *key = nullptr;
    const std::vector<EnumNames::Member>* (*names)() = nullptr;
    int (*enumGet)(const void*) = nullptr;
    void (*enumSet)(void*, int) = nullptr;
    size_t (*count)(const void*) = nullptr;
    void* (*at)(void*, size_t) = nullptr; // a map walks: use it in rising order
    const void* (*keyAt)(void*, size_t) = nullptr;
    // Returns the new item's address, which holds only until the list grows again.
    void* (*append)(void*) = nullptr;
    // The callback fills in the key before the entry is made. A key that is there already gives
    // its existing value.
    void* (*appendKey)(void*, const std::function<void(void* key)>& read) = nullptr;
    void* (*get)(void*) = nullptr;
    void* (*make)(void*) = nullptr;
    void (*clear)(void*) = nullptr;
    // Null for a type that can't be copy-assigned.
    void (*copy)(void* to, const void* from) = nullptr;
    Ref<Object> (*getRef)(const void*) = nullptr; // ObjectRef, ComponentRef
    void (*setRef)(void*, Ref<Object>) = nullptr; // a reference of another class reads as absent
    void (*setAsset)(void*, Ptr<Counted>) = nullptr;
    Ptr<Counted> (*getAsset)(const void*) = nullptr;
};

struct Field {
    std::string_view name;
    const Shape* shape;
    // The cast from void* adjusts nothing, so the address must be that of the very class that
    // declares the field, also when the field came from a base.
    void* (*in)(void* record);
};

struct Type {
    std::string fullName; // with dots: "Velmira2.UI.MainMenu.LoadingUI"
    // Null for a plain record and for a class directly below Object or Counted.
    const Type* base = nullptr;
    Object* (*make)() = nullptr; // for classes derived from Object that can be made without arguments
    std::vector<Field> fields;   // its own, in the order of declaration
    std::vector<std::any> attributes;
    uint32_t calls = 0; // which of the engine's calls a component answers
    size_t size = 0;    // bytes of an object, without what it holds elsewhere

    // For "Velmira2.UI.MainMenu.LoadingUI" this is "LoadingUI". Without a dot, rfind gives npos,
    // npos + 1 wraps to 0 and the whole name is returned. The view is valid as long as the Type
    // is.
    std::string_view Name() const { return std::string_view(fullName).substr(fullName.rfind('.') + 1); }
    std::string_view Namespace() const { // empty for a class outside any
        const auto dot = fullName.rfind('.');
        return dot == std::string::npos ? std::string_view() : std::string_view(fullName).substr(0, dot);
    }
    // Compares addresses, which works because each class has a single Type. A class counts as
    // being itself.
    bool Is(const Type& other) const {
        for (const Type* t = this; t; t = t->base) {
            if (t == &other) return true;
        }
        return false;
    }
    // Base fields first.
    std::vector<const Field*> AllFields() const;
    // Finds the first attribute stored as exactly A; one of a class derived from A doesn't match,
    // and the attributes of base types aren't searched.
    template <class A> const A* Attribute() const {
        for (auto& attribute : attributes) {
            if (auto* a = std::any_cast<A>(&attribute)) return a;
        }
        return nullptr;
    }

    static const Type* Find(std::string_view fullName);            // by full name, else by an unambiguous short name
    static std::vector<const Type*> DerivedFrom(const Type& base); // sorted by full name, without the base itself
};

template <class T> Ptr<T> Make(const Type& type) {
    Object* made = type.make ? type.make() : nullptr;
    // An object of another class is deleted again, and Adopt is then given null, as it is when the
    // type has no maker.
    auto* wanted = dynamic_cast<T*>(made);
    if (!wanted) delete made;
    return Ptr<T>::Adopt(wanted);
}

namespace Types {

// Takes the function without calling it, so that nothing is described while static objects are
// still being set up.
void Add(const Type& (*type)());

// Registers T by being constructed; the macros place one as a static object. RECORD has none, so
// plain records can't be found by name.
template <class T> struct Registered {
    Registered() { Add(&T::TypeInfo); }
};

// Cuts the name out of the compiler's text: "… [T = Engine::UI::Panel]" loses everything up to "T
// = " and the closing bracket, then each "::" becomes a dot, giving "Engine.UI.Panel".
template <class T> std::string FullName() {
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("T = ") + 4);
    text.remove_suffix(1);
    std::string name;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text.substr(i).starts_with("(anonymous namespace)::")) {
            // The text is 23 characters long; 22 are skipped here and the last by the loop, so an
            // unnamed namespace leaves no trace in the name.
            i += 22;
        } else if (text.substr(i).starts_with("::")) {
            name += '.';
            ++i;
        } else {
            name += text[i];
        }
    }
    return name;
}

template <class T> uint32_t CallsOf(); // component.h

template <class Self, class Base> Type Describe(std::vector<Field> fields) {
    Type type;
    type.fullName = FullName<Self>();
    type.fields = std::move(fields);
    type.size = sizeof(Self);
    // Calling the base's TypeInfo describes the base first. Void, Object and Counted end the
    // chain.
    if constexpr (!std::is_same_v<Base, void> && !std::is_same_v<Base, Object> && !std::is_same_v<Base, Counted>) {
        type.base = &Base::TypeInfo();
    }
    // Abstract classes and those needing arguments keep a null make, so they can be described and
    // found but not created.
    if constexpr (std::is_base_of_v<Object, Self> && !std::is_abstract_v<Self> &&
                  std::is_default_constructible_v<Self>) {
        type.make = []() -> Object* { return new Self(); };
    }
    // A class may leave out Calls and Attributes. Calls is handed a null pointer and must not read
    // through it.
    if constexpr (requires { Self::Calls(static_cast<Self*>(nullptr)); }) {
        type.calls = Self::Calls(static_cast<Self*>(nullptr));
    }
    if constexpr (requires { Self::Attributes(); }) type.attributes = Self::Attributes();
    return type;
}

// Declared ahead because it and MakeShape need each other: the shape of a list asks for the shape
// of its item.
template <class T> const Shape& ShapeOf();

template <class T> struct IsList : std::false_type {};
template <class T> struct IsList<std::vector<T>> : std::true_type {};
template <class T> struct IsMap : std::false_type {};
template <class K, class T>
requires(std::is_same_v<K, std::string> || std::is_arithmetic_v<K>) struct IsMap<OrderedMap<K, T>> : std::true_type {
    using Key = K;
    using Value = T;
};
template <class T> struct IsOptional : std::false_type {};
template <class T> struct IsOptional<std::optional<T>> : std::true_type {};
template <class T> struct IsPtr : std::false_type {};
template <class T> struct IsPtr<Ptr<T>> : std::true_type { using Target = T; };
template <class T> struct IsRef : std::false_type {};
template <class T> struct IsRef<Ref<T>> : std::true_type { using Target = T; };

// Nothing is checked here: the pointer must really lead to a T, so a Shape may be used only with
// values of its own type.
template <class T> T& As(void* p) { return *static_cast<T*>(p); }
template <class T> const T& As(const void* p) { return *static_cast<const T*>(p); }

// Exactly one branch is compiled for each T. A type that no branch names is taken for a record and
// must have a TypeInfo; an unsigned int field, for example, doesn't compile. A new kind of value
// needs an entry in Kind and a branch here.
template <class T> Shape MakeShape() {
    Shape s;
    if constexpr (std::is_copy_assignable_v<T>) s.copy = [](void* to, const void* from) { As<T>(to) = As<T>(from); };
    if constexpr (std::is_same_v<T, bool>) {
        s.kind = Kind::Bool;
    } else if constexpr (std::is_enum_v<T>) {
        s.kind = Kind::Enum;
        s.names = [] { return &NamesOf<T>(); };
        // Values pass through int, whatever the underlying type of the enumeration. A number
        // without a member is stored as it is.
        s.enumGet = [](const void* p) { return static_cast<int>(As<T>(p)); };
        s.enumSet = [](void* p, int v) { As<T>(p) = static_cast<T>(v); };
    } else if constexpr (std::is_same_v<T, int32_t>) {
        s.kind = Kind::Int32;
    } else if constexpr (std::is_same_v<T, int64_t>) {
        s.kind = Kind::Int64;
    } else if constexpr (std::is_same_v<T, float>) {
        s.kind = Kind::Float;
    } else if constexpr (std::is_same_v<T, double>) {
        s.kind = Kind::Double;
    } else if constexpr (std::is_same_v<T, std::string>) {
        s.kind = Kind::Text;
    } else if constexpr (std::is_same_v<T, Vec2>) {
        s.kind = Kind::Vec2;
    } else if constexpr (std::is_same_v<T, Vec3>) {
        s.kind = Kind::Vec3;
    } else if constexpr (std::is_same_v<T, Color>) {
        s.kind = Kind::Color;
    } else if constexpr (std::is_same_v<T, Rect>) {
        s.kind = Kind::Rect;
    } else if constexpr (std::is_same_v<T, Quat>) {
        s.kind = Kind::Quat;
    } else if constexpr (IsList<T>::value) {
        s.kind = Kind::List;
        s.item = &ShapeOf<typename T::value_type>();
        s.count = [](const void* p) { return As<T>(p).size(); };
        s.clear = [](void* p) { As<T>(p).clear(); };
        // std::vector<bool> packs its items into bits, which have no address to return, so at and
        // append stay null for it.
        if constexpr (!std::is_same_v<T, std::vector<bool>>) {
            // Checked: an index past the end throws std::out_of_range.
            s.at = [](void* p, size_t i) -> void* { return &As<T>(p).at(i); };
            s.append = [](void* p) -> void* { return &As<T>(p).emplace_back(); };
        }
    } else if constexpr (IsMap<T>::value) {
        using Key = typename IsMap<T>::Key;
        s.kind = Kind::Map;
        s.key = &ShapeOf<Key>();
        s.item = &ShapeOf<typename IsMap<T>::Value>();
        s.count = [](const void* p) { return As<T>(p).size(); };
        s.clear = [](void* p) { As<T>(p).clear(); };
        // Walks from the first entry, so index 3 takes three steps. Unlike a list's, the index
        // isn't checked and must be below count.
        s.at = [](void* p, size_t i) -> void* { return &std::next(As<T>(p).begin(), i)->second; };
        s.keyAt = [](void* p, size_t i) -> const void* { return &std::next(As<T>(p).begin(), i)->first; };
        s.appendKey = [](void* p, const std::function<void(void*)>& read) -> void* {
            // Keys inside the map are const, so the key is read into a local first and the entry
            // made from it afterwards.
            Key key{};
            read(&key);
            return &As<T>(p)[key];
        };
    } else if constexpr (IsOptional<T>::value) {
        s.kind = Kind::Nullable;
        s.item = &ShapeOf<typename T::value_type>();
        s.get = [](void* p) -> void* { return As<T>(p) ? &*As<T>(p) : nullptr; };
        // Puts a default value in place, also where one was already held.
        s.make = [](void* p) -> void* { return &As<T>(p).emplace(); };
        s.clear = [](void* p) { As<T>(p).reset(); };
    } else if constexpr (IsRef<T>::value) {
        using Target = typename IsRef<T>::Target;
        // Only Ref<SceneObject> itself is an ObjectRef; a Ref to any other class is treated as one
        // to a component.
        s.kind = std::is_same_v<Target, SceneObject> ? Kind::ObjectRef : Kind::ComponentRef;
        s.record = [] { return &Target::TypeInfo(); };
        s.getRef = [](const void* p) { return Ref<Object>(As<T>(p)); };
        s.setRef = [](void* p, Ref<Object> r) { As<T>(p) = r.template As<Target>(); };
    } else if constexpr (IsPtr<T>::value) {
        using Target = typename IsPtr<T>::Target;
        s.record = [] { return &Target::TypeInfo(); };
        // The test needs the full definition of Target, so its header must be included where the
        // field's class is described.
        if constexpr (std::is_base_of_v<Asset, Target>) {
            s.kind = Kind::AssetRef;
            s.getAsset = [](const void* p) { return Ptr<Counted>(As<T>(p)); };
            s.setAsset = [](void* p, Ptr<Counted> a) { As<T>(p) = a.template As<Target>(); };
        } else {
            s.kind = Kind::Nullable;
            s.item = &ShapeOf<Target>();
            s.get = [](void* p) -> void* { return As<T>(p).Get(); };
            // Makes a new record each time, so nothing set in the previous one carries over.
            s.make = [](void* p) -> void* {
                As<T>(p) = New<Target>();
                return As<T>(p).Get();
            };
            s.clear = [](void* p) { As<T>(p) = nullptr; };
        }
    } else {
        s.kind = Kind::Record;
        s.record = [] { return &T::TypeInfo(); };
    }
    return s;
}

// One Shape for each type, built on first use; fields of the same type share it, and Field can
// store its address.
template <class T> const Shape& ShapeOf() {
    static const Shape& shape = *new Shape(MakeShape<T>());
    return shape;
}

} // namespace Types

// The member's spelling becomes the field's name, so renaming a member also changes the name that
// readers of the table see. Self must be the class at hand. The comma at the end lets the
// expansions stand side by side in the initialiser list.
#define ENGINE_FIELD(name)                                                                                             \
    ::Engine::Field{#name, &::Engine::Types::ShapeOf<decltype(Self::name)>(),                                          \
                    [](void* record) -> void* { return &static_cast<Self*>(record)->name; }},

// Applies `what` to each argument (up to 256).
#define ENGINE_RESCAN(...) ENGINE_RESCAN3(ENGINE_RESCAN3(ENGINE_RESCAN3(ENGINE_RESCAN3(__VA_ARGS__))))
// Each level uses the one below four times, so the innermost is reached 4 * 4 * 4 * 4 = 256 times.
// Every pass lets the preprocessor expand one more postponed step.
#define ENGINE_RESCAN3(...) ENGINE_RESCAN2(ENGINE_RESCAN2(ENGINE_RESCAN2(ENGINE_RESCAN2(__VA_ARGS__))))
#define ENGINE_RESCAN2(...) ENGINE_RESCAN1(ENGINE_RESCAN1(ENGINE_RESCAN1(ENGINE_RESCAN1(__VA_ARGS__))))
#define ENGINE_RESCAN1(...) ENGINE_RESCAN0(ENGINE_RESCAN0(ENGINE_RESCAN0(ENGINE_RESCAN0(__VA_ARGS__))))
#define ENGINE_RESCAN0(...) __VA_ARGS__
// Without further arguments this expands to nothing, so a class may list no fields and gets an
// empty table.
#define ENGINE_EACH(what, ...) __VA_OPT__(ENGINE_RESCAN(ENGINE_EACH_STEP(what, __VA_ARGS__)))
// A macro isn't expanded again inside its own expansion, so the next step is put off by keeping
// ENGINE_EACH_AGAIN apart from its parentheses. With F, a, b the first pass gives F(a)
// ENGINE_EACH_AGAIN ()(F, b); the next turns that into ENGINE_EACH_STEP(F, b), which gives F(b)
// and, with no arguments left, stops.
#define ENGINE_EACH_STEP(what, first, ...) what(first) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENS(what, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_STEP
#define ENGINE_PARENS ()

// Defines Self, which ENGINE_FIELD relies on, and leaves the access public. The fields are looked
// up inside a function body, where the class is complete, so private members can be listed too. A
// subclass without a macro of its own inherits this TypeInfo and would be described as its base.
#define ENGINE_TYPE_INFO(Class, Base, ...)                                                                             \
public:                                                                                                                \
    using Self = Class;                                                                                                \
    static const ::Engine::Type& TypeInfo() {                                                                          \
        static const ::Engine::Type& type =                                                                            \
            *new ::Engine::Type(::Engine::Types::Describe<Class, Base>({ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__)}));     \
        return type;                                                                                                   \
    }

// A plain record, with its fields.
#define RECORD(Class, ...) ENGINE_TYPE_INFO(Class, void, __VA_ARGS__)
// A record with those of a base record.
#define RECORD_OF(Class, Base, ...) ENGINE_TYPE_INFO(Class, Base, __VA_ARGS__)
// A class derived from Object, found by name and created by type. What follows it in the class is public.
#define TYPE(Class, Base, ...)                                                                                         \
    ENGINE_TYPE_INFO(Class, Base, __VA_ARGS__)                                                                         \
    const ::Engine::Type& GetType() const override { return TypeInfo(); }                                              \
                                                                                                                       \
private:                                                                                                               \
    static inline const ::Engine::Types::Registered<Class> registered_;                                                \
                                                                                                                       \
public:

// The same for a class that many files include: its description is compiled once, where DEFINE_TYPE(Class) stands.
#define SHARED_TYPE(Class, Base, ...)                                                                                  \
public:                                                                                                                \
    static const ::Engine::Type& TypeInfo();                                                                           \
    const ::Engine::Type& GetType() const override { return TypeInfo(); }                                              \
    template <class Self> static ::Engine::Type Description() {                                                        \
        return ::Engine::Types::Describe<Self, Base>({ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__)});                        \
    }                                                                                                                  \
    using Self = Class;

// Belongs in one source file, in the namespace of the class; a second one elsewhere would define
// TypeInfo twice. Class must be a plain name without "::", because it is pasted into the name of
// the static object that registers it at program start.
#define DEFINE_TYPE(Class)                                                                                             \
    const ::Engine::Type& Class::TypeInfo() {                                                                          \
        static const ::Engine::Type& type = *new ::Engine::Type(Description<Class>());                                 \
        return type;                                                                                                   \
    }                                                                                                                  \
    static const ::Engine::Types::Registered<Class> registered_##Class;

} // namespace Engine
