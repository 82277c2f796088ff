#pragma once
// The framework's object pools, each known by the type of its objects and a name.

#include "kernel/modules/game_frame_module.h"
#include "resources/pools/object_pool.h"

namespace GameFrame {

class ObjectPoolManager : public GameFrameModule {
public:
    SHARED_TYPE(ObjectPoolManager, GameFrameModule)
    using Options = ObjectPoolBase::Options;
    using Pools = std::vector<Ptr<ObjectPoolBase>>;

    int Priority() const override { return ModulePriority::ObjectPoolPriority; }
    void OnModuleInit(const Args&) override { CompleteInit(); }
    void OnModuleStart() override {}
    void OnModuleUpdate(float frameTime, float unscaledFrameTime) override;
    void OnModuleShutdown() override;

    int Count() const { return int(pools.size()); }
    // Single: each object is out once at a time. Multi: the same one may be taken out again.
    Ptr<ObjectPoolBase> CreateSingleSpawnObjectPool(const Type& objectType, const Options& options = {}) {
        return Create(objectType, false, options);
    }
    Ptr<ObjectPoolBase> CreateMultiSpawnObjectPool(const Type& objectType, const Options& options = {}) {
        return Create(objectType, true, options);
    }
    bool HasObjectPool(const Type& objectType, const std::string& name = "") const {
        return pools.contains(Utility::Text::GetFullName(objectType, name));
    }
    // Absent when there is none. Asked for with a name, a type that can't be pooled throws.
    Ptr<ObjectPoolBase> GetObjectPool(const Type& objectType) const {
        return HasObjectPool(objectType) ? GetObjectPool(objectType, "") : nullptr;
    }
    Ptr<ObjectPoolBase> GetObjectPool(const Type& objectType, const std::string& name) const;
    Pools GetAllObjectPools(bool sort = false) const; // in the order of creation, or of their priorities
    bool DestroyObjectPool(const Type& objectType, const std::string& name = ""); // with all its objects
    bool DestroyObjectPool(const Ptr<ObjectPoolBase>& pool);

    void Release();
    void ReleaseAllUnused();

private:
    Ptr<ObjectPoolBase> Create(const Type& objectType, bool allowMultiSpawn, const Options& options);
    OrderedMap<std::string, Ptr<ObjectPoolBase>> pools; // by full name
};

} // namespace GameFrame
