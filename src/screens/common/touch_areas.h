#pragma once
// Areas that take touches by the shape of a collider.

#include "engine/base/delegate.h"
#include "engine/drawing/graphic.h"
#include "engine/widgets/collider.h"

namespace Velmira2::UI {

// An image that isn't seen and takes touches only inside the polygon on the same object.
class UIPolygonImage : public Image {
public:
    SHARED_TYPE(UIPolygonImage, Image)
    void Draw(Painter&) override {}
    bool IsHit(Vec2 local) const override { return IsRaycastLocationValid(local); }
    bool IsRaycastLocationValid(Vec2 local) const;

private:
    mutable Ref<PolygonCollider> polygon;
};

// Calls when the collider on the same object is pressed, through widgets only when they needn't be checked.
class ModelClick : public Component {
public:
    SHARED_TYPE(ModelClick, Component, needCheck)
    Listeners<> clickCallbacks;
    bool needCheck = true;
    virtual void HandleClick();
    virtual bool IsNeedCheck() const { return needCheck; }
    void OnUpdate() override;
};

} // namespace Velmira2::UI
