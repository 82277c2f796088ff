#pragma once
// What screens do with their widgets: bind clicks and changes, put sprites in, gray them out.

#include "engine/widgets/widgets.h"
#include "presentation/widgets/event_listener.h"

namespace GameFrame {
class PackageHandle;
}

namespace GameFrame::UIExtension {

// A button keeps its earlier listeners and hears none while it is disabled; each click is followed by
// "GF_UIButtonClick". What the action needs it captures.
void AddClick(Ref<Button> button, Action action);

// Any other object or component has one slot for each kind of event, which the last binding takes; so has a special
// button, such as one that offers a video, and a button with extra arguments: it hears every tap, whatever the button
// makes of it. Extra arguments are kept for the call, behind which the event comes when the action takes it.
template <class F, class... A> EventListener::PointerDataDelegate Bound(F action, A... arguments) {
    return [=](PointerEvent& event) mutable {
        if constexpr (std::is_invocable_v<F&, A&..., PointerEvent&>)
            action(arguments..., event);
        else
            action(arguments...);
    };
}
using PointerDataArgDelegate = std::function<void(const Value& argument, PointerEvent& event)>;
template <class T> Ref<SceneObject> ObjectOf(Ref<T> target) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return target;
    else
        return target->sceneObject;
}
template <class T, class F, class... A>
requires(!std::is_same_v<T, Button> || sizeof...(A) > 0) void AddClick(Ref<T> target, F action, A... arguments) {
    EventListener::Get(ObjectOf(target))->onClick = Bound(std::move(action), std::move(arguments)...);
}
template <class T, class F> void AddEnter(Ref<T> target, F action) {
    EventListener::Get(ObjectOf(target))->onEnter = Bound(std::move(action));
}
template <class T, class F> void AddExit(Ref<T> target, F action) {
    EventListener::Get(ObjectOf(target))->onExit = Bound(std::move(action));
}
template <class F> void AddDown(Ref<SceneObject> object, F action) {
    EventListener::Get(object)->onDown = Bound(std::move(action));
}
template <class F> void AddUp(Ref<SceneObject> object, F action) {
    EventListener::Get(object)->onUp = Bound(std::move(action));
}
template <class F> void AddDragEnd(Ref<SceneObject> object, F action) {
    DragEventListener::Get(object)->onEndDrag = Bound(std::move(action));
}

void AddChange(Ref<Dropdown> dropdown, std::function<void(int)> action);
void AddChange(Ref<Toggle> toggle, std::function<void(bool, Ref<Toggle>)> action);
void AddChange(Ref<ScrollView> view, std::function<void(Vec2)> action);
void AddChange(Ref<Slider> slider, std::function<void(float)> action);
void AddChange(Ref<InputField> field, std::function<void(const std::string&)> action);

// A sprite of "UIAtlas/" + atlas, when it arrives, unless another has been asked for since. One that the atlas lacks
// clears the image; a failed atlas changes nothing.
void SetSprite(Ref<Image> image, const std::string& spriteName, const std::string& atlasName, bool autoSetSize = false);
void SetSpriteNow(Ref<Image> image, const std::string& spriteName, const std::string& atlasName,
                  bool autoSetSize = false);
void SetSpriteImage(Ref<SpriteRenderer> renderer, const std::string& spriteName, const std::string& atlasName);
// The package pipeline's own, with the load's handle: the caller releases it, or the load itself once it is done.
Ptr<PackageHandle> SetSpriteForNewRes(Ref<Image> image, const std::string& spriteName, const std::string& atlasName,
                                      bool autoSetSize, bool autoRelease);
Ptr<PackageHandle> SetSpriteImageForNewRes(Ref<SpriteRenderer> renderer, const std::string& spriteName,
                                           const std::string& atlasName, bool autoSetSize, bool autoRelease);
// A whole picture of "Textures/".
Task<void> SetTexturesSprite(Ref<Image> image, std::string name, bool autoSetSize = false);
Task<void> SetTexturesSpriteForAll(Ref<Image> image, std::string bundlePath, bool autoSetSize = false);
Task<void> SetTexturesAwait(Ref<RawImage> image, std::string name);
inline void SetTextures(Ref<RawImage> image, const std::string& name) { SetTexturesAwait(image, name); }

void SetGray(Ref<Image> image, bool isGray);
void SetGray(Ref<SceneObject> object,
             bool isGray); // with everything active below; outlines and shadows are off meanwhile
void SetGray(Ref<Button> button, bool isGray);
inline void SetGrayButton(Ref<Button>, bool) {} // changes nothing: SetGray is what turns it gray
void SetGrayByUIMark(Ref<Image> image, bool isGray);
void SetGrayByUIMark(Ref<SceneObject> object, bool isGray);
void SetLight(Ref<Image> image, bool isLit, float brightness = 1.5f); // one brightness for every lit image
void SetLight(Ref<Button> button, bool isLit);
void Setflash(Ref<Image> image, bool isFlashing);
void Setflash(Ref<Button> button, bool isFlashing);
inline void CloseAllLight(Ref<Image> image) { image->material = nullptr; }
void SetDefultFont(Ref<Text> text);
void AlphaUnClick(Ref<Button> button); // its clear pixels take no events
void SetAlpha(Ref<Graphic> graphic, float alpha);

// Screen pixels: top left, bottom left, top right, bottom right around the pivot.
std::array<Vec2, 4> GetRect4ScreenPointPoint(Ref<SceneObject> rect, Ref<Camera> camera);
std::vector<Ref<SceneObject>> GetChildrenTransform(Ref<SceneObject> object);
template <class T> void Dispose(std::vector<Ptr<T>>& objects) {
    for (auto& object : std::exchange(objects, {})) object->Dispose();
}

} // namespace GameFrame::UIExtension
