#include "play/makeup/choice_steps.h"

#include "engine/motion/animation.h"
#include "engine/system/time.h"
#include "engine/widgets/input.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/tools/utils.h"
#include "play/makeup/hair/hair_cut.h"
#include "play/makeup/hair/hair_wash.h"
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
    int& worn = game->look.worn[ornament.type];
    if (ornament.hasSound) PlaySound(AudioParams::CHANGE_CLOTHES);
    screen.customer.ShowPart(Format(ornament.part, worn), false);
    const bool isTakenOff = worn == item.makeupItemIndex;
    worn = isTakenOff ? Look::Default : item.makeupItemIndex;
    screen.lists.ShowFrames(worn == item.makeupItemIndex);
    screen.customer.ShowPart(Format(ornament.part, worn), true);
    game->BigStep->AddUseMakeupMaterial(int(ornament.type), worn);
}

// The cut

void ChoiceSteps::StartHaircut() {
    screen.tool.Bring("HairCut", {}, [this] {
        screen.tool.isMaterialReady = true;
        screen.DoStartCoroutine(CutStrands());
        MsgDispatcher::SendMessage(GameEvent::Start_Hair_Cut);
    });
}

// The glove goes to the strands that are still on. Those that are off lie on the table until the next step.
Routine ChoiceSteps::CutStrands() {
    const auto hair = screen.customer.Part("haircut"), table = screen.Get("Cuttings");
    for (auto& strand : hair->GetComponentsBelow<HairCutTrigger>()) {
        strand->table = table;
        LeadScissorsTo(strand);
    }
    while (GameControl::I()->IsInPlay(Step::HairCut)) {
        const auto next = hair->GetComponentBelow<HairCutTrigger>();
        if (next) next->isNext = true;
        screen.tool.ShowHintAt(next ? next->sceneObject : nullptr);
        co_await NextFrame();
    }
    for (auto& lock : table->GetComponentsBelow<SpriteRenderer>()) {
        Tweens::Alpha(lock, 0, 0.3f).OnComplete([lock] { SceneObject::Destroy(lock->sceneObject); });
    }
}

// Again and again, until it is off.
void ChoiceSteps::LeadScissorsTo(Ref<HairCutTrigger> strand) {
    screen.touchPoints.ArmOne(strand->sceneObject->ChildAt("Reach"), [=, this] {
        strand->PutScissorsOn();
        LeadScissorsTo(strand);
    });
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
    rub->SetPressParams(nullptr, [this] { screen.DoStartCoroutine(FinishWash()); });
    rub->LeaveOutBareSkin(*hair->GetComponent<SpriteRenderer>());
    rub->SetComponentCanPress(true);
    screen.DoStartCoroutine(ShowRubbing(rub, area->ChildAt("FingerAnimation")));
}

// The glove shows how, whenever nobody touches.
Routine ChoiceSteps::ShowRubbing(Ref<WashHairTrigger> rub, Ref<SceneObject> hand) {
    bool wasTouched = !Input::Touches().empty(); // by the tap that led here
    while (rub->CanPress()) {
        const bool isTouched = !Input::Touches().empty();
        hand->SetActive(!isTouched);
        if (std::exchange(wasTouched, isTouched) != isTouched) Lather(isTouched);
        co_await NextFrame();
    }
    Lather(false);
    hand->SetActive(false);
}

// As long as a finger rubs, the foam is heard; no soap comes into her eyes.
void ChoiceSteps::Lather(bool isRubbing) {
    if (!isRubbing) return MsgDispatcher::SendMessage(GameEvent::Scrath_Audio_Stop_Play);
    MsgDispatcher::SendMessage(GameEvent::Scrath_Audio_Start_Play, {AudioParams::FOAM});
    screen.customer.Feel("shut");
}

// Foam closes over the tousled hair. Where the shower has been, her own style comes to light.
Routine ChoiceSteps::FinishWash() {
    const auto area = screen.touchPoints.Group("WashHair"), foam = area->ChildAt("EffectRoot"),
               shower = area->ChildAt("Shower");
    area->ChildAt("frame")->SetActive(false);
    area->GetComponent<WashHairTrigger>()->LatherAll();
    co_await Seconds(0.3);
    screen.customer.ShowPart("haircut", false);
    screen.customer.ShowPart("hair/hair_0", true);
    shower->SetActive(true);
    PlaySound(AudioParams::SHOWER);
    const double end = Time::Now() + shower->GetComponent<Animator>()->Length("shower");
    for (auto tufts = foam->GetComponentsBelow<Animator>(); Time::Now() < end; co_await NextFrame()) {
        std::erase_if(tufts, [head = shower->ChildAt("Head")](auto& tuft) {
            const bool isReached = tuft->sceneObject->LocalPosition().x <= head->LocalPosition().x;
            if (isReached) tuft->Play("rinse");
            return isReached;
        });
    }
    Utils::ClearChild(foam);
    shower->SetActive(false);
    area->SetActive(false);
    screen.customer.SeeHerself();
    screen.controls.next.Show(true, true);
}

} // namespace Velmira2::UI::MainMenu
