#pragma once
// Fit the design to screens of any shape.

#include "engine/widgets/layout_group.h"

namespace Velmira2::UI {

// On the root canvas: the design's width fills the screen, or its height where a portrait design meets a wider screen.
class CanvasAdaptive : public Component {
public:
    SHARED_TYPE(CanvasAdaptive, Component, widthControlsHeightFactor, heightControlsWidthFactor,
                isHeightCtrWidthFixedWidth)
    float widthControlsHeightFactor = 0, heightControlsWidthFactor = 1; // the scaler's match in either case
    bool isHeightCtrWidthFixedWidth = true;                             // told to everybody through AppSetting
    void OnCreate() override;
    void OnUpdate() override;

private:
    void Apply();
    Routine LogDesign();

    Ref<CanvasScaler> scaler;
    Ref<AspectFitter> fitter;
    float lastAspect = 0, whRatioConst = 0;
};

// On a camera: it always sees the design's width.
class ScreenFitCamera : public Component {
public:
    SHARED_TYPE(ScreenFitCamera, Component, designWidth)
    float designWidth = 7.2f; // world units
    void OnStart() override;
};

} // namespace Velmira2::UI
