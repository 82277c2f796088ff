#pragma once
// A loaded bundle, as the loads hand it to their callbacks.

#include "engine/content/bundle.h"
#include "engine/drawing/texture.h"

namespace GameFrame {

// What both pipelines deliver.
class IResCallBackInfo : public Counted {
public:
    ENGINE_TYPE_INFO(IResCallBackInfo, Counted)
    const Type& GetType() const override { return TypeInfo(); }

    Ptr<Asset> mainObject; // absent for an unreadable bundle and one without assets
    Args args;             // of the last request for it
    // A copy of the main template, named like it; absent when it is none.
    virtual Ref<SceneObject> Instantiate(bool active = true);
};

class ResourcesInfo : public IResCallBackInfo {
public:
    TYPE(ResourcesInfo, IResCallBackInfo)
    std::string bundleName;
    Ptr<Bundle> bundle;
    bool released = false;   // it stays usable, but empty
    float secondsUnused = 0; // an atlas that nobody shows

    ResourcesInfo() = default;
    ResourcesInfo(std::string bundleName, Ptr<Bundle> bundle);
    void Release();

    using IResCallBackInfo::Instantiate;
    Ref<SceneObject> Instantiate(Vec3 position, Quat rotation, bool active = true);
    template <class T> Ptr<T> LoadAsset(const std::string& name) { return bundle ? bundle->Load<T>(name) : nullptr; }
    // Each keeps what the first call made. Absent for another kind of main asset.
    Ptr<Sprite> LoadSprite(Vec2 pivot = {0.5f, 0.5f}); // the whole texture
    Ptr<Texture> LoadTextureForAtlas(const std::string& spriteName);
    // The first argument that is a T, or none.
    template <class T> std::optional<T> GetArg() const {
        for (auto& value : args) {
            if (auto found = value.template As<T>()) return found;
        }
        return std::nullopt;
    }
    template <class T> std::optional<T> GetArg(size_t index) const { return args[index].template As<T>(); }

private:
    Ptr<Sprite> _sprite;
    Ptr<Texture> _atlasTexture;
};

using ResCallback = std::function<void(Ptr<ResourcesInfo>)>; // absent when nothing could be loaded at all

Ptr<Texture> CutOut(const Sprite& sprite); // a texture of its own with the sprite's pixels

} // namespace GameFrame
