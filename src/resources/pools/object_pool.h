#pragma once
// A pool of reusable objects of one type. Who uses it makes the objects, registers them, takes them out by name and
// gives them back; the pool drops idle ones beyond its capacity or unused for too long.
// This game never runs it, only its tests do: it was asked for and stays.

#include "engine/base/type.h"
#include "engine/system/time.h"
#include "kernel/text/text_form.h"

#include <cfloat>
#include <climits>
#include <functional>
#include <list>

namespace GameFrame {

// Wraps what is pooled, usually a scene object.
class ObjectBase : public Counted {
public:
    SHARED_TYPE(ObjectBase, Counted)
    explicit ObjectBase(Ref<Object> target) : ObjectBase("", target) {}
    ObjectBase(std::string name, Ref<Object> target, bool locked = false, int priority = 0);
    ObjectBase(std::string name, Ref<Object> target, int priority)
        : ObjectBase(std::move(name), target, false, priority) {}

    const std::string Name;
    const Ref<Object> Target;
    bool Locked = false; // never dropped while the pool lives
    int Priority = 0;    // lower ones are dropped first

    LocalTime LastUseTime() const { return lastUse; }
    virtual int HashCode(); // of the target; it stays when that is gone
    virtual void SetHashCode(int value) { hashCode = value; }

    virtual void OnSpawn() {}
    virtual void OnUnspawn() {}
    virtual void Release() = 0; // frees the target for good; called once

private:
    friend class ObjectPoolBase;
    LocalTime lastUse;
    int hashCode = 0; // not asked for yet
};

struct ObjectInfo {
    std::string Name;
    bool Locked = false;
    int Priority = 0;
    LocalTime LastUseTime;
    int SpawnCount = 0;
    bool IsInUse() const { return SpawnCount > 0; }
};

class ObjectPoolBase : public Counted {
public:
    SHARED_TYPE(ObjectPoolBase, Counted)
    static constexpr float Never = FLT_MAX;
    struct Options {
        std::string name;
        int capacity = INT_MAX;
        float expireTime = Never; // seconds without use; also the time between automatic releases
        int priority = 0;         // of the pool among the manager's
    };
    using Objects = std::vector<Ptr<ObjectBase>>;
    // Chooses what to drop: gets the idle objects, how many there are too many, and the time of last use at which an
    // object has expired, if they do.
    using ReleaseObjectFilterCallback = std::function<Objects(Objects, int count, std::optional<LocalTime> expired)>;

    ObjectPoolBase(const Type& objectType, bool allowMultiSpawn, const Options& options);

    const Type& ObjectType() const { return objectType; }
    const std::string& Name() const { return name; }
    std::string FullName() const { return Utility::Text::GetFullName(objectType, name); }
    int Count() const { return int(objects.size()); }
    int CanReleaseCount() const { return int(Idle().size()); }
    bool AllowMultiSpawn() const { return allowMultiSpawn; } // one in use may be taken out again
    int Capacity() const { return capacity; }
    void SetCapacity(int value);
    float ExpireTime() const { return expireTime; }
    void SetExpireTime(float seconds);
    std::vector<ObjectInfo> GetAllObjectInfos() const;
    float AutoReleaseInterval;
    int Priority;

    void Register(Ptr<ObjectBase> object, bool spawned);
    bool CanSpawn(const std::string& name = "") { return Free(name) != objects.end(); }
    template <class T = ObjectBase> Ptr<T> Spawn(const std::string& name = "") { return Take(name).template As<T>(); }
    void Unspawn(const Ptr<ObjectBase>& object); // its target may be gone
    void Unspawn(Ref<Object> target);
    void SetLocked(const Ptr<ObjectBase>& object, bool locked) { SetLocked(TargetOf(object), locked); }
    void SetLocked(Ref<Object> target, bool locked);
    void SetPriority(const Ptr<ObjectBase>& object, int priority) { SetPriority(TargetOf(object), priority); }
    void SetPriority(Ref<Object> target, int priority);

    void Release() { Release(Count() - capacity); }
    void Release(int count) { Release(count, DefaultReleaseObjectFilterCallback); }
    void Release(const ReleaseObjectFilterCallback& filter) { Release(Count() - capacity, filter); }
    void Release(int count, const ReleaseObjectFilterCallback& filter);
    void ReleaseAllUnused();
    static Objects DefaultReleaseObjectFilterCallback(Objects candidates, int count, std::optional<LocalTime> expired);

private:
    friend class ObjectPoolManager;
    struct PooledObject {
        Ptr<ObjectBase> object;
        int spawnCount = 0;
    };
    using Entry = std::list<PooledObject>::iterator;

    void OnPoolUpdate(float unscaledSeconds);
    void Shutdown();
    void TakeBack(Ptr<ObjectBase> object);
    Entry Free(const std::string& name);
    Ptr<ObjectBase> Take(const std::string& name);
    Entry Find(Ref<Object> target);
    Entry Find(const Ptr<ObjectBase>& object); // the end when it is gone
    static Ref<Object> TargetOf(const Ptr<ObjectBase>& object);
    Objects Idle() const;
    void Drop(Entry entry);
    template <class... A> void Note(const char* format, const A&... arguments) const;

    const Type& objectType;
    const std::string name;
    const bool allowMultiSpawn;
    int capacity;
    float expireTime;
    std::list<PooledObject> objects; // in the order of registration
    float sinceRelease = 0;
};

} // namespace GameFrame
