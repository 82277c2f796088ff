#include "play/makeup/steps.h"

#include "game/base/game_consts.h"
#include "play/makeup/main_ui.h"

namespace Velmira2::UI::MainMenu {

namespace {

using Touch = StepPlay::Touch;
using Frame = StepPlay::Frame;

template <auto theme, auto play> void Begin(MainUI& screen) { ((screen.*theme).*play)(); }
template <auto play> constexpr auto Cleansing = Begin<&MainUI::cleansing, play>;
template <auto play> constexpr auto Foundation = Begin<&MainUI::foundation, play>;
template <auto play> constexpr auto Eyes = Begin<&MainUI::eyes, play>;
template <auto play> constexpr auto Choices = Begin<&MainUI::choices, play>;
template <auto play> constexpr auto FaceMakeup = Begin<&MainUI::faceMakeup, play>;

constexpr Frame Face{"face_kuang", "face_center"}, Nose{"nose_kuang", "noseshadow_01"},
    Lid{"eye_kuang", "eyeclose/eyeclose_l", true, "eyeclose/eyeclose_r"},
    Brow{.outline = "eyeline_kuang", .isMirrored = true};

constexpr StepPlay Steps[] = {
    {.step = Step::Acne, .start = Cleansing<&CleansingSteps::StartFaceAcne>, .touch = Touch{.eyesFollow = true}},
    {.step = Step::FacialMask,
     .start = Cleansing<&CleansingSteps::StartFacialMask>,
     .touch = Touch{true, AudioParams::PAINT, true, false, "shut"},
     .frame = Face},
    {.step = Step::Beard,
     .start = Cleansing<&CleansingSteps::StartBeard>,
     .touch = Touch{true, AudioParams::RAZOR, true, false, "tickle"},
     .frame = Frame{.outline = "face_kuang", .height = 0.55f}},
    {.step = Step::ThinFace, .start = Cleansing<&CleansingSteps::StartThinFace>},
    {.step = Step::ShaveEyebrow,
     .start = Cleansing<&CleansingSteps::StartShaveEEyebrow>,
     .startRight = Cleansing<&CleansingSteps::StartShaveRightEyebrow>,
     .finishLeft = Cleansing<&CleansingSteps::SetShaveLeftEyebrow>,
     .finishRight = Cleansing<&CleansingSteps::SetShaveRightEyebrow>,
     .touch = Touch{true, AudioParams::RAZOR, true, false, "tickle"},
     .frame = Brow},
    {.step = Step::FaceWash,
     .start = Cleansing<&CleansingSteps::StartFaceWash>,
     .touch = Touch{true, AudioParams::PAINT},
     .frame = Face},
    {.step = Step::Foundation, .start = Foundation<&FoundationSteps::StartFoundationPowder>, .touch = Touch{}},
    {.step = Step::Trowelling,
     .start = Foundation<&FoundationSteps::StartFoundationTrowelling>,
     .touch = Touch{true, AudioParams::PAINT, false, false, "shut"},
     .frame = Face},
    {.step = Step::LoosePowder,
     .start = Foundation<&FoundationSteps::StartFoundationLoosePowder1>,
     .touch = Touch{true, AudioParams::BUSH, true, false, "shut"},
     .frame = Face},
    {.step = Step::NoseShadow, .start = Foundation<&FoundationSteps::StartNoseShadow>, .touch = Touch{}, .frame = Nose},
    {.step = Step::NoseHighlight,
     .start = Foundation<&FoundationSteps::StartNoseHighlight>,
     .touch = Touch{},
     .frame = Nose},
    {.step = Step::EyeColor, .start = Eyes<&EyeSteps::StartEyeColor>},
    {.step = Step::EyeShadow,
     .start = Eyes<&EyeSteps::StartEyeShadow>,
     .startRight = Eyes<&EyeSteps::StartRightEyeShadow>,
     .finishLeft = Eyes<&EyeSteps::SetLeftEyeShadow>,
     .finishRight = Eyes<&EyeSteps::SetRightEyeShadow>,
     .touch = Touch{true, AudioParams::BUSH, true},
     .frame = Lid},
    {.step = Step::Eyeline,
     .start = Eyes<&EyeSteps::StartEyeLine>,
     .startRight = Eyes<&EyeSteps::StartRightEyeLine>,
     .finishLeft = Eyes<&EyeSteps::SetLeftEyeLine>,
     .finishRight = Eyes<&EyeSteps::SetRightEyeLine>,
     .touch = Touch{true, AudioParams::PEN, true, true},
     .frame = Lid},
    {.step = Step::Eyelash, .start = Eyes<&EyeSteps::StartEyelash>},
    {.step = Step::Eyebrow,
     .start = Eyes<&EyeSteps::StartEyebrow>,
     .startRight = Eyes<&EyeSteps::StartRightEyebrow>,
     .finishLeft = Eyes<&EyeSteps::SetLeftEyebrow>,
     .finishRight = Eyes<&EyeSteps::SetRightEyebrow>,
     .touch = Touch{true, AudioParams::PEN, true, true},
     .frame = Brow},
    {.step = Step::Lip,
     .start = Choices<&ChoiceSteps::StartLip>,
     .touch = Touch{true, AudioParams::BUSH, true},
     .frame = Frame{"lip_kuang", "mouse_center"}},
    {.step = Step::Hair, .start = Choices<&ChoiceSteps::StartSelectHair>},
    {.step = Step::Cloth, .start = Begin<&MainUI::dressUp, &DressUp::StartSelectCloth>},
    {.step = Step::Headgear, .start = Choices<&ChoiceSteps::StartSelectHeadgear>},
    {.step = Step::Earring, .start = Choices<&ChoiceSteps::StartSelectEarring>},
    {.step = Step::Necklace, .start = Choices<&ChoiceSteps::StartSelectNecklace>},
    {.step = Step::HairCut, .start = Choices<&ChoiceSteps::StartHaircut>, .touch = Touch{.isWorking = true}},
    {.step = Step::HairWash, .start = Choices<&ChoiceSteps::StartWashHair>},
    {.step = Step::FaceMakeup,
     .start = FaceMakeup<&FaceMakeupSteps::StartFaceMakeup>,
     .startRight = FaceMakeup<&FaceMakeupSteps::StartRightFaceMakeup>,
     .finishLeft = FaceMakeup<&FaceMakeupSteps::SetLeftFaceMakeup>,
     .finishRight = FaceMakeup<&FaceMakeupSteps::SetRightFaceMakeup>,
     .touch = Touch{true, AudioParams::FACE_PAINT, true},
     .frame = Face},
    {.step = Step::Stickers, .start = FaceMakeup<&FaceMakeupSteps::StartSticks>},
};

} // namespace

const StepPlay* FindStep(Step step) {
    const auto* found = std::ranges::find(Steps, step, &StepPlay::step);
    return found == std::end(Steps) ? nullptr : found;
}

const StepPlay* StepInPlay() { return FindStep(GameControl::I()->CurStep()); }

} // namespace Velmira2::UI::MainMenu
