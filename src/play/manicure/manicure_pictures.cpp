#include "play/manicure/manicure_pictures.h"

#include "engine/motion/tween.h"
#include "resources/bundles/res_load_helper.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

void ShowPicture(Ref<Image> image, const std::string& name, Action shown, Action missing) {
    ResLoadHelper::LoadTexture(name, [=](Ptr<ResourcesInfo> info) {
        if (!image) return;
        const auto sprite = info ? info->LoadSprite() : nullptr;
        if (!sprite) {
            if (missing) missing();
            return;
        }
        image->sprite = sprite;
        image->SetNativeSize();
        if (shown) shown();
    });
}

void PopIn(Ref<SceneObject> cell, int place) {
    Tweens::KillScale(cell);
    cell->SetLocalScale({0, 0, 0});
    Tweens::Scale(cell, 1, 0.5f).SetDelay(0.1f * float(place)).SetEase(Ease::OutBack);
}

} // namespace Velmira2::UI::MainMenu
