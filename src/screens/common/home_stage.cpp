#include "screens/common/home_stage.h"

#include "game/play/look.h"
#include "kernel/modules/game_frame_entry.h"
#include "play/common/figure.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(SalonWall)

void SalonWall::OnLateUpdate() {
    const Vec2 canvas = GameFrameEntry::GetModule<UIModule>()->canvas->GetRect().Size();
    sceneObject->GetComponent<SpriteRenderer>()->size = {canvas.x, canvas.y + 200};
}

void HomeStage::LoadFigure(const std::string& modelName, Ref<SceneObject> parent, float height,
                           std::function<void(Ref<SceneObject>)> ready) {
    MainMenu::LoadFigure(modelName + "_Home", parent, {0, height}, 31, [ready](Ref<SceneObject> figure) {
        Look::SetBodyPartVisible("facebase", false, figure);
        ready(figure);
    });
}

} // namespace Velmira2::UI::MainMenu
