#pragma once
// Widgets that a finger works: buttons, switches, sliders, scroll views and fields.

#include "engine/base/delegate.h"
#include "engine/text/text.h"
#include "engine/widgets/pointer.h"

namespace Engine {

class Selectable : public Component, public PointerDownHandler, public PointerUpHandler {
public:
    SHARED_TYPE(Selectable, Component, interactable, target, disabledColor)
    bool interactable = true;
    Ref<Graphic> target; // coloured while disabled; nothing: stays as it is
    Color disabledColor{1, 1, 1, 1};
    bool IsInteractable() const;                // its own flag and every canvas group above
    void OnPointerDown(PointerEvent&) override; // selects it
    void OnPointerUp(PointerEvent&) override {}
    void OnEnable() override { Show(); }
    void OnLateUpdate() override;

protected:
    virtual void Show() {} // brings what is seen up to the fields, which anybody may have changed

private:
    bool isShownDisabled = false;
    Color enabledColor;
};

class Button : public Selectable, public PointerClickHandler {
public:
    SHARED_TYPE(Button, Selectable)
    Listeners<> onClick; // in binding order; an error in one ends the click and is logged
    void OnPointerClick(PointerEvent& event) override;
    void Press(); // calls the listeners when it is interactable
};

class Toggle : public Selectable, public PointerClickHandler {
public:
    SHARED_TYPE(Toggle, Selectable, isOn, mark)
    bool isOn = false;
    Ref<Graphic> mark; // shown while on
    Listeners<bool> onValueChanged;
    void SetOn(bool on); // a change calls the listeners
    void OnPointerClick(PointerEvent& event) override;

protected:
    void Show() override;
};

class Slider : public Selectable, public DragHandler {
public:
    SHARED_TYPE(Slider, Selectable, value, minValue, maxValue, fillRect, handleRect)
    float value = 0, minValue = 0, maxValue = 1;
    Ref<SceneObject> fillRect, handleRect; // follow the value by their anchors
    Listeners<float> onValueChanged;
    void SetValue(float value); // clamps; a changed value calls the listeners
    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

protected:
    void Show() override;

private:
    void Follow(Vec2 screen);
};

// What happens to a content that is moved beyond the view's edges. One that is smaller than the view stays put.
enum class Movement { Unrestricted, Elastic, Clamped };

class ScrollView : public Component, public BeginDragHandler, public DragHandler, public EndDragHandler {
public:
    SHARED_TYPE(ScrollView, Component, content, viewport, horizontal, vertical, movement, elasticity, inertia, slowdown)
    Ref<SceneObject> content, viewport; // no viewport: its own rectangle
    bool horizontal = true, vertical = true, inertia = true;
    Movement movement = Movement::Elastic;
    float elasticity = 0.1f, slowdown = 0.135f; // what remains of the speed after a second
    Vec2 velocity;
    Listeners<Vec2> onValueChanged;

    Vec2 NormalizedPosition() const; // 0 at the left and the bottom, 1 at the right and the top
    void SetNormalizedPosition(Vec2 position);
    void StopMovement() { velocity = {}; }
    void LetGo();                                             // of the finger that drags: from now on others move it
    bool Follows(int touch) const { return finger == touch; } // also as it lifts
    void OnDragPossible(PointerEvent& event) override { StopMovement(); }
    Vec2 WayOf(Vec2 finger) const override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;

private:
    SceneObject& View() const { return viewport ? *viewport : *sceneObject; }
    Rect ContentArea() const; // in the view's space
    Vec2 WayBack(Vec2 shift) const;
    void MoveTo(Vec2 position);
    void Glide(float seconds);

    bool isDragged = false;
    int finger = 0; // that drags, or was the last; -1 after LetGo
    Vec2 startPoint, startContent, lastContent;
};

class InputField : public Selectable, public PointerClickHandler, public SelectHandler {
public:
    SHARED_TYPE(InputField, Selectable, textComponent, placeholder, characterLimit)
    Ref<Text> textComponent;
    Ref<Graphic> placeholder;
    int characterLimit = 0;
    std::string text;
    Listeners<const std::string&> onValueChanged, onEndEdit;
    void SetText(const std::string& text); // a change calls the listeners
    void OnPointerClick(PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnUpdate() override;

protected:
    void Show() override;

private:
    bool isEditing = false;
};

class Dropdown : public Selectable, public PointerClickHandler {
public:
    SHARED_TYPE(Dropdown, Selectable, value, options, caption)
    int value = 0;
    std::vector<std::string> options;
    Ref<Text> caption;
    Listeners<int> onValueChanged;
    void SetValue(int value);                          // a change calls the listeners
    void OnPointerClick(PointerEvent& event) override; // the next option

protected:
    void Show() override;
};

} // namespace Engine
