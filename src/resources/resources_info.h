#pragma once
// A loaded bundle, as the loads hand it to their callbacks.

#include "engine/bundle.h"
#include "engine/texture.h"

namespace GameFrame {

// What both pipelines deliver.
class IResCallBackInfo : public Counted {
public:
    ENGINE_TYPE_INFO(IResCallBackInfo, Counted)
    const Type& GetType() const override { return TypeInfo(); }

    Ptr<Asset> mainObject; // absent for an unreadable bundle and one without assets
    Args args;             // of the last request for it
    // A copy of the main template, named like it; absent when it is none.
    virtual Ref<SceneObject> Instantiate(bool active);
};

class ResourcesInfo : public IResCallBackInfo {
public:
    TYPE(ResourcesInfo, IResCallBackInfo)
    std::string bundleName;
    Ptr<Bundle> bundle;

    template <class T> Ptr<T> LoadAsset(const std::string& name) { return bundle ? bundle->Load<T>(name) : nullptr; }
    // The whole texture, or a sprite of the atlas. Kept for the next call.
    Ptr<Sprite> LoadSprite(const std::string& name = "", Vec2 pivot = {0.5f, 0.5f});
};

using ResCallback = std::function<void(Ptr<ResourcesInfo>)>; // absent when nothing could be loaded at all

} // namespace GameFrame
