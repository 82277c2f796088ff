#pragma once
// The screens: the canvas, its root with a node for each kind, and at most one open screen of each class.

#include "engine/drawing/camera.h"
#include "kernel/modules/game_frame_module.h"
#include "presentation/screens/base_ui.h"

#include <map>

namespace Engine {
class Canvas;
}

namespace GameFrame {

// Widgets bound to the language: each shows what its key says.
struct IUILang {
    virtual ~IUILang() = default;
    virtual const std::string& Key() const = 0;
    virtual void SetKey(const std::string& key) = 0;
    virtual std::string Value() const = 0;
    virtual void SetValue(const std::string& value) = 0; // the key stays
    virtual void Refresh() = 0;
};

class UIModule : public GameFrameModule {
public:
    TYPE(UIModule, GameFrameModule)
    UIModule();
    int Priority() const override { return ModulePriority::UIModule; }
    void OnModuleInit(const Args&) override; // complete once the root is in place
    void OnModuleStart() override {}
    void OnModuleUpdate(float, float) override { LetCoveredRest(); }
    void OnModuleShutdown() override;

    Ref<SceneObject> canvas, UIRoot;
    Ref<Camera> UICamera;
    Ref<Engine::Canvas> Canvas() const; // the component of the canvas
    bool UIWindowCanvasSortingOrderBy300 = false;

    // The open screen of that class, or a new one. An open one keeps its first arguments.
    template <class T> Ptr<T> Show(const Args& arguments = {}) {
        return Open(T::TypeInfo(), arguments).template As<T>();
    }
    Ptr<BaseUI> Open(const std::string& nameSpace, const std::string& className, const Args& arguments = {});
    Ptr<BaseUI> Open(const Type& type, const Args& arguments = {});
    template <class T> Ptr<T> GetUI() const { return GetUI(std::string(T::TypeInfo().Name())).template As<T>(); }
    Ptr<BaseUI> GetUI(const std::string& className) const;

    template <class T> void Close() { CloseForName(std::string(T::TypeInfo().Name())); }
    void CloseForName(const std::string& className);
    void CloseScreen(Ptr<BaseUI> screen);  // whether or not another of its class has taken its place
    void Unregister(const BaseUI& screen); // the next Show of its class makes a new one
    template <class T> void CloseAllExclude() { CloseAllExclude({std::string(T::TypeInfo().Name())}); }
    void CloseAllExclude(const std::vector<std::string>& classNames);
    void CloseAll();
    void CloseAllNow();
    template <class T> void Refresh() {
        if (auto screen = GetUI<T>()) screen->Refresh();
    }
    template <class T> void SetActive(bool isVisible) {
        if (auto screen = GetUI<T>()) screen->SetVisible(isVisible);
    }

    int GetWindowNum() const; // the highest index among open windows
    Ref<SceneObject> _GetUINode(const std::string& name);
    // Answers with the layout, still inactive in its place; absent when there is none.
    using LayoutLoaded = std::function<void(Ref<SceneObject> layout, Ptr<IResCallBackInfo> info)>;
    void LoadUI(const std::string& path, const std::string& node, LayoutLoaded completed);
    static constexpr float UIScaleInTime = 0.5f; // seconds, of most animations
    Routine UIAnim(Ref<SceneObject> target, EUIAnim anim);
    void RefreshLang();
    Ref<SceneObject> Loading();
    const OrderedMap<std::string, Ptr<BaseUI>>& UIList() const { return screens; }
    // Kept by whoever opens screens on top of each other; the module only empties it when all close.
    static std::vector<Ptr<BaseUI>>& OpenUIStack();

private:
    void PlaceRoot(Ref<SceneObject> root);
    Routine PlaceLayout(Ref<SceneObject> layout, std::string node, Action completed);
    std::vector<Ptr<BaseUI>> Latest() const; // the last registered first
    void LetCoveredRest() const;             // who was there before a dialog and lies below it

    OrderedMap<std::string, Ptr<BaseUI>> screens; // by simple class name, from their creation to their close
    std::map<std::string, Ref<SceneObject>> nodes;
    Ref<SceneObject> loading;
};

} // namespace GameFrame
