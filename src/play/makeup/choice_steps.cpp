#include "play/makeup/choice_steps.h"

#include "engine/motion/particles.h"
#include "engine/widgets/input.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/tools/utils.h"
#include "play/makeup/hair_cut.h"
#include "play/makeup/hair_wash.h"
#include "play/makeup/main_ui.h"
#include "play/makeup/painted_material.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

using Material = MakeupMaterialType;

namespace {

constexpr PaintedMaterial Lip{Material::Lip, "lip", "lip/lip_{0}", "Lip", false, true};

struct Ornament {
    Material type;
    const char* part; // {0}: its number
    bool hasSound = true;
};

constexpr Ornament Ornaments[] = {
    {Material::Hair, "hair/hair_{0}", false},
    {Material::Headgear, "headgear/headgear_{0}"},
    {Material::Earring, "earring/earring_{0}"},
    {Material::Necklace, "necklace/necklace_{0}"},
};

} // namespace

// Choices

void ChoiceSteps::StartLip() { screen.lists.ShowStepMaterialList(); }
void ChoiceSteps::StartSelectHair() { screen.lists.ShowStepMaterialList(); }
void ChoiceSteps::StartSelectHeadgear() { screen.lists.ShowStepMaterialList(); }
void ChoiceSteps::StartSelectEarring() { screen.lists.ShowStepMaterialList(); }
void ChoiceSteps::StartSelectNecklace() { screen.lists.ShowStepMaterialList(); }

void ChoiceSteps::selectLipMaterialItem(MakeupItem& item) {
    if (Lip.Index() != item.makeupItemIndex) Lip.Choose(screen, item);
}

void ChoiceSteps::selectOrnamentMaterialItem(MakeupItem& item) {
    const auto& ornament = *std::ranges::find(Ornaments, item.makeupMaterialType, &Ornament::type);
    const auto game = GameControl::I();
    auto& worn = game->worn[ornament.type];
    if (ornament.hasSound) UIAudioManager::Instance().Play(AudioCompositeType::Parallel, {AudioParams::CHANGE_CLOTHES});
    screen.customer.ShowPart(Format(ornament.part, worn.index), false);
    const bool isTakenOff = worn.index == item.makeupItemIndex;
    worn.index = isTakenOff ? worn.defaultIndex : item.makeupItemIndex;
    screen.lists.ShowFrames(worn.index == item.makeupItemIndex);
    screen.customer.ShowPart(Format(ornament.part, worn.index), true);
    if (!isTakenOff) screen.customer.Feel("wow");
    game->BigStep->AddUseMakeupMaterial(int(ornament.type), worn.index);
}

// The cut

void ChoiceSteps::StartHaircut() {
    screen.tool.Bring("HairCut", {}, [this] {
        screen.tool.isMaterialReady = true;
        MsgDispatcher::SendMessage(GameEvent::Start_Hair_Cut);
        screen.DoStartCoroutine(ShowNextStrand());
    });
}

// The glove goes to the strands that are still on.
Routine ChoiceSteps::ShowNextStrand() {
    while (GameControl::I()->IsInPlay(Step::HairCut)) {
        const auto strand = screen.customer.Part("haircut")->GetComponentBelow<HairCutTrigger>();
        screen.tool.ShowHintAt(strand ? strand->sceneObject : nullptr);
        co_await NextFrame();
    }
}

// The wash

void ChoiceSteps::StartWashHair() {
    const auto area = screen.touchPoints.Group("WashHair"), frame = area->ChildAt("frame");
    const auto hair = screen.customer.Part("haircut/tophair");
    const auto picture = hair->GetComponent<SpriteRenderer>()->sprite;
    const int index = GameControl::I()->ModelIndex;
    UIExtension::SetSprite(frame->GetComponent<Image>(), Format(index < 10 ? "area_00{0}" : "area_0{0}", index),
                           UIAtlasName::UIAtlas_Main, true);
    area->SetSizeDelta(picture->rect.Size() * Vec2(frame->LocalScale()));
    area->SetPosition(hair->Position());
    area->SetActive(true);
    const auto rub = area->GetOrAddComponent<WashHairTrigger>();
    rub->SetPressParams(nullptr, [this] { FinishWash(); });
    rub->LeaveOutBareSkin(*hair->GetComponent<SpriteRenderer>());
    rub->SetComponentCanPress(true);
    screen.DoStartCoroutine(ShowRubbing(rub, area->ChildAt("FingerAnimation")));
}

// The glove shows how, whenever nobody touches.
Routine ChoiceSteps::ShowRubbing(Ref<WashHairTrigger> rub, Ref<SceneObject> hand) {
    while (rub->CanPress()) {
        hand->SetActive(Input::Touches().empty());
        co_await NextFrame();
    }
    hand->SetActive(false);
}

// The foam goes, and with it the tousled hair: her own style comes out below.
void ChoiceSteps::FinishWash() {
    constexpr float Seconds = 1.5f;
    const auto area = screen.touchPoints.Group("WashHair"), foam = area->ChildAt("EffectRoot");
    area->ChildAt("frame")->SetActive(false);
    for (auto& bubbles : foam->GetComponentsBelow<ParticleSystem>()) {
        Tweens::Float([bubbles] { return bubbles->startColor.a; }, [bubbles](float a) { bubbles->startColor.a = a; }, 0,
                      Seconds + 0.5f)
            .SetTarget(bubbles);
    }
    screen.customer.ShowPart("hair/hair_0", true);
    for (auto& part : screen.customer.Part("hair/hair_0")->GetComponentsBelow<SpriteRenderer>()) {
        part->color.a = 0;
        Tweens::Alpha(part, 1, Seconds);
    }
    screen.DoStartCoroutine(Seconds, [this, area, foam] {
        Utils::ClearChild(foam);
        area->SetActive(false);
        screen.customer.ShowPart("haircut", false);
        screen.controls.next.Show(true, true);
    });
}

} // namespace Velmira2::UI::MainMenu
