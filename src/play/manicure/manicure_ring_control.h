#pragma once
// A ring on the hand: pressed it comes off, and goes onto the free finger over which it is let go; beside the hand it
// falls.

#include "engine/widgets/pointer.h"
#include "play/manicure/manicure_game_event.h"

namespace Velmira2 {

class ManicureRingControl : public Component, public PointerDownHandler, public PointerUpHandler, public DragHandler {
public:
    SHARED_TYPE(ManicureRingControl, Component)
    static constexpr const char* WornRing = "WearRingItem"; // the name of a ring's node

    void SetParams(Ref<SceneObject> preview, Ref<SceneObject> location, const ManicureItemConfig& row);
    const std::string& TexturePath() const { return texturePath; }
    Ref<SceneObject> BindingWearRingRoot() const { return binding; }         // where it is, or would go
    Ref<SceneObject> LastBindingWearRingRoot() const { return lastBinding; } // where it was picked up
    void Fix(); // it stays for good; one in the air goes first

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

private:
    void Follow(Vec2 screen);
    void LetGo();

    Ref<SceneObject> previewRing, binding, lastBinding;
    std::string texturePath;
    std::optional<int> finger;
    bool isFixed = false;
};

} // namespace Velmira2
