#include "presentation/widgets/ui_extension.h"

#include "kernel/msg_dispatcher.h"
#include "resources/load_helper.h"
#include "resources/res_load_helper.h"

#include <map>

namespace GameFrame::UIExtension {

// Clicks and changes

void AddClick(Ref<Button> button, Action action) {
    button->onClick.Add([button, action] {
        action();
        MsgDispatcher::SendMessage(GlobalEventType::GF_UIButtonClick, {button});
    });
}

namespace {
EventListener::PointerDataDelegate Plain(Action action) {
    return [action = std::move(action)](PointerEvent&) { action(); };
}
} // namespace

void AddClick(Ref<SceneObject> object, Action action) {
    EventListener::Get(object)->onClick = Plain(std::move(action));
}
void AddEnter(Ref<SceneObject> object, Action action) {
    EventListener::Get(object)->onEnter = Plain(std::move(action));
}
void AddExit(Ref<SceneObject> object, Action action) { EventListener::Get(object)->onExit = Plain(std::move(action)); }
void AddDown(Ref<SceneObject> object, Action action) { EventListener::Get(object)->onDown = Plain(std::move(action)); }
void AddUp(Ref<SceneObject> object, Action action) { EventListener::Get(object)->onUp = Plain(std::move(action)); }
void AddDragEnd(Ref<SceneObject> object, Action action) {
    DragEventListener::Get(object)->onEndDrag = Plain(std::move(action));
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

std::string AtlasPath(const std::string& atlasName) { return "UIAtlas/" + atlasName + ".spriteatlas"; }

// Calls with the sprite of a loaded atlas; not at all when there is no atlas.
template <class F> ResCallback WithSprite(const std::string& spriteName, const std::string& atlasName, F put) {
    return [=](Ptr<ResourcesInfo> info) {
        if (!info) {
            CLog::Warning("图集[" + atlasName + "]加载失败");
            return;
        }
        if (auto atlas = info->mainObject.As<SpriteAtlas>()) put(atlas->GetSprite(spriteName));
    };
}

auto PutInto(Ref<Image> image, bool autoSetSize) {
    return [=](Ptr<Sprite> sprite) {
        if (!image) return;
        image->sprite = sprite;
        if (autoSetSize) image->SetNativeSize();
    };
}

} // namespace

void SetSprite(Ref<Image> image, const std::string& spriteName, const std::string& atlasName, bool autoSetSize) {
    if (image)
        ResLoadHelper::LoadAsset(AtlasPath(atlasName), WithSprite(spriteName, atlasName, PutInto(image, autoSetSize)));
}

void SetSpriteNow(Ref<Image> image, const std::string& spriteName, const std::string& atlasName, bool autoSetSize) {
    if (image)
        ResLoadHelper::LoadAssetNow(AtlasPath(atlasName),
                                    WithSprite(spriteName, atlasName, PutInto(image, autoSetSize)));
}

void SetSpriteImage(Ref<SpriteRenderer> renderer, const std::string& spriteName, const std::string& atlasName) {
    if (!renderer) return;
    ResLoadHelper::LoadAsset(AtlasPath(atlasName), WithSprite(spriteName, atlasName, [=](Ptr<Sprite> sprite) {
                                 if (renderer) renderer->sprite = sprite;
                             }));
}

namespace {
Task<void> PutSprite(Ref<Image> image, Task<Ptr<Sprite>> load, std::string name, bool autoSetSize) {
    Ptr<Sprite> sprite;
    try {
        sprite = co_await load;
    } catch (const std::exception&) {
        // The line below says it.
    }
    if (sprite)
        PutInto(image, autoSetSize)(sprite);
    else
        CLog::Error("图片加载失败[" + name + "]");
}
} // namespace

Task<void> SetTexturesSprite(Ref<Image> image, std::string name, bool autoSetSize) {
    if (image) co_await PutSprite(image, LoadHelper::LoadSprite(name), name, autoSetSize);
}

Task<void> SetTexturesSpriteForAll(Ref<Image> image, std::string bundlePath, bool autoSetSize) {
    if (image) co_await PutSprite(image, LoadHelper::LoadSpriteForAll(bundlePath), bundlePath, autoSetSize);
}

Task<void> SetTexturesAwait(Ref<RawImage> image, std::string name) {
    if (!image) co_return;
    auto texture = co_await LoadHelper::LoadTexture(name);
    if (image) image->texture = texture;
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
    if (!text->font) text->font = Assets::BuiltIn<Font>("Font/SIMHEI");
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
