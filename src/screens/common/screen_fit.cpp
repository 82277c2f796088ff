#include "screens/common/screen_fit.h"

#include "engine/system/application.h"
#include "engine/system/log.h"
#include "kernel/saving/app_setting.h"
#include "kernel/text/text_form.h"

namespace Velmira2::UI {

using namespace GameFrame;

DEFINE_TYPE(CanvasAdaptive)
DEFINE_TYPE(ScreenFitCamera)

namespace {
float Aspect(Vec2 size) { return size.y > 0 ? size.x / size.y : 0; } // 0 for a minimised window
} // namespace

void CanvasAdaptive::OnCreate() {
    scaler = sceneObject->GetComponent<CanvasScaler>();
    fitter = sceneObject->GetOrAddComponent<AspectFitter>();
    whRatioConst = Aspect(scaler->reference);
    AppSetting::IsPortrait = scaler->reference.x < scaler->reference.y;
    AppSetting::isHeightCtrWidthFixedWidth = isHeightCtrWidthFixedWidth;
    OnUpdate();
}

void CanvasAdaptive::OnUpdate() {
    const float aspect = Aspect(Application::ScreenSize());
    if (aspect > 0 && aspect != lastAspect) {
        lastAspect = aspect;
        Apply();
    }
}

void CanvasAdaptive::Apply() {
    const bool byHeight = AppSetting::IsPortrait && lastAspect > whRatioConst;
    scaler->match = byHeight ? heightControlsWidthFactor : widthControlsHeightFactor;
    fitter->mode = byHeight ? AspectMode::HeightControlsWidth : AspectMode::WidthControlsHeight;
    fitter->ratio = lastAspect;
    StartRoutine(LogDesign());
}

Routine CanvasAdaptive::LogDesign() {
    co_await Seconds(1);
    const Vec2 design = scaler->reference, screen = Application::ScreenSize();
    Log::Info("DesignResolutionInfo:{designWidth=" + NumberText(design.x) + ", designHeight=" + NumberText(design.y) +
              " , scaleX=0，scaleY=0，scaleWidth=" + NumberText(screen.x) + ", scaleHeight=" + NumberText(screen.y) +
              "}");
}

void ScreenFitCamera::OnStart() {
    const float aspect = Aspect(Application::ScreenSize());
    const auto camera = sceneObject->GetComponent<Camera>();
    if (aspect > 0) camera->size = std::max(camera->size, designWidth / (2 * aspect));
}

} // namespace Velmira2::UI
