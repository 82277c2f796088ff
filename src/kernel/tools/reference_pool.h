#pragma once
// Recycles small objects by class. An object belongs to whoever acquired it until it is given back, so that it can't be
// given back twice. From any thread.

#include "engine/base/type.h"
#include "kernel/tools/game_frame_exception.h"

#include <deque>
#include <memory>
#include <mutex>
#include <typeinfo>

namespace GameFrame {

struct IReference {
    virtual ~IReference() = default;
    virtual void Clear() = 0; // before it is used again
};

struct ReferencePoolInfo {
    std::string Type;
    int UnusedReferenceCount = 0, UsingReferenceCount = 0, AcquireReferenceCount = 0, ReleaseReferenceCount = 0;
    int AddReferenceCount = 0, RemoveReferenceCount = 0;
};

class ReferencePool {
public:
    static inline bool EnableStrictCheck = false; // shown by the diagnostic window; the types check everything
    static int Count();
    static std::vector<ReferencePoolInfo> GetAllReferencePoolInfos();
    static void ClearAll();

    template <class T> static std::unique_ptr<T> Acquire() {
        return std::unique_ptr<T>(static_cast<T*>(Acquire(Known<T>).release()));
    }
    template <class T> static void Add(int count) { Add(Known<T>, count); } // in advance
    template <class T> static void Remove(int count) { Remove(Known<T>, count); }
    template <class T> static void RemoveAll() { RemoveAll(Known<T>); }

    template <class T> static void Release(std::unique_ptr<T> reference) {
        if constexpr (!std::is_abstract_v<T>) static_cast<void>(Known<T>);
        GiveBack(std::move(reference));
    }

    // The same for a class given by its full name. Each that is named above anywhere in the program is known from its
    // start on; any other throws.
    static std::unique_ptr<IReference> Acquire(const std::string& type) { return Find(type)->Take(); }
    static void Add(const std::string& type, int count) { Find(type)->Add(count); }
    static void Remove(const std::string& type, int count) { Find(type)->Remove(count); }
    static void RemoveAll(const std::string& type) { Find(type)->Remove(INT32_MAX); }

private:
    static void GiveBack(std::unique_ptr<IReference> reference);
    using Maker = std::unique_ptr<IReference> (*)();
    static std::string Know(std::string name, const std::type_info& type, Maker make);
    template <class T>
    static inline const std::string Known = Know(Types::FullName<T>(), typeid(T),
                                                 []() -> std::unique_ptr<IReference> { return std::make_unique<T>(); });

    // Of one class
    class Collection {
    public:
        Collection(std::string type, Maker make) : make(make) { info.Type = std::move(type); }
        std::unique_ptr<IReference> Take();
        void Return(std::unique_ptr<IReference> reference);
        void Add(int count);
        void Remove(int count);
        ReferencePoolInfo Info();

    private:
        const Maker make;
        std::mutex lock;
        std::deque<std::unique_ptr<IReference>> unused;
        ReferencePoolInfo info;
    };
    struct Collections;
    static Collections& All();
    static std::shared_ptr<Collection> Find(const std::string& type);
};

} // namespace GameFrame
