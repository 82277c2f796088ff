#pragma once
// Lips, hair and jewels, and the cut and the wash before the hair is chosen.

#include "engine/scene/scene_object.h"

namespace Velmira2 {
class HairCutTrigger;
class WashHairTrigger;
} // namespace Velmira2

namespace Velmira2::UI::MainMenu {

class MainUI;
class MakeupItem;

class ChoiceSteps {
public:
    explicit ChoiceSteps(MainUI& screen) : screen(screen) {}

    void StartLip();
    void StartSelectHair();
    void StartSelectHeadgear();
    void StartSelectEarring();
    void StartSelectNecklace();
    void StartHaircut();
    void StartWashHair();

    void selectLipMaterialItem(MakeupItem& item);
    void selectOrnamentMaterialItem(MakeupItem& item); // hair or a jewel; a second tap takes it off

private:
    Routine CutStrands();
    void LeadScissorsTo(Ref<HairCutTrigger> strand);
    Routine ShowRubbing(Ref<WashHairTrigger> rub, Ref<SceneObject> hand);
    void Lather(bool isRubbing);
    Routine FinishWash();

    MainUI& screen;
};

} // namespace Velmira2::UI::MainMenu
