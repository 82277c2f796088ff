#include "play/makeup/choice_steps.h"

#include "engine/motion/animation.h"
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
    const auto isRubbing = [] { return !Input::Touches().empty(); };
    bool wasRubbing = isRubbing(); // the tap that led here
    while (rub->CanPress()) {
        hand->SetActive(!isRubbing());
        if (wasRubbing != isRubbing()) {
            wasRubbing = isRubbing();
            if (wasRubbing) {
                screen.customer.Feel("shut");
                MsgDispatcher::SendMessage(GameEvent::Scrath_Audio_Start_Play, {AudioParams::FOAM});
            } else {
                MsgDispatcher::SendMessage(GameEvent::Scrath_Audio_Stop_Play);
            }
        }
        co_await NextFrame();
    }
    MsgDispatcher::SendMessage(GameEvent::Scrath_Audio_Stop_Play);
    hand->SetActive(false);
}

// Foam all over, and under it her own style takes the place of the tousled hair. Then the shower.
void ChoiceSteps::FinishWash() {
    constexpr float Seconds = 1.7f;
    const auto area = screen.touchPoints.Group("WashHair");
    area->ChildAt("frame")->SetActive(false);
    area->GetComponent<WashHairTrigger>()->LatherAll();
    area->ChildAt("Shower")->SetActive(true);
    UIAudioManager::Instance().Play(AudioCompositeType::Parallel, {AudioParams::SHOWER});
    screen.DoStartCoroutine(Rinse(area->ChildAt("EffectRoot"), area->ChildAt("Shower/Head")));
    screen.customer.ShowPart("hair/hair_0", true);
    screen.DoStartCoroutine(0.5f, [this] { screen.customer.ShowPart("haircut", false); });
    screen.DoStartCoroutine(Seconds, [this, area] {
        Utils::ClearChild(area->ChildAt("EffectRoot"));
        area->SetActive(false);
        screen.customer.SeeHerself();
        screen.controls.next.Show(true, true);
    });
}

// The foam goes where the shower has been.
Routine ChoiceSteps::Rinse(Ref<SceneObject> foam, Ref<SceneObject> shower) {
    auto tufts = foam->GetComponentsBelow<Animator>();
    while (!tufts.empty()) {
        std::erase_if(tufts, [shower](auto& tuft) {
            if (tuft->sceneObject->LocalPosition().x > shower->LocalPosition().x) return false;
            tuft->Play("rinse");
            return true;
        });
        co_await NextFrame();
        if (!foam || !foam->IsActiveInTree()) co_return;
    }
}

} // namespace Velmira2::UI::MainMenu
