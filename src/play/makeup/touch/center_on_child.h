#pragma once
// The carousel of characters: a scroll view that snaps the child nearest to its middle into the middle, shows it larger
// than the others and makes it the current character. Content and view have their pivots at the left edge.

#include "engine/base/value.h"
#include "engine/widgets/widgets.h"

namespace Velmira2 {

enum class ScrollDir { Horizontal, Vertical };

class CenterOnChild : public Component, public BeginDragHandler, public DragHandler, public EndDragHandler {
public:
    SHARED_TYPE(CenterOnChild, Component, Dir, ToCenterTime, CenterScale, UnCenterScale)
    ScrollDir Dir = ScrollDir::Horizontal;
    float ToCenterTime = 0.5f;
    float CenterScale = 1, UnCenterScale = 0.9f;

    void BuildCentrePositions(); // once the children are there; jumps to the current character
    void SetRectPos(int index);  // glides to that child
    void SetRectPosFast();       // jumps to the centred one
    void SetCellScale();         // sizes all children and tells who is in the middle
    Ref<SceneObject> CurCenterChildItem() const;
    const std::vector<float>& CentrePositions() const { return centrePositions; } // of the content, one a child

    void OnCreate() override;
    void OnDestroy() override;
    void OnUpdate() override;
    Vec2 WayOf(Vec2) const override { return {}; } // it goes with the scroll view
    void OnBeginDrag(PointerEvent&) override;
    void OnDrag(PointerEvent&) override;
    void OnEndDrag(PointerEvent&) override;

private:
    void OnCharacterScroll(const Args&) { BuildCentrePositions(); }
    void OnClickScroll(const Args& arguments);
    void AddPositions(float viewSize);
    float FindNearestPosition(float position);
    float Position() const;

    Ref<ScrollView> scrollRect;
    Ref<SceneObject> content;
    std::vector<float> centrePositions;
    Vec2 builtFor; // the view's size
    int centredIndex = -1;
};

} // namespace Velmira2
