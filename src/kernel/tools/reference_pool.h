#pragma once
// Recycles small objects by class. An object belongs to whoever acquired it until it is given back, so that it can't be
// given back twice. From any thread.

#include "engine/base/type.h"
#include "kernel/tools/game_frame_exception.h"

#include <deque>
#include <memory>
#include <mutex>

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
        auto reference = Of<T>()->Take();
        return std::unique_ptr<T>(reference ? static_cast<T*>(reference.release()) : new T());
    }
    template <class T> static void Release(std::unique_ptr<T> reference) {
        if (!reference) throw GameFrameException("Reference is invalid.");
        reference->Clear();
        Of<T>()->Return(std::move(reference));
    }
    template <class T> static void Add(int count) { // in advance
        for (; count > 0; --count) Of<T>()->Put(std::make_unique<T>());
    }
    template <class T> static void Remove(int count) { Of<T>()->Remove(count); }
    template <class T> static void RemoveAll() { Of<T>()->Remove(INT32_MAX); }

private:
    // Of one class
    class Collection {
    public:
        explicit Collection(std::string type) { info.Type = std::move(type); }
        std::unique_ptr<IReference> Take(); // nothing when the caller has to make one
        void Return(std::unique_ptr<IReference> reference);
        void Put(std::unique_ptr<IReference> reference);
        void Remove(int count);
        ReferencePoolInfo Info();

    private:
        std::mutex lock;
        std::deque<std::unique_ptr<IReference>> unused;
        ReferencePoolInfo info;
    };
    struct Collections;
    static Collections& All();
    template <class T> static std::shared_ptr<Collection> Of() { return Find(Types::FullName<T>()); }
    static std::shared_ptr<Collection> Find(const std::string& type);
};

} // namespace GameFrame
