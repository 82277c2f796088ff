#pragma once
// Groups that place their children in rows, columns and grids, and rectangles that take their size from what they hold.
// They run once when a layout is activated and then once a frame, and only when something below has changed.

#include "engine/drawing/graphic.h"

namespace Engine {

// A component that wants a size for its object (a text, an image, a group), asked by groups and fitters.
class LayoutElement : public Component {
public:
    SHARED_TYPE(LayoutElement, Component, preferred, ignore)
    Vec2 preferred{-1, -1}; // below 0: the object's own size
    bool ignore = false;
};

// What takes part in a layout. In each round all fit themselves, innermost first, then all place what they hold,
// outermost first, until nothing changes.
class LayoutPart : public Component {
public:
    SHARED_TYPE(LayoutPart, Component)
    LayoutPart() = default;
    void OnEnable() override;
    void OnDisable() override;

protected:
    using Settings = std::array<float, 12>;
    virtual void Fit() {}
    virtual void Place() {}
    virtual Settings Matter() { return {}; } // the fields and measures that matter to it

private:
    friend class LayoutPass;
    struct Seen {
        uint32_t changes = 0;
        Vec2 size, outerSize;
        Settings settings{};
        bool operator==(const Seen&) const = default;
    };
    Seen Now();
    Seen seen;
};

class LayoutGroup : public LayoutPart {
public:
    SHARED_TYPE(LayoutGroup, LayoutPart, padding, align, verticalAlign)
    LayoutGroup() = default;
    Rect padding;                     // x left, y bottom, width right, height top
    int align = 0, verticalAlign = 0; // 0 left or top, 1 middle, 2 right or bottom
    virtual Vec2 PreferredSize() { return {}; }

protected:
    std::vector<Ref<SceneObject>> Elements() const; // active children, hidden ones by zero scale included
    Rect Inner() const;                             // its rectangle without the padding
    // Where a block of that size begins inside: its left, and its top.
    Vec2 Start(Vec2 block) const;
    Settings Matter() override {
        return {padding.x, padding.y, padding.width, padding.height, float(align), float(verticalAlign)};
    }
};

class HorizontalGroup : public LayoutGroup {
public:
    SHARED_TYPE(HorizontalGroup, LayoutGroup, spacing, stretchHeight)
    float spacing = 0;
    bool stretchHeight = false;
    Vec2 PreferredSize() override;

protected:
    void Place() override;
    Settings Matter() override;
};

class VerticalGroup : public LayoutGroup {
public:
    SHARED_TYPE(VerticalGroup, LayoutGroup, spacing, stretchWidth)
    float spacing = 0;
    bool stretchWidth = false;
    Vec2 PreferredSize() override;

protected:
    void Place() override;
    Settings Matter() override;
};

// Its children take the size of a cell.
class GridGroup : public LayoutGroup {
public:
    SHARED_TYPE(GridGroup, LayoutGroup, cellSize, spacing, columns, rows)
    Vec2 cellSize{100, 100}, spacing;
    int columns = 0, rows = 0; // 0: as many as fit; rows > 0 fills from top to bottom first
    Vec2 PreferredSize() override;

protected:
    void Place() override;
    Settings Matter() override;

private:
    std::pair<int, int> Counts(int cells) const; // columns, rows
    Vec2 BlockSize(int cells) const;
};

class ContentFitter : public LayoutPart {
public:
    SHARED_TYPE(ContentFitter, LayoutPart, horizontal, vertical, fillsParent)
    bool horizontal = false, vertical = false;
    bool fillsParent = false; // never smaller than that: what fits into a list can stand in its middle
    void Fit() override;

protected:
    Settings Matter() override;
};

enum class AspectMode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent };
class AspectFitter : public LayoutPart {
public:
    SHARED_TYPE(AspectFitter, LayoutPart, mode, ratio)
    AspectMode mode = AspectMode::None;
    float ratio = 1; // width by height
    void Fit() override;

protected:
    Settings Matter() override { return {float(mode), ratio}; }
};

// Places everything below now, innermost first.
void RebuildLayout(Ref<SceneObject> root);

} // namespace Engine
