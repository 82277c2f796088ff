#pragma once
// Pools of scene objects by the name of their template.
// This game never runs it, only its tests do: it was asked for and stays.

#include "kernel/tools/global_engine_api.h"
#include "resources/bundles/resources_info.h"
#include "resources/pools/object_pool.h"

#include <deque>
#include <map>

namespace GameFrame {

namespace UIFormHelper {
inline Ref<SceneObject> InstantiateUIForm(Ref<SceneObject> asset) { return GlobalEngineAPI::Instantiate(asset); }
inline void ReleaseUIForm(Ref<SceneObject>, Ref<SceneObject> instance) { GlobalEngineAPI::Destroy(instance); }
} // namespace UIFormHelper

// A copy of a template. Given back, it waits below the pool's root; taken out again, it returns to where it was.
class UIFormObject : public ObjectBase {
public:
    SHARED_TYPE(UIFormObject, ObjectBase)
    UIFormObject(std::string name, Ref<SceneObject> asset, Ref<SceneObject> instance, Ref<SceneObject> poolRoot)
        : ObjectBase(std::move(name), instance), formAsset(asset), poolRoot(poolRoot) {}
    void OnSpawn() override;
    void OnUnspawn() override;
    void Release() override { UIFormHelper::ReleaseUIForm(formAsset, Target.As<SceneObject>()); }

private:
    const Ref<SceneObject> formAsset, poolRoot; // what it was copied from, if that is known
    Ref<SceneObject> lastParent;
};

// Loads a template when its name is first asked for, on either pipeline. Before CreateObjectPool it has nothing to
// give.
class NormalPool : public Counted {
public:
    SHARED_TYPE(NormalPool, Counted)
    using Callback = std::function<void(Ref<SceneObject>)>;

    // Keeping the loaded templates spares a second load of a name whose copies are all in use.
    void CreateObjectPool(const std::string& name, int capacity, float expireTime, Ref<SceneObject> root,
                          bool cacheLoadedAssets);
    void DestroyObjectPool(); // with its root and every copy, in use or not

    void Spawn(const std::string& assetName, Callback callback); // at once when there is one; never when it can't be
    Task<Ref<SceneObject>> Spawn(std::string assetName);         // absent when nothing could be made
    void UnSpawn(Ref<SceneObject> instance);

private:
    bool IsCreated() const; // says so in the log when it isn't
    Ref<SceneObject> Take(const std::string& assetName);
    Ref<SceneObject> Register(const std::string& assetName, Ref<SceneObject> instance);
    void OnLoaded(const std::string& assetName, Ptr<IResCallBackInfo> info, const Callback& callback);

    Ptr<ObjectPoolBase> pool;
    Ref<SceneObject> root;
    std::map<std::string, Ptr<IResCallBackInfo>> templates; // the loaded ones that are kept
    bool cacheLoadedAssets = false;
};

// Copies of built-in templates, kept for the whole run.
class SceneObjectPool {
public:
    static SceneObjectPool& GetInstance();
    // The template is folder + name. Absent, with a line in the log, when there is none.
    Ref<SceneObject> GetObj(const std::string& name, float x, float y, float z, const std::string& folder);
    void RecycleObj(Ref<SceneObject> object);

private:
    std::map<std::string, std::deque<Ref<SceneObject>>> parked;
};

} // namespace GameFrame
