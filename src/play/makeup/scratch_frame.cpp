#include "play/makeup/scratch_frame.h"

#include "engine/motion/animation.h"
#include "engine/motion/tween.h"
#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "play/makeup/main_ui.h"
#include "play/makeup/scratch/scratch_card_manager.h"
#include "play/makeup/steps.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

Ref<SceneObject> ScratchFrame::Area() const { return screen.Get("ScratchArea"); }

void ScratchFrame::SetScratchAreaVisible(bool isVisible) {
    if (const auto area = Area()) area->SetActive(isVisible);
}

Routine ScratchFrame::SetScratchArea(Ref<SpriteRenderer> part, std::function<void()> then) {
    const auto game = GameControl::I();
    const auto area = Area();
    const auto* row = game->CurMakeupStepParamConfig();
    const float scale = row ? row->ModelScale * 1e-4f : 0.01f;
    area->SetLocalScale({scale, scale, scale});
    area->SetPosition(part->sceneObject->Position());
    area->SetLocalEuler({});
    const auto* play = StepInPlay();
    const auto frame = play ? play->frame : std::nullopt;
    if (frame) {
        const bool isRight = game->curOperateDirection == OperateDirection::Right;
        UIExtension::SetSpriteNow(area->GetComponent<Image>(), frame->outline, UIAtlasName::UIAtlas_ScratchArea, true);
        area->SetLocalScale({scale, scale * frame->height, scale});
        if (frame->isMirrored && !isRight) area->SetLocalEuler({0, 180, 0});
        const char* name = isRight && frame->rightPlace ? frame->rightPlace : frame->place;
        if (const auto place = name ? screen.customer.Part(name) : nullptr) area->SetPosition(place->Position());
    }
    co_await EndOfFrame();
    if (!part || !ScratchCardManager::Instance()->IsOpen()) co_return; // Back was tapped in this very frame
    screen.customer.UpdateCharacterFocus(part->sceneObject, std::move(then));
    area->SetActive(true);
    if (const auto dashes = area->GetComponent<Animator>(); dashes && frame) dashes->Play(frame->outline); // they run
}

// The nose

void ScratchFrame::ArmStrokes(std::vector<float> sides) {
    screen.touchPoints.ArmOne(Area(), [this, sides] { screen.DoStartCoroutine(PaintByItself(sides)); });
}

Routine ScratchFrame::PaintByItself(std::vector<float> sides) {
    constexpr float Above = 1, Length = 1.9f; // of the middle; world units, as the sides
    const auto mask = ScratchCardManager::Instance();
    const auto tool = screen.tool.makeupMaterialObj;
    const Vec3 tip = GameControl::I()->CurSpinePositionOffset;
    GameControl::I()->CanScratch = screen.tool.isMaterialReady = false;
    screen.touchPoints.SetTouchComponentsEnabled(false);
    screen.tool.Play("Loop", true);
    screen.customer.Feel("tickle");
    mask->SetBrushCompleteRatio(1); // the strokes run to their end
    for (const float side : sides) {
        // On the left the handle leans the other way, and with it the tip lies on the tool's other side.
        const float lean = side < 0 ? -1 : 1;
        const Vec3 start = Area()->Position() + Vec3{side, Above, 0} - Vec3{tip.x * lean, tip.y, 0};
        Tweens::Move(tool, start, 0.2f);
        Tweens::ScaleX(tool, std::abs(tool->LocalScale().x) * lean, 0.2f);
        co_await Seconds(0.2);
        if (!tool) co_return; // the player has gone back
        GameHelper::Vibrate(2000, 2);
        PlaySound(AudioParams::BUSH);
        const Tween stroke = Tweens::MoveY(tool, start.y - Length, 1);
        while (stroke.IsActive() && mask->IsOpen()) {
            mask->AutoScratch(screen.tool.Tip()->Position() - tip);
            co_await NextFrame();
        }
        if (!tool) co_return;
    }
    mask->AutoCompleteScrath();
}

} // namespace Velmira2::UI::MainMenu
