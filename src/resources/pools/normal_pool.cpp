#include "resources/pools/normal_pool.h"

#include "engine/system/log.h"
#include "kernel/modules/game_frame_entry.h"
#include "resources/pools/object_pool_manager.h"
#include "resources/res_pipeline.h"

namespace GameFrame {

DEFINE_TYPE(UIFormObject)
DEFINE_TYPE(NormalPool)

void UIFormObject::OnSpawn() {
    const auto object = Target.As<SceneObject>();
    if (!object) return;
    if (lastParent) object->SetParent(lastParent);
    object->SetActive(true);
}

void UIFormObject::OnUnspawn() {
    const auto object = Target.As<SceneObject>();
    if (!object) return;
    lastParent = object->Parent();
    object->SetActive(false);
    object->SetParent(poolRoot);
}

void NormalPool::CreateObjectPool(const std::string& name, int capacity, float expireTime, Ref<SceneObject> parking,
                                  bool keepTemplates) {
    pool = GameFrameEntry::GetModule<ObjectPoolManager>()->CreateSingleSpawnObjectPool(UIFormObject::TypeInfo(),
                                                                                       {name, capacity, expireTime, 0});
    root = parking;
    cacheLoadedAssets = keepTemplates;
}

void NormalPool::DestroyObjectPool() {
    if (const auto held = std::exchange(pool, nullptr)) {
        GameFrameEntry::GetModule<ObjectPoolManager>()->DestroyObjectPool(held);
    }
    SceneObject::Destroy(root);
    for (auto& [name, info] : std::exchange(templates, {})) ResPipeline::Release(info);
    ResPipeline::UnloadUnusedPackages();
}

bool NormalPool::IsCreated() const {
    if (!pool) Engine::Log::Error("a pool of scene objects is used before it has been created");
    return bool(pool);
}

Ref<SceneObject> NormalPool::Take(const std::string& assetName) {
    const auto idle = pool->Spawn(assetName);
    return idle ? idle->Target.As<SceneObject>() : nullptr;
}

Ref<SceneObject> NormalPool::Register(const std::string& assetName, Ref<SceneObject> instance) {
    if (!instance) return nullptr;
    if (!pool) { // destroyed while it loaded
        SceneObject::Destroy(instance);
        return nullptr;
    }
    pool->Register(New<UIFormObject>(assetName, nullptr, instance, root), true);
    return instance;
}

void NormalPool::Spawn(const std::string& assetName, Callback callback) {
    if (!IsCreated()) return;
    if (const auto idle = Take(assetName)) {
        if (callback) callback(idle);
        return;
    }
    if (const auto known = templates.find(assetName); known != templates.end()) {
        OnLoaded(assetName, known->second, callback);
        return;
    }
    ResPipeline::LoadPrefab(assetName, [self = Ptr<NormalPool>(this), assetName, callback](auto info) {
        if (!info) return;
        if (self->cacheLoadedAssets && self->pool) self->templates.emplace(assetName, info);
        self->OnLoaded(assetName, info, callback);
    });
}

void NormalPool::OnLoaded(const std::string& assetName, Ptr<IResCallBackInfo> info, const Callback& callback) {
    const auto instance = Register(assetName, info->Instantiate(false));
    if (instance && callback) callback(instance);
}

Task<Ref<SceneObject>> NormalPool::Spawn(std::string assetName) {
    const Ptr<NormalPool> self(this);
    if (!IsCreated()) co_return nullptr;
    if (const auto idle = Take(assetName)) co_return idle;
    co_return Register(assetName, co_await ResPipeline::LoadCopy(assetName));
}

void NormalPool::UnSpawn(Ref<SceneObject> instance) {
    if (IsCreated()) pool->Unspawn(instance);
}

SceneObjectPool& SceneObjectPool::GetInstance() {
    static auto& instance = *new SceneObjectPool;
    return instance;
}

Ref<SceneObject> SceneObjectPool::GetObj(const std::string& name, float x, float y, float z,
                                         const std::string& folder) {
    auto& free = parked[name];
    while (!free.empty() && !free.front()) free.pop_front(); // went with their scene
    if (!free.empty()) {
        const auto object = free.front();
        free.pop_front();
        object->SetActive(true);
        object->SetPosition({x, y, z});
        return object;
    }
    const auto layout = Assets::BuiltIn<Template>(folder + name);
    if (!layout) {
        Engine::Log::Error("there is no built-in template " + folder + name);
        return nullptr;
    }
    const auto object = layout->Instantiate({x, y, z}, Quat());
    object->name = name;
    return object;
}

void SceneObjectPool::RecycleObj(Ref<SceneObject> object) {
    if (!object) return;
    object->SetActive(false);
    parked[object->name].push_back(object);
}

} // namespace GameFrame
