#include "resources/bundles/load_helper.h"

#include "kernel/modules/game_frame_entry.h"
#include "resources/bundles/resources_info.h"

namespace GameFrame {

Ptr<AssetbundleModule> LoadHelper::Module() { return GameFrameEntry::GetModule<AssetbundleModule>(); }

std::string LoadHelper::AssetName(const std::string& path, const std::string& given) {
    const std::string file = AssetPath::LastSegment(path);
    return given.empty() ? file.substr(0, file.find('.')) : given;
}

// Assets

Task<Ptr<Texture>> LoadHelper::LoadTexture(std::string name) {
    return Module()->LoadAsset<Texture>(AssetPath::Picture(name), AssetPath::LastSegment(name));
}
Task<Ptr<AudioClip>> LoadHelper::LoadSound(std::string path) { return LoadAsset<AudioClip>(path); }

Task<Ptr<Sprite>> LoadHelper::LoadSprite(std::string name) {
    return WholeSprite(name, AssetPath::Picture(name), AssetPath::LastSegment(name));
}

Task<Ptr<Sprite>> LoadHelper::LoadSpriteForAll(std::string path) {
    const std::string file = AssetPath::LastSegment(path);
    const size_t dot = file.rfind('.');
    if (dot == std::string::npos) throw std::invalid_argument("there is no extension in " + path);
    co_return co_await WholeSprite(path, path, file.substr(0, dot));
}

Task<Ptr<Sprite>> LoadHelper::WholeSprite(std::string key, std::string path, std::string assetName) {
    auto module = Module();
    if (auto known = module->GetSprite(key)) co_return known;
    auto texture = co_await module->LoadAsset<Texture>(path, assetName);
    if (!texture) throw std::runtime_error("there is no texture " + path);
    auto sprite = Sprite::Create(texture, Vec2());
    sprite->name = texture->name;
    module->AddSprite(key, sprite);
    co_return sprite;
}

Task<Ptr<Texture>> LoadHelper::LoadTexture2DForAtlas(std::string uiAtlas, std::string spriteName) {
    auto module = Module();
    if (auto known = module->GetTexture2D(spriteName)) co_return known;
    auto atlas = co_await module->LoadSpriteAtlas(uiAtlas);
    if (!atlas) co_return nullptr;
    auto texture = CutOut(*atlas->GetSprite(spriteName));
    module->AddGetTexture2D(spriteName, texture);
    co_return texture;
}

Task<Ref<SceneObject>> LoadHelper::LoadPrefab(std::string name) { return Module()->LoadPrefab("Prefabs/" + name); }
Task<Ref<SceneObject>> LoadHelper::LoadModelPrefab(std::string name) { return Module()->LoadPrefab("Model/" + name); }

Task<void> LoadHelper::LoadScene(std::string sceneName, bool isAdditive, std::function<void(float)> progress) {
    return Module()->LoadScene(sceneName, isAdditive, progress);
}

// With a number

int LoadHelper::NextLoadID(const LoadTakId& takeId) {
    static int lastLoadID = 0;
    lastLoadID = (lastLoadID + 1) % INT32_MAX;
    if (takeId) takeId(lastLoadID);
    return lastLoadID;
}

void LoadHelper::LoadTexture(const std::string& name, CallBack<Ptr<Texture>> callBack, const LoadTakId& takeId) {
    LoadAsset<Texture>(AssetPath::Picture(name), std::move(callBack), takeId, AssetPath::LastSegment(name));
}
void LoadHelper::LoadPrefab(const std::string& name, CallBack<Ref<SceneObject>> callBack, const LoadTakId& takeId) {
    Module()->SynLoadPrefab("Prefabs/" + name, Numbered(std::move(callBack), takeId));
}
void LoadHelper::LoadModelPrefab(const std::string& name, CallBack<Ref<SceneObject>> callBack,
                                 const LoadTakId& takeId) {
    Module()->SynLoadPrefab("Model/" + name, Numbered(std::move(callBack), takeId));
}

Task<void> LoadHelper::LoadScene(std::string sceneName, std::function<void(int)> callBack, LoadTakId takeId,
                                 bool isAdditive, std::function<void(float)> progress) {
    const int id = NextLoadID(takeId);
    co_await LoadScene(sceneName, isAdditive, progress);
    if (callBack) callBack(id);
}

} // namespace GameFrame
