#include "play/makeup/foundation_steps.h"

#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "play/makeup/main_ui.h"
#include "presentation/audio/ui_audio_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

namespace {
constexpr const char* Dabs = "foundation";
} // namespace

void FoundationSteps::StartFoundationPowder() { Dab("FoundationPowder", Dabs); }

void FoundationSteps::Dab(const std::string& tool, const std::string& parts) {
    screen.tool.Bring(tool, {}, [=, this] {
        screen.tool.isMaterialReady = true;
        screen.customer.ShowPart(parts, true);
        screen.customer.HideChildren(parts);
        screen.touchPoints.Arm(tool, parts,
                               [=, this](int, Ref<SceneObject> point) { PutOn(parts + "/" + point->name, point); });
    });
}

void FoundationSteps::PutOn(const std::string& part, Ref<SceneObject> point) {
    PlaySound(AudioParams::EXTRUDDE_POWDER);
    screen.tool.WorkOn(point, "Loop", [=, this] {
        screen.customer.ShowPart(part, true);
        if (!screen.touchPoints.FinishOne()) return;
        screen.touchPoints.HideTouchComponentList();
        GameControl::I()->FinishSmallStep();
    });
}

void FoundationSteps::StartFoundationTrowelling() {
    screen.tool.LoadMakeupMaterial("FoundationTrowelling2", {.playStart = false},
                                   [this](float) { screen.tool.After(0.5f, [this] { SpreadDabs(); }); });
}

void FoundationSteps::SpreadDabs() {
    screen.tool.EnableToolScratchAndSlider();
    screen.touchPoints.Arm("FoundationTouch", Dabs, [this](int index, Ref<SceneObject> point) {
        point->SetActive(false);
        const auto dabs = screen.customer.Part(Dabs);
        if (const auto dab = dabs ? dabs->Child(index) : nullptr) dab->SetActive(false);
        if (screen.touchPoints.touchComponentList.empty()) FinishFoundationTrowellingEvent();
    });
}

void FoundationSteps::FinishFoundationTrowellingEvent() {
    screen.touchPoints.HideTouchComponentList();
    screen.customer.ShowPart(Dabs, false);
}

void FoundationSteps::StartFoundationLoosePowder1() {
    screen.tool.LoadMakeupAction("FoundationLoosePowder_1_01", {-290, -640});
    screen.tool.Bring("FoundationLoosePowder_1_02", {}, [this] { screen.tool.EnableToolScratchAndSlider(); });
}

void FoundationSteps::StartNoseShadow() {
    screen.tool.Bring("NoseShadow", {}, [this] { screen.tool.EnableScratchTool(); });
}

void FoundationSteps::StartNoseHighlight() {
    screen.tool.Bring("NoseHighlight", {}, [this] {
        screen.tool.isMaterialReady = true;
        screen.scratchFrame.ArmOneStroke();
    });
}

} // namespace Velmira2::UI::MainMenu
