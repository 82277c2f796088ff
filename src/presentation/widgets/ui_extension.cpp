#include "presentation/widgets/ui_extension.h"

#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "resources/bundles/asset_path.h"
#include "resources/bundles/load_helper.h"
#include "resources/package/new_res_load_helper.h"
#include "resources/res_pipeline.h"

#include <map>

namespace GameFrame::UIExtension {

// Clicks and changes

void AddClick(Ref<Button> button, Action action) {
    button->onClick.Add([button, action] {
        action();
        MsgDispatcher::SendMessage(GlobalEventType::GF_UIButtonClick, {button});
    });
}

void AddChange(Ref<Dropdown> dropdown, std::function<void(int)> action) { dropdown->onValueChanged.Add(action); }
void AddChange(Ref<Toggle> toggle, std::function<void(bool, Ref<Toggle>)> action) {
    toggle->onValueChanged.Add([toggle, action](bool isOn) { action(isOn, toggle); });
}
void AddChange(Ref<ScrollView> view, std::function<void(Vec2)> action) { view->onValueChanged.Add(action); }
void AddChange(Ref<Slider> slider, std::function<void(float)> action) { slider->onValueChanged.Add(action); }
void AddChange(Ref<InputField> field, std::function<void(const std::string&)> action) {
    field->onValueChanged.Add(action);
}

// Sprites

namespace {

// Loads don't end in the order in which they began, and a cell is often given another picture meanwhile: what arrives
// counts only while nothing newer has been asked for the same target.
std::function<bool()> AskFor(Ref<Component> target) {
    static auto& newest = *new std::vector<std::pair<Ref<Component>, int>>;
    static int last = 0;
    std::erase_if(newest, [&](auto& request) { return !request.first || request.first == target; });
    newest.emplace_back(target, ++last);
    return
        [number = last] { return std::erase_if(newest, [&](auto& request) { return request.second == number; }) > 0; };
}

using Put = std::function<void(Ptr<Sprite>)>;

// Puts the sprite of an atlas in when that arrives; changes nothing when there is no atlas.
std::function<void(Ptr<IResCallBackInfo>)> WithSprite(Ref<Component> target, const std::string& spriteName,
                                                      const std::string& atlasName, Put put) {
    return [=, isNewest = AskFor(target)](Ptr<IResCallBackInfo> info) {
        if (!isNewest()) return;
        if (!info) {
            CLog::Warning("图集[" + atlasName + "]加载失败");
            return;
        }
        const auto atlas = info->mainObject.As<SpriteAtlas>();
        if (!atlas || !target) return;
        const auto sprite = atlas->GetSprite(spriteName);
        if (!sprite) CLog::Warning("图集[" + atlasName + "]没有图片[" + spriteName + "]");
        put(sprite);
    };
}

void LoadSprite(Ref<Component> target, const std::string& spriteName, const std::string& atlasName, Put put,
                bool isNow = false) {
    if (!target) return;
    ResPipeline::LoadAsset(AssetPath::Atlas(atlasName), WithSprite(target, spriteName, atlasName, std::move(put)),
                           isNow);
}

Ptr<PackageHandle> LoadForNewRes(Ref<Component> target, const std::string& spriteName, const std::string& atlasName,
                                 bool autoRelease, Put put) {
    if (!target) return nullptr;
    if (!AppSetting::UseNewRes) {
        CLog::Error("此接口只支持新资源加载");
        return nullptr;
    }
    const auto arrived = WithSprite(target, spriteName, atlasName, std::move(put));
    return NewResLoadHelper::LoadAsset(AssetPath::Atlas(atlasName), [=](Ptr<PackageHandle> handle) {
        arrived(handle);
        if (autoRelease) handle->Release();
    });
}

Put Into(Ref<Image> image, bool autoSetSize) {
    return [=](Ptr<Sprite> sprite) {
        image->sprite = sprite;
        if (autoSetSize) image->SetNativeSize();
    };
}
Put Into(Ref<SpriteRenderer> renderer) {
    return [=](Ptr<Sprite> sprite) { renderer->sprite = sprite; };
}

// One that has no sprite yet would be a white box until it comes.
Ref<Image> Unseen(Ref<Image> image) {
    if (image && !image->sprite) image->sprite = New<Sprite>();
    return image;
}

} // namespace

void SetSprite(Ref<Image> image, const std::string& spriteName, const std::string& atlasName, bool autoSetSize) {
    LoadSprite(Unseen(image), spriteName, atlasName, Into(image, autoSetSize));
}

void SetSpriteNow(Ref<Image> image, const std::string& spriteName, const std::string& atlasName, bool autoSetSize) {
    LoadSprite(Unseen(image), spriteName, atlasName, Into(image, autoSetSize), true);
}

void SetSpriteImage(Ref<SpriteRenderer> renderer, const std::string& spriteName, const std::string& atlasName) {
    LoadSprite(renderer, spriteName, atlasName, Into(renderer));
}

Ptr<PackageHandle> SetSpriteForNewRes(Ref<Image> image, const std::string& spriteName, const std::string& atlasName,
                                      bool autoSetSize, bool autoRelease) {
    return LoadForNewRes(image, spriteName, atlasName, autoRelease, Into(image, autoSetSize));
}

Ptr<PackageHandle> SetSpriteImageForNewRes(Ref<SpriteRenderer> renderer, const std::string& spriteName,
                                           const std::string& atlasName, bool, bool autoRelease) {
    return LoadForNewRes(renderer, spriteName, atlasName, autoRelease, Into(renderer));
}

namespace {

Task<void> PutSprite(Ref<Image> image, Task<Ptr<Sprite>> load, std::string name, bool autoSetSize) {
    const auto isNewest = AskFor(image);
    Ptr<Sprite> sprite;
    try {
        sprite = co_await load;
    } catch (const std::exception&) {
        // The line below says it.
    }
    const bool isWanted = isNewest();
    if (!sprite)
        CLog::Error("图片加载失败[" + name + "]");
    else if (isWanted && image)
        Into(image, autoSetSize)(sprite);
}

} // namespace

Task<void> SetTexturesSprite(Ref<Image> image, std::string name, bool autoSetSize) {
    if (image) co_await PutSprite(image, ResPipeline::LoadSprite(name), name, autoSetSize);
}

Task<void> SetTexturesSpriteForAll(Ref<Image> image, std::string bundlePath, bool autoSetSize) {
    if (image) co_await PutSprite(image, LoadHelper::LoadSpriteForAll(bundlePath), bundlePath, autoSetSize);
}

Task<void> SetTexturesAwait(Ref<RawImage> image, std::string name) {
    if (!image) co_return;
    const auto isNewest = AskFor(image);
    const auto texture = co_await ResPipeline::LoadTexture(name);
    if (isNewest() && image) image->texture = texture;
}

// Looks

namespace {

// Built-in materials, shared by everything that uses them.
Ptr<Material> Shared(const char* name) {
    static auto& materials = *new std::map<std::string, Ptr<Material>>;
    auto& material = materials[name];
    if (!material) material = Assets::BuiltIn<Material>(std::string("Materials/") + name);
    return material;
}

void Use(Ref<Graphic> graphic, bool isUsed, const char* material) {
    graphic->material = isUsed ? Shared(material) : Ptr<Material>();
}

template <class F> void EachImage(Ref<Button> button, F change) {
    if (const auto own = button->target.As<Image>()) change(own); // it may lie elsewhere
    for (auto& image : button->sceneObject->GetComponentsBelow<Image>()) change(image);
}

} // namespace

void SetGray(Ref<Image> image, bool isGray) { Use(image, isGray, "UIGray"); }

void SetGray(Ref<SceneObject> object, bool isGray) {
    for (auto& graphic : object->GetComponentsBelow<Graphic>()) {
        for (auto& effect : graphic->sceneObject->GetComponents<Shadow>()) effect->SetEnabled(!isGray);
        Use(graphic, isGray, "UIGray");
    }
}

void SetGray(Ref<Button> button, bool isGray) {
    EachImage(button, [=](Ref<Image> image) { SetGray(image, isGray); });
}

void SetGrayByUIMark(Ref<Image> image, bool isGray) { Use(image, isGray, "UIMarkGray"); }
void SetGrayByUIMark(Ref<SceneObject> object, bool isGray) {
    for (auto& graphic : object->GetComponentsBelow<Graphic>()) Use(graphic, isGray, "UIMarkGray");
}

void SetLight(Ref<Image> image, bool isLit, float brightness) {
    Use(image, isLit, "UILight");
    if (image->material) image->material->SetFloat("_Bright", brightness);
}
void SetLight(Ref<Button> button, bool isLit) {
    EachImage(button, [=](Ref<Image> image) { SetLight(image, isLit); });
}

void Setflash(Ref<Image> image, bool isFlashing) { Use(image, isFlashing, "UIFlash"); }
void Setflash(Ref<Button> button, bool isFlashing) {
    EachImage(button, [=](Ref<Image> image) { Setflash(image, isFlashing); });
}

void SetDefultFont(Ref<Text> text) {
    if (!text->font) text->font = Font::Named("Font/SIMHEI");
}

void AlphaUnClick(Ref<Button> button) {
    if (auto image = button->sceneObject->GetComponent<Image>()) image->minimumHitAlpha = 0.3f;
}

void SetAlpha(Ref<Graphic> graphic, float alpha) { graphic->color.a = alpha; }

// Places

std::array<Vec2, 4> GetRect4ScreenPointPoint(Ref<SceneObject> rect, Ref<Camera> camera) {
    const Vec2 half = rect->GetRect().Size() / 2;
    std::array<Vec2, 4> points{Vec2{-half.x, half.y}, Vec2{-half.x, -half.y}, Vec2{half.x, half.y},
                               Vec2{half.x, -half.y}};
    for (auto& point : points) point = camera->WorldToScreen(rect->PointToWorld(point));
    return points;
}

std::vector<Ref<SceneObject>> GetChildrenTransform(Ref<SceneObject> object) {
    std::vector<Ref<SceneObject>> children;
    for (int i = 0; i < object->ChildCount(); ++i) {
        if (auto child = object->Child(i)) children.push_back(child);
    }
    return children;
}

} // namespace GameFrame::UIExtension
