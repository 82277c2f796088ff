#include "resources/bundles/resources_info.h"

#include "kernel/tools/clog.h"

namespace GameFrame {

Ref<SceneObject> IResCallBackInfo::Instantiate(bool active) {
    auto layout = mainObject.As<Template>();
    if (!layout) return nullptr;
    auto copy = layout->Instantiate(nullptr, true);
    copy->name = layout->name;
    copy->SetActive(active);
    copy->Release();
    return copy;
}

ResourcesInfo::ResourcesInfo(std::string name, Ptr<Bundle> loaded) : bundleName(std::move(name)), bundle(loaded) {
    if (!bundle) {
        CLog::AssetBundlesLog("LoadrID" + bundleName + "异常");
        return;
    }
    if (const auto names = bundle->AssetNames(); !names.empty()) mainObject = bundle->Load(names[0]);
}

void ResourcesInfo::Release() {
    bundle = nullptr;
    mainObject = nullptr;
    _sprite = nullptr;
    args = nullptr;
    released = true;
}

Ref<SceneObject> ResourcesInfo::Instantiate(Vec3 position, Quat rotation, bool active) {
    auto copy = Instantiate(false);
    if (!copy) return nullptr;
    copy->SetPosition(position);
    copy->SetRotation(rotation);
    copy->SetActive(active);
    return copy;
}

Ptr<Sprite> ResourcesInfo::LoadSprite(Vec2 pivot) {
    auto texture = mainObject.As<Texture>();
    if (!_sprite && texture) {
        _sprite = Sprite::Create(texture, pivot);
        _sprite->name = texture->name;
    }
    return _sprite;
}

Ptr<Texture> ResourcesInfo::LoadTextureForAtlas(const std::string& spriteName) {
    auto atlas = mainObject.As<SpriteAtlas>();
    auto sprite = atlas && !_atlasTexture ? atlas->GetSprite(spriteName) : nullptr;
    if (sprite) _atlasTexture = CutOut(*sprite);
    return _atlasTexture;
}

Ptr<Texture> CutOut(const Sprite& sprite) {
    const Rect& part = sprite.rect;
    return New<Texture>(sprite.texture->ReadRect(int(part.x), int(part.y), int(part.width), int(part.height)));
}

} // namespace GameFrame
