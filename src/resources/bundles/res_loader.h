#pragma once
// The loads behind the legacy resources module: one for each bundle, for as long as the module lives. Handlers that
// come while a load is under way wait for its end.

#include "resources/bundles/resources_info.h"

namespace GameFrame {

class ResourcesModule;

enum class LoadState { State_None, State_Loading, State_Error, State_Complete };

class ResLoader : public Counted {
public:
    ENGINE_TYPE_INFO(ResLoader, Counted)
    const Type& GetType() const override { return TypeInfo(); }

    std::string bundleName;
    Ref<ResourcesModule> owner;
    LoadState state = LoadState::State_None;
    Ptr<ResourcesInfo> result; // absent before the end, after its release, and always for scenes
    Args args;                 // of the latest request
    std::vector<ResCallback> onComplete;
    std::vector<std::function<void(float)>> onProgress;

    bool isComplete() const { return state == LoadState::State_Error || state == LoadState::State_Complete; }
    virtual void Start() = 0; // answers at once, or queues for a load
    virtual void LoadBundle() = 0;
    void Complete();
    void Error();
    void FireEvent(); // answers those who wait
};

class AssetResLoader : public ResLoader {
public:
    void Start() override;
    void LoadBundle() override;

private:
    Routine LoadFromPackage();
};

// Loads its scene again at each request.
class SceneLoader : public ResLoader {
public:
    std::string sceneName;
    bool additive = false;
    void Start() override;
    void LoadBundle() override { LoadFromPackage(Ptr<SceneLoader>(this)); }

private:
    static Task<void> LoadFromPackage(Ptr<SceneLoader> self);
};

} // namespace GameFrame
