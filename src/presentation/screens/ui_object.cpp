#include "presentation/screens/ui_object.h"

#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/tools/game_frame_exception.h"
#include "kernel/tools/utils.h"
#include "presentation/widgets/ui_extension.h"
#include "resources/package/asset_package.h"
#include "resources/res_pipeline.h"

namespace GameFrame {

Ref<SceneObject> UIObject::Get(const std::string& name) const {
    auto found = objectList.find(name);
    if (found != objectList.end()) return found->second;
    CLog::Error("未找到GameObject对象,请在UIOutlet中设置:" + name);
    return nullptr;
}

std::string UIObject::UIPath() const {
    const auto space = GetType().Namespace();
    return std::string(space.substr(space.rfind('.') + 1)) + "/" + std::string(GetType().Name());
}

void UIObject::initView(Ref<SceneObject> object) {
    gameObject = object;
    Normalize();
    if (auto outlet = object->GetComponent<UIOutlet>()) {
        for (auto& info : outlet->OutletInfos) {
            if (!objectList.emplace(info.Name, info.Object).second) {
                throw GameFrameException("outlet named twice in " + object->name + ": " + info.Name);
            }
        }
    }
    object->SetActive(true);
    isInstance = true;
    InitializeComponent();
    Initialize();
    SetVisible(m_isVisible);
    InitializeSkin();
    InitializeLater();
}

void UIObject::Normalize() { gameObject->SetLocalScale(Vec3::One()); }

void UIObject::SetVisible(bool isVisible) {
    VisibleBefore(isVisible);
    VisibleImp(isVisible);
    m_isVisible = isVisible;
}

void UIObject::VisibleImp(bool isVisible) {
    if (gameObject) ExtensionMethods::SetVisible(gameObject, isVisible);
}

void UIObject::Dispose() {
    gameObject = nullptr;
    objectList.clear();
    m_isDispose = true;
}

void UIObject::ShowObject(std::initializer_list<Ref<SceneObject>> objects) {
    for (auto& object : objects) ExtensionMethods::SetVisible(object, true);
}

void UIObject::HideAllObject() {
    for (auto& [name, object] : objectList) {
        if (object) ExtensionMethods::SetVisible(object, false);
    }
}

// Loads

namespace {
bool IsOnPackages() {
    if (!AppSetting::UseNewRes) CLog::Error("仅支持新资源加载");
    return AppSetting::UseNewRes;
}
} // namespace

void UIObject::SetSprite(Ref<Image> image, const std::string& spriteName, const std::string& atlasName,
                         bool autoSetSize) {
    if (!IsOnPackages()) return;
    KeepLoad(image, UIExtension::SetSpriteForNewRes(image, spriteName, atlasName, autoSetSize, false));
}

void UIObject::SetSprite(Ref<SpriteRenderer> renderer, const std::string& spriteName, const std::string& atlasName,
                         bool autoSetSize) {
    if (!IsOnPackages()) return;
    KeepLoad(renderer, UIExtension::SetSpriteImageForNewRes(renderer, spriteName, atlasName, autoSetSize, false));
}

void UIObject::KeepLoad(Ref<Component> target, Ptr<IResCallBackInfo> load) {
    if (!load) return;
    for (auto& [known, old] : dynamicSpriteHandles) {
        if (known == target) ResPipeline::Release(old);
    }
    std::erase_if(dynamicSpriteHandles, [&](auto& kept) { return kept.first == target; });
    dynamicSpriteHandles.emplace_back(target, load);
}

void UIObject::ReleaseDynamicResLoad() {
    for (auto& [target, load] : std::exchange(dynamicSpriteHandles, {})) ResPipeline::Release(load);
}

// Cells

void BaseItem::Instantiate(Ref<SceneObject> cell, Ref<SceneObject> parent) {
    initView(SceneObject::Copy(cell, parent));
}

void BaseItem::Dispose() {
    SceneObject::Destroy(gameObject);
    UIObject::Dispose();
}

OutletObjects::OutletObjects(Ref<SceneObject> owner) {
    if (!owner) return;
    ownerName = owner->name;
    auto outlet = owner->GetComponent<UIOutlet>();
    if (!outlet) {
        CLog::Warning("[" + ownerName + "]对象未挂载Outlet组件");
        return;
    }
    for (auto& info : outlet->OutletInfos) outlets.emplace(info.Name, info.Object);
}

Ref<SceneObject> OutletObjects::GetGameObject(const std::string& name) const {
    auto found = outlets.find(name);
    if (found != outlets.end()) return found->second;
    CLog::Warning("在[" + ownerName + "]未找到GameObject对象,请在UIOutlet中设置:" + name);
    return nullptr;
}

void OutletObjects::Dispose() {
    ownerName.clear();
    outlets.clear();
}

} // namespace GameFrame
