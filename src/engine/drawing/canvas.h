#pragma once
// Canvases and what orders and groups the pictures on them.
//
// Widgets, world sprites, models, particles and skeletons share one space and one drawing order: sorting layer, order,
// place in the hierarchy. Pointer hits go in the reverse order.

#include "engine/drawing/camera.h"

namespace Engine {

// Names from back to front; "Default" is the first.
namespace SortingLayers {
const std::vector<std::string>& All();
void Set(std::vector<std::string> names);
int IndexOf(std::string_view name); // 0 for an unknown one
} // namespace SortingLayers

// The root canvas has its place and size from the camera: the camera's height is the canvas's. A nested one only sorts.
class Canvas : public Component {
public:
    SHARED_TYPE(Canvas, Component, camera, isOverlay, overrideSorting, sortingLayer, sortingOrder)
    Ref<Camera> camera;     // nothing: nested, or the main camera for a root
    bool isOverlay = false; // above every canvas of a camera
    bool overrideSorting = false;
    std::string sortingLayer = "Default";
    int sortingOrder = 0;

    bool IsRoot() const;
    Ref<Canvas> Root() const;
    void Fit(); // takes the place and size that the window gives it now
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    std::array<float, 8> fitted{}; // what it was last fitted to
};

// match 0: the reference width is the canvas's width; 1: the height; between: between.
class CanvasScaler : public Component {
public:
    SHARED_TYPE(CanvasScaler, Component, reference, match)
    Vec2 reference{1080, 1920};
    float match = 0;
};

class CanvasGroup : public Component {
public:
    SHARED_TYPE(CanvasGroup, Component, alpha, interactable, blocksRaycasts)
    float alpha = 1;
    bool interactable = true, blocksRaycasts = true;
};

// Draws everything below it together, at its own place among the canvas's content; inside, sprites keep their own
// order. So a character of many sprites stands between widgets. Below a canvas a sprite without one, in the default
// layer and order 0, takes its canvas's layer and order and its own place in the hierarchy.
class SortingGroup : public Component {
public:
    SHARED_TYPE(SortingGroup, Component)
};

// A figure of many pictures: it appears whole, not piece by piece as their pages come.
class AppearsWhole : public Component {
public:
    SHARED_TYPE(AppearsWhole, Component)
    int stoodIn = -1; // the last frame in which it was drawn
};

// Shows of what is below only what lies inside the rectangle.
class RectMask : public Component {
public:
    SHARED_TYPE(RectMask, Component)
};

// Shows of what is below only what lies under its own graphic.
class Mask : public Component {
public:
    SHARED_TYPE(Mask, Component, showGraphic)
    bool showGraphic = true;
};

} // namespace Engine
