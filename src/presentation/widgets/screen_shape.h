#pragma once
// Adapt a layout and a camera to long screens, once, when they start.

#include "engine/scene/component.h"

namespace GameFrame {

// A screen more than twice as long as wide has a notch at its top (or left). The inset is told to everybody through
// AppSetting; this object's own edges keep clear of it on demand.
class AdaptiveBangs : public Component {
public:
    SHARED_TYPE(AdaptiveBangs, Component, IsNeedAdaptiveBangs, IsDoubleEnded)
    bool IsNeedAdaptiveBangs = false;
    bool IsDoubleEnded = false; // the opposite edge, too
    static inline float currScreenRote = 0;
    void OnStart() override;

private:
    static float GetScreenRatio();
    void ApplyBangs();
};

// Keeps the design's width in view where the screen is longer than the design.
class CameraAdjust : public Component {
public:
    SHARED_TYPE(CameraAdjust, Component, ManualWidth, ManualHeight)
    int ManualWidth = 720, ManualHeight = 1280;
    void OnStart() override;
};

} // namespace GameFrame
