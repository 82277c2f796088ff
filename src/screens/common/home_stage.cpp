#include "screens/common/home_stage.h"

#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/screens/ui_module.h"
#include "resources/bundles/res_load_helper.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

void HomeStage::FitBackground(Ref<SpriteRenderer> backdrop) {
    const Vec2 canvas = GameFrameEntry::GetModule<UIModule>()->canvas->GetRect().Size();
    backdrop->size = {canvas.x, canvas.y + 200};
}

void HomeStage::PlayClickSound() {
    UIAudioManager::Instance().Play(AudioCompositeType::Parallel, {AudioParams::AUDIO_BUTTON_CLICK});
}

void HomeStage::LoadFigure(const std::string& modelName, Ref<SceneObject> parent, float height,
                           std::function<void(Ref<SceneObject>)> ready) {
    ResLoadHelper::LoadPrefab(modelName, [=](Ptr<ResourcesInfo> info) {
        if (!parent || !info) return;
        const auto figure = info->Instantiate(false);
        if (!figure) return;
        figure->name = modelName;
        figure->SetParent(parent);
        figure->SetLocalPosition({0, height, 0});
        figure->SetLocalScale({31, 31, 0});
        figure->SetActive(true);
        GameControl::SetBodyPartVisible("facebase", false, figure);
        ready(figure);
    });
}

} // namespace Velmira2::UI::MainMenu
