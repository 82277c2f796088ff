#pragma once
// Groups that place their children in rows, columns and grids, and rectangles that take their size from what they hold.
// They run once when a layout is activated and then once a frame, and only when something below has changed.

#include "engine/graphic.h"

namespace Engine {

// A component that wants a size for its object (a text, an image, a group), asked by groups and fitters.
class LayoutElement : public Component {
public:
    TYPE(LayoutElement, Component, preferred, ignore)
    Vec2 preferred{-1, -1}; // below 0: the object's own size
    bool ignore = false;
};

class LayoutGroup : public Component {
public:
    TYPE(LayoutGroup, Component, padding, align, verticalAlign)
    LayoutGroup() = default;
    Rect padding;                     // x left, y bottom, width right, height top
    int align = 0, verticalAlign = 0; // 0 left or top, 1 middle, 2 right or bottom
    virtual Vec2 PreferredSize() { return {}; }
    void Rebuild(); // now, with the groups below first
    void OnEnable() override;

protected:
    virtual void Place() {}
    std::vector<Ref<SceneObject>> Elements() const; // active children, hidden ones by zero scale included

private:
    friend class LayoutPass;
    uint32_t seen = 0;
};

class HorizontalGroup : public LayoutGroup {
public:
    TYPE(HorizontalGroup, LayoutGroup, spacing, stretchHeight)
    float spacing = 0;
    bool stretchHeight = false;
    Vec2 PreferredSize() override;

protected:
    void Place() override;
};

class VerticalGroup : public LayoutGroup {
public:
    TYPE(VerticalGroup, LayoutGroup, spacing, stretchWidth)
    float spacing = 0;
    bool stretchWidth = false;
    Vec2 PreferredSize() override;

protected:
    void Place() override;
};

class GridGroup : public LayoutGroup {
public:
    TYPE(GridGroup, LayoutGroup, cellSize, spacing, columns, rows)
    Vec2 cellSize{100, 100}, spacing;
    int columns = 0, rows = 0; // 0: as many as fit; rows > 0 fills from top to bottom first
    Vec2 PreferredSize() override;

protected:
    void Place() override;
};

class ContentFitter : public Component {
public:
    TYPE(ContentFitter, Component, horizontal, vertical)
    bool horizontal = false, vertical = false;
    void Fit();
    void OnEnable() override { Fit(); }
};

enum class AspectMode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent };
class AspectFitter : public Component {
public:
    TYPE(AspectFitter, Component, mode, ratio)
    AspectMode mode = AspectMode::None;
    float ratio = 1; // width by height
    void Fit();
    void OnEnable() override { Fit(); }
};

// Places everything below now, innermost first.
void RebuildLayout(Ref<SceneObject> root);

} // namespace Engine
