#include "presentation/screens/ui_utils.h"

#include "engine/motion/tween.h"

namespace GameFrame::UIUtils {

namespace {

void Fade(Ref<SceneObject> target, bool isIn, float time) {
    if (auto group = target->GetComponent<CanvasGroup>()) {
        CLog::UILog(Format("target[{0}]找到了CanvasGroup，优先使用CanvasGroup控制UI渐隐", target));
        group->alpha = isIn ? 0 : 1;
        Tweens::Alpha(group, isIn ? 1 : 0, time);
        return;
    }
    auto graphics = target->GetComponentsBelow<Graphic>();
    for (auto graphic = graphics.rbegin(); graphic != graphics.rend(); ++graphic) {
        auto tween = Tweens::Alpha(*graphic, 0, time);
        if (isIn) tween.From();
    }
}

} // namespace

Routine ObjectAnim(Ref<SceneObject> target, EUIAnim anim, float time) {
    if (!target) co_return;
    switch (anim) {
    case EUIAnim::FadeIn:
        Fade(target, true, time);
        break;
    case EUIAnim::FadeOut:
        Fade(target, false, time);
        break;
    case EUIAnim::ScaleIn:
        Tweens::Scale(target, Vec3(), time).SetEase(Ease::OutBack).From();
        break;
    case EUIAnim::ScaleOut:
        Tweens::Scale(target, Vec3(), time).SetEase(Ease::InBack);
        break;
    default:
        co_return;
    }
    co_await Seconds(time);
}

} // namespace GameFrame::UIUtils
