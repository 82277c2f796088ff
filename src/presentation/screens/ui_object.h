#pragma once
// Binds code to a layout: finds its parts by their outlet names and runs the hooks in which a screen or a list cell
// sets itself up. Hidden means scale 0 here, not inactive.

#include "engine/scene/scene_object.h"
#include "kernel/tools/clog.h"
#include "resources/bundles/resources_info.h"

namespace Engine {
class Image;
class SpriteRenderer;
} // namespace Engine

namespace GameFrame {

struct OutletInfo {
    std::string Name, ComponentType; // the second is for the reader
    Ref<SceneObject> Object;
    RECORD(OutletInfo, Name, ComponentType, Object)
};

// Atlases that more than one screen shows.
namespace UIAtlas {
inline constexpr const char *PublickIcon = "PublickIcon", *PublickBg = "PublickBK", *ItemIcon = "ItemIcon";
}

// The list of outlets on a layout's root, or on a cell's.
class UIOutlet : public Component {
public:
    TYPE(UIOutlet, Component, OutletInfos)
    std::vector<OutletInfo> OutletInfos;
    Ref<SceneObject> MgameObject() const { return sceneObject; }
};

class UIObject : public Counted {
public:
    ENGINE_TYPE_INFO(UIObject, Counted)
    const Type& GetType() const override { return TypeInfo(); }

    Ref<SceneObject> gameObject; // absent before the binding and after Dispose

    // An outlet; a missing one is logged and absent.
    Ref<SceneObject> Get(const std::string& name) const;
    template <class T> Ref<T> Get(const std::string& name) const {
        auto object = Get(name);
        return object ? object->GetComponent<T>() : Ref<T>();
    }
    // By path below the parent, or below its own object.
    template <class T> Ref<T> GetComponen(const std::string& path, Ref<SceneObject> parent = nullptr) const {
        if (!parent) parent = gameObject;
        if (auto child = parent->ChildAt(path)) return child->GetComponent<T>();
        CLog::Error("父对象[" + parent->name + "],子路径[" + path + "]下未找到[" + std::string(T::TypeInfo().Name()) +
                    "]类型的对象");
        return nullptr;
    }
    template <class T, std::derived_from<Component> C>
    Ref<T> GetComponen(const std::string& path, Ref<C> parent) const {
        return GetComponen<T>(path, parent->sceneObject);
    }

    virtual std::string UIPath() const; // of its layout, by its class: "MainMenu/LoadingUI"
    // On the package pipeline: keeps the atlas of the target's sprite until the next one, or until all are given back.
    void SetSprite(Ref<Image> image, const std::string& spriteName, const std::string& atlasName, bool autoSetSize);
    void SetSprite(Ref<SpriteRenderer> renderer, const std::string& spriteName, const std::string& atlasName,
                   bool autoSetSize);
    void ReleaseDynamicResLoad();

    bool IsVisible() const { return m_isVisible; }
    bool IsDisposed() const { return m_isDispose; }

    // The hooks, in the order of the binding
    virtual void Normalize();
    virtual void InitializeComponent() {} // looks the outlets up
    virtual void Initialize() {}
    virtual void SetVisible(bool isVisible);
    virtual void VisibleBefore(bool isVisible) {}
    virtual void VisibleImp(bool isVisible);
    virtual void InitializeSkin() {}
    virtual void InitializeLater() {} // sets things up
    virtual void Dispose();           // the scene object itself stays

protected:
    void initView(Ref<SceneObject> object);
    void ShowObject(std::initializer_list<Ref<SceneObject>> objects);
    void HideAllObject();

    OrderedMap<std::string, Ref<SceneObject>> objectList;
    bool m_isVisible = true, isInstance = false, m_isDispose = false;

private:
    void KeepLoad(Ref<Component> target, Ptr<IResCallBackInfo> load);
    std::vector<std::pair<Ref<Component>, Ptr<IResCallBackInfo>>> dynamicSpriteHandles;
};

// A list cell.
class BaseItem : public UIObject {
public:
    ENGINE_TYPE_INFO(BaseItem, UIObject)
    const Type& GetType() const override { return TypeInfo(); }
    void Instantiate(Ref<SceneObject> cell, Ref<SceneObject> parent); // a copy, in the parent's local frame
    void Instantiate(Ref<UIOutlet> cell, Ref<SceneObject> parent) { Instantiate(cell->MgameObject(), parent); }
    void InstantiateNoNewItem(Ref<SceneObject> existing) { initView(existing); }
    virtual void Refresh() {}
    void Dispose() override; // with its scene object
};

// The same look-up by name for what is neither a screen nor a cell.
class OutletObjects {
public:
    explicit OutletObjects(Ref<SceneObject> owner);
    virtual ~OutletObjects() = default;
    Ref<SceneObject> GetGameObject(const std::string& name) const;
    template <class T> Ref<T> GetComponen(const std::string& name) const {
        auto object = GetGameObject(name);
        return object ? object->GetComponent<T>() : Ref<T>();
    }
    virtual void Dispose();

private:
    std::string ownerName;
    OrderedMap<std::string, Ref<SceneObject>> outlets;
};

} // namespace GameFrame
