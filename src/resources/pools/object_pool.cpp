#include "resources/pools/object_pool.h"

#include "kernel/text/text_form.h"
#include "kernel/tools/game_frame_exception.h"
#include "kernel/tools/utils.h"

namespace GameFrame {

DEFINE_TYPE(ObjectBase)
DEFINE_TYPE(ObjectPoolBase)

ObjectBase::ObjectBase(std::string name, Ref<Object> target, bool locked, int priority)
    : Name(std::move(name)), Target(target), Locked(locked), Priority(priority), lastUse(Time::Local()) {
    if (!target) throw GameFrameException(Format("Target '{0}' is invalid.", Name));
}

int ObjectBase::HashCode() {
    if (hashCode == 0) hashCode = int(std::hash<const Object*>()(&*Target));
    return hashCode;
}

ObjectPoolBase::ObjectPoolBase(const Type& objectType, bool allowMultiSpawn, const Options& options)
    : AutoReleaseInterval(options.expireTime), Priority(options.priority), objectType(objectType), name(options.name),
      allowMultiSpawn(allowMultiSpawn), capacity(INT_MAX), expireTime(Never) {
    SetCapacity(options.capacity);
    SetExpireTime(options.expireTime);
}

template <class... A> void ObjectPoolBase::Note(const char* format, const A&... arguments) const {
    Utils::LogForMat(format, {FullName(), TextForm(arguments)...});
}

void ObjectPoolBase::SetCapacity(int value) {
    if (value < 0) throw GameFrameException("Capacity is invalid.");
    if (std::exchange(capacity, value) != value) Release();
}

void ObjectPoolBase::SetExpireTime(float seconds) {
    if (seconds < 0) throw GameFrameException("ExpireTime is invalid.");
    if (std::exchange(expireTime, seconds) != seconds) Release();
}

std::vector<ObjectInfo> ObjectPoolBase::GetAllObjectInfos() const {
    std::vector<ObjectInfo> infos;
    for (auto& [object, spawnCount] : objects)
        infos.push_back({object->Name, object->Locked, object->Priority, object->lastUse, spawnCount});
    return infos;
}

// Taking out and giving back

void ObjectPoolBase::Register(Ptr<ObjectBase> object, bool spawned) {
    if (!object || !object->GetType().Is(objectType)) throw GameFrameException("Object is invalid.");
    objects.push_back({object, spawned ? 1 : 0});
    if (spawned) object->OnSpawn();
    Release();
}

ObjectPoolBase::Entry ObjectPoolBase::Free(const std::string& wanted) {
    return std::find_if(objects.begin(), objects.end(), [&](const PooledObject& pooled) {
        // A target may have gone with its scene.
        return pooled.object->Name == wanted && pooled.object->Target && (allowMultiSpawn || pooled.spawnCount <= 0);
    });
}

Ptr<ObjectBase> ObjectPoolBase::Take(const std::string& wanted) {
    const Entry found = Free(wanted);
    if (found == objects.end()) return nullptr;
    const auto object = found->object;
    ++found->spawnCount;
    object->lastUse = Time::Local();
    object->OnSpawn();
    return object;
}

Ref<Object> ObjectPoolBase::TargetOf(const Ptr<ObjectBase>& object) {
    if (!object) throw GameFrameException("Object is invalid.");
    return object->Target;
}

ObjectPoolBase::Entry ObjectPoolBase::Find(Ref<Object> target) {
    if (!target) throw GameFrameException("Target is invalid.");
    const Entry found = std::find_if(objects.begin(), objects.end(),
                                     [&](const PooledObject& pooled) { return pooled.object->Target == target; });
    if (found == objects.end()) {
        throw GameFrameException(Format("Can not find target in object pool '{0}'.", FullName()));
    }
    return found;
}

ObjectPoolBase::Entry ObjectPoolBase::Find(const Ptr<ObjectBase>& object) {
    return std::find_if(objects.begin(), objects.end(),
                        [&](const PooledObject& pooled) { return pooled.object == object; });
}

void ObjectPoolBase::Unspawn(Ref<Object> target) {
    if (target && objects.empty()) return;
    TakeBack(Find(target)->object);
}

void ObjectPoolBase::Unspawn(const Ptr<ObjectBase>& object) {
    TakeBack(Find(object) == objects.end() ? Find(TargetOf(object))->object : object);
}

void ObjectPoolBase::TakeBack(Ptr<ObjectBase> object) {
    object->OnUnspawn();
    object->lastUse = Time::Local();
    const Entry returned = Find(object);
    if (returned == objects.end()) return; // its own call ended the pool
    --returned->spawnCount;
    Release();
}

void ObjectPoolBase::SetLocked(Ref<Object> target, bool locked) {
    const auto object = Find(target)->object;
    Note("Object pool '{0}' set locked '{1}' to '{2}.", object->Name, locked);
    object->Locked = locked;
}

void ObjectPoolBase::SetPriority(Ref<Object> target, int priority) {
    const auto object = Find(target)->object;
    Note("Object pool '{0}' set priority '{1}' to '{2}.", object->Name, priority);
    object->Priority = priority;
}

// Dropping

ObjectPoolBase::Objects ObjectPoolBase::Idle() const {
    Objects idle;
    for (auto& [object, spawnCount] : objects) {
        if (spawnCount <= 0 && !object->Locked) idle.push_back(object);
    }
    return idle;
}

void ObjectPoolBase::Drop(Entry entry) {
    const auto object = entry->object;
    objects.erase(entry);
    object->Release();
    Note("Object pool '{0}' release '{1}'.", object->Name);
}

void ObjectPoolBase::Release(int count, const ReleaseObjectFilterCallback& filter) {
    if (!filter) throw GameFrameException("Release object filter callback is invalid.");
    sinceRelease = 0;
    std::optional<LocalTime> expired;
    // Longer than a century is never, too; the calendar would end somewhere.
    if (expireTime < 3e9f) expired = Time::Local() - std::chrono::milliseconds(int64_t(double(expireTime) * 1000));
    for (auto& chosen : filter(Idle(), std::max(count, 0), expired)) {
        if (!chosen) throw GameFrameException("Can not release null object.");
        const Entry entry = Find(chosen);
        if (entry == objects.end()) throw GameFrameException("Can not release object which is not found.");
        Drop(entry);
    }
}

ObjectPoolBase::Objects ObjectPoolBase::DefaultReleaseObjectFilterCallback(Objects candidates, int count,
                                                                           std::optional<LocalTime> expired) {
    // The expired ones, then by priority and last use; among equals the one registered first.
    const auto isExpired = [&](const Ptr<ObjectBase>& object) { return expired && object->lastUse <= *expired; };
    const auto rest = std::stable_partition(candidates.begin(), candidates.end(), isExpired);
    std::stable_sort(rest, candidates.end(), [](const Ptr<ObjectBase>& a, const Ptr<ObjectBase>& b) {
        return std::pair(a->Priority, a->lastUse) < std::pair(b->Priority, b->lastUse);
    });
    const size_t expiredCount = rest - candidates.begin();
    candidates.resize(std::min(candidates.size(), std::max(expiredCount, size_t(count))));
    return candidates;
}

void ObjectPoolBase::ReleaseAllUnused() {
    for (auto& idle : Idle()) {
        const Entry entry = Find(idle);
        if (entry != objects.end()) Drop(entry);
    }
}

void ObjectPoolBase::OnPoolUpdate(float unscaledSeconds) {
    sinceRelease += unscaledSeconds;
    if (sinceRelease < AutoReleaseInterval) return;
    Note("Object pool '{0}' auto release start.");
    Release();
    Note("Object pool '{0}' auto release complete.");
}

void ObjectPoolBase::Shutdown() {
    while (!objects.empty()) Drop(objects.begin());
}

} // namespace GameFrame
