#pragma once
// Eye colour and lashes, chosen; shadow, line and brows, chosen and painted, the left side first.

#include "engine/scene/scene_object.h"

namespace Velmira2::UI::MainMenu {

class MainUI;
class MakeupItem;
struct PaintedEyePart;

class EyeSteps {
public:
    explicit EyeSteps(MainUI& screen) : screen(screen) {}

    void StartEyeColor();

    void StartEyeShadow();
    void SetLeftEyeShadow();
    void StartRightEyeShadow();
    void SetRightEyeShadow();

    void StartEyeLine();
    void SetLeftEyeLine();
    void StartRightEyeLine();
    void SetRightEyeLine();

    void StartEyelash();

    void StartEyebrow();
    void SetLeftEyebrow();
    void StartRightEyebrow();
    void SetRightEyebrow();

    void selectEyeColorMaterialItem(MakeupItem& item);
    void changeEyelashMaterialItem(MakeupItem& item);
    void selectPaintedMaterialItem(MakeupItem& item); // shadow, line or brows

private:
    void Start();
    void StartRight(const PaintedEyePart& part);
    void Finish(const PaintedEyePart& part, const char* side);
    void FinishRight(const PaintedEyePart& part);
    void SetPainted(const PaintedEyePart& part, const char* side, bool isPainted);
    void ShowLashes(const char* side, bool isShown);

    MainUI& screen;
};

} // namespace Velmira2::UI::MainMenu
