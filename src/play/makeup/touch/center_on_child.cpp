#include "play/makeup/touch/center_on_child.h"

#include "engine/motion/tween.h"
#include "engine/system/log.h"
#include "engine/widgets/layout_group.h"
#include "game/base/game_event.h"
#include "game/play/game_control.h"
#include "kernel/events/msg_dispatcher.h"

namespace Velmira2 {

using GameFrame::MsgDispatcher;

DEFINE_TYPE(CenterOnChild)

void CenterOnChild::OnCreate() {
    MsgDispatcher::AddEventListener(GameEvent::UpdateCharacter_Scroll, On<&CenterOnChild::OnCharacterScroll>(this));
    MsgDispatcher::AddEventListener(GameEvent::UpdateCharacter_Click_Scroll, On<&CenterOnChild::OnClickScroll>(this));
}

void CenterOnChild::OnDestroy() {
    MsgDispatcher::RemoveEventListener(GameEvent::UpdateCharacter_Scroll, On<&CenterOnChild::OnCharacterScroll>(this));
    MsgDispatcher::RemoveEventListener(GameEvent::UpdateCharacter_Click_Scroll,
                                       On<&CenterOnChild::OnClickScroll>(this));
}

// Where the children stand

void CenterOnChild::BuildCentrePositions() {
    scrollRect = sceneObject->GetComponent<ScrollView>();
    if (!scrollRect) return Log::Error("ScrollRect is null");
    content = scrollRect->content;
    if (!content->GetComponent<LayoutGroup>()) Log::Error("LayoutGroup component is null");
    scrollRect->movement = Movement::Unrestricted;
    builtFor = sceneObject->GetRect().Size();
    centrePositions.clear();
    AddPositions(Dir == ScrollDir::Horizontal ? builtFor.x : builtFor.y);
    centredIndex = GameControl::I()->ModelIndex - 1;
    SetRectPosFast();
}

void CenterOnChild::AddPositions(float viewSize) {
    const bool isFlat = Dir == ScrollDir::Horizontal;
    const auto grid = content->GetComponent<GridGroup>();
    const auto row = content->GetComponent<HorizontalGroup>();
    const auto column = content->GetComponent<VerticalGroup>();
    if (!grid && (isFlat ? !row : !column)) {
        return Log::Error(isFlat ? "Horizontal ScrollView is using VerticalLayoutGroup"
                                 : "Vertical ScrollView is using HorizontalLayoutGroup");
    }
    auto along = [&](Vec2 size) { return isFlat ? size.x : size.y; };
    const float spacing = grid ? along(grid->spacing) : isFlat ? row->spacing : column->spacing;
    auto childSize = [&](int i) { return along(grid ? grid->cellSize : content->Child(i)->SizeDelta()); };
    float way = 0; // from the middle of the first child
    for (int i = 0; i < content->ChildCount(); ++i) {
        if (i > 0) way += spacing + (childSize(i) + childSize(i - 1)) / 2;
        const float first = (viewSize - childSize(0)) / 2;
        centrePositions.push_back(isFlat ? first - way : way - first);
    }
}

void CenterOnChild::OnUpdate() {
    // The window may take another shape at any time.
    if (centredIndex >= 0 && builtFor != sceneObject->GetRect().Size()) BuildCentrePositions();
}

float CenterOnChild::FindNearestPosition(float position) {
    centredIndex = -1;
    float nearest = 0;
    for (size_t i = 0; i < centrePositions.size(); ++i) {
        if (i > 0 && std::abs(centrePositions[i] - position) >= std::abs(nearest - position)) break;
        nearest = centrePositions[i];
        centredIndex = int(i);
    }
    return nearest;
}

float CenterOnChild::Position() const {
    const Vec3 position = content->LocalPosition();
    return Dir == ScrollDir::Horizontal ? position.x : position.y;
}

Ref<SceneObject> CenterOnChild::CurCenterChildItem() const {
    return content && centredIndex >= 0 ? content->Child(centredIndex) : nullptr;
}

// Moves

void CenterOnChild::SetRectPosFast() {
    const bool isKnown = centredIndex >= 0 && centredIndex < int(centrePositions.size());
    content->SetLocalPosition({isKnown ? centrePositions[size_t(centredIndex)] : 0, content->LocalPosition().y, 0});
    SetCellScale();
}

void CenterOnChild::SetRectPos(int index) {
    if (!content || index < 0 || index >= int(centrePositions.size())) return;
    centredIndex = index;
    scrollRect->LetGo(); // a thumb that rests on the guests would take them back
    Tweens::KillAll(content);
    Tweens::MoveLocalX(content, centrePositions[size_t(index)], ToCenterTime);
    SetCellScale();
}

void CenterOnChild::OnClickScroll(const Args& arguments) {
    if (const auto index = arguments[0].As<int>()) SetRectPos(*index);
}

void CenterOnChild::SetCellScale() {
    for (int i = 0; i < content->ChildCount(); ++i) {
        const auto child = content->Child(i);
        if (!child) continue;
        Tweens::KillAll(child);
        if (i == centredIndex) {
            GameControl::I()->ModelIndex = i + 1;
            MsgDispatcher::SendMessage(GameEvent::UpdateCharacter_Name);
        }
        Tweens::Scale(child, i == centredIndex ? CenterScale : UnCenterScale, 0.15f).SetEase(Ease::Linear);
    }
}

// Under the finger: the scroll view on the same object moves the content.

void CenterOnChild::OnBeginDrag(PointerEvent& event) {
    if (!content || !scrollRect->Follows(event.finger)) return;
    Tweens::KillAll(content);
    centredIndex = -1;
}

void CenterOnChild::OnDrag(PointerEvent& event) {
    if (!content || !scrollRect->Follows(event.finger)) return;
    FindNearestPosition(Position());
    SetCellScale();
}

void CenterOnChild::OnEndDrag(PointerEvent& event) {
    if (!content || !scrollRect->Follows(event.finger)) return;
    scrollRect->StopMovement();
    const float to = FindNearestPosition(Position());
    Dir == ScrollDir::Horizontal ? Tweens::MoveLocalX(content, to, ToCenterTime)
                                 : Tweens::MoveLocalY(content, to, ToCenterTime);
    SetCellScale();
}

} // namespace Velmira2
