#include "resources/pools/object_pool_manager.h"

#include "kernel/text/text_form.h"
#include "kernel/tools/game_frame_exception.h"

namespace GameFrame {

DEFINE_TYPE(ObjectPoolManager)

void ObjectPoolManager::OnModuleUpdate(float, float unscaledFrameTime) {
    for (auto& pool : GetAllObjectPools()) pool->OnPoolUpdate(unscaledFrameTime);
}

void ObjectPoolManager::OnModuleShutdown() {
    for (auto& pool : GetAllObjectPools()) pool->Shutdown();
    pools.clear();
    IsInitialized = false;
}

namespace {
std::string PoolName(const Type& objectType, const std::string& name) {
    if (!objectType.Is(ObjectBase::TypeInfo())) {
        throw GameFrameException(Format("Object type '{0}' is invalid.", objectType.fullName));
    }
    return Utility::Text::GetFullName(objectType, name);
}
} // namespace

Ptr<ObjectPoolBase> ObjectPoolManager::Create(const Type& objectType, bool allowMultiSpawn, const Options& options) {
    const std::string fullName = PoolName(objectType, options.name);
    if (pools.contains(fullName)) throw GameFrameException(Format("Already exist object pool '{0}'.", fullName));
    return pools[fullName] = New<ObjectPoolBase>(objectType, allowMultiSpawn, options);
}

Ptr<ObjectPoolBase> ObjectPoolManager::GetObjectPool(const Type& objectType, const std::string& name) const {
    const auto found = pools.find(PoolName(objectType, name));
    return found == pools.end() ? nullptr : found->second;
}

ObjectPoolManager::Pools ObjectPoolManager::GetAllObjectPools(bool sort) const {
    Pools all;
    for (auto& [name, pool] : pools) all.push_back(pool);
    if (sort) std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a->Priority < b->Priority; });
    return all;
}

bool ObjectPoolManager::DestroyObjectPool(const Type& objectType, const std::string& name) {
    const auto pool = GetObjectPool(objectType, name);
    return pool && DestroyObjectPool(pool);
}

bool ObjectPoolManager::DestroyObjectPool(const Ptr<ObjectPoolBase>& pool) {
    if (!pool) throw GameFrameException("Object pool is invalid.");
    const auto held = pool; // the caller's may be the map's own
    if (GetObjectPool(held->ObjectType(), held->Name()) != held) return false;
    held->Shutdown();
    return pools.erase(held->FullName());
}

void ObjectPoolManager::Release() {
    for (auto& pool : GetAllObjectPools(true)) pool->Release();
}

void ObjectPoolManager::ReleaseAllUnused() {
    for (auto& pool : GetAllObjectPools(true)) pool->ReleaseAllUnused();
}

} // namespace GameFrame
