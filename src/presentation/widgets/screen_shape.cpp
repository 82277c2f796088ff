#include "presentation/widgets/screen_shape.h"

#include "engine/drawing/camera.h"
#include "engine/system/application.h"
#include "engine/system/log.h"
#include "kernel/saving/app_setting.h"
#include "kernel/text/text_form.h"

namespace GameFrame {

DEFINE_TYPE(AdaptiveBangs)
DEFINE_TYPE(CameraAdjust)

float AdaptiveBangs::GetScreenRatio() {
    const Vec2 screen = Application::ScreenSize();
    return AppSetting::IsPortrait ? screen.y / screen.x : screen.x / screen.y;
}

void AdaptiveBangs::OnStart() {
    currScreenRote = GetScreenRatio();
    Log::Info("宽高比：" + NumberText(currScreenRote));
    const int inset = currScreenRote > 2 ? 85 : 0;
    Log::Info("刘海屏适配高度:" + std::to_string(inset));
    AppSetting::BangsPixel = float(inset);
    AppSetting::IsBangs = inset != 0;
    if (IsNeedAdaptiveBangs) ApplyBangs();
}

void AdaptiveBangs::ApplyBangs() {
    const float inset = AppSetting::BangsPixel, other = IsDoubleEnded ? inset : 0;
    const Vec2 min = sceneObject->OffsetMin(), max = sceneObject->OffsetMax();
    if (AppSetting::IsPortrait)
        sceneObject->SetOffsets(min + Vec2{0, other}, max - Vec2{0, inset});
    else
        sceneObject->SetOffsets(min + Vec2{inset, 0}, max - Vec2{other, 0});
}

void CameraAdjust::OnStart() {
    const Vec2 screen = Application::ScreenSize();
    const float width = float(ManualWidth), height = float(ManualHeight);
    if (screen.y / screen.x <= height / width) return;
    sceneObject->GetComponent<Camera>()->size *= std::nearbyint(width / screen.x * screen.y) / height;
}

} // namespace GameFrame
