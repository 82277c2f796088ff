#include "play/makeup/painted_material.h"

#include "engine/base/colors.h"
#include "game/play/scratch_surface.h"
#include "kernel/text/text_form.h"
#include "play/makeup/main_ui.h"

namespace Velmira2::UI::MainMenu {

std::string PaintedMaterial::PartOn(const char* side) const { return GameFrame::Format(part, Index(), side); }

void PaintedMaterial::Choose(MainUI& screen, const MakeupItem& item) const {
    const auto game = GameControl::I();
    int& worn = game->look.worn[type];
    const bool isFirst = worn == Look::Default;
    screen.controls.next.Show(false, true);
    screen.customer.HideChildren(group);
    worn = item.makeupItemIndex;
    game->curOperateDirection = hasSides ? OperateDirection::Left : OperateDirection::None;
    game->InitScratchCardSprite(PartOn("l"), ScratchMode::Restore, nullptr);
    if (const auto tint = ParseColor(item.makeupItemConfig->Tint)) screen.tool.SetColor(*tint);
    if (isFirst || screen.tool.isMissing)
        screen.tool.Bring(tool, {}, [this, &screen] { EnableTool(screen); });
    else if (screen.tool.isMaterialReady) // else it is still on its way
        screen.tool.EnableToolAndScratch();
}

void PaintedMaterial::PaintRightSide(MainUI& screen) const {
    GameControl::I()->curOperateDirection = OperateDirection::Right;
    GameControl::I()->InitScratchCardSprite(PartOn("r"), ScratchMode::Restore, [this, &screen] { EnableTool(screen); });
}

void PaintedMaterial::EnableTool(MainUI& screen) const {
    hasSlider ? screen.tool.EnableToolScratchAndSlider() : screen.tool.EnableToolAndScratch();
}

} // namespace Velmira2::UI::MainMenu
