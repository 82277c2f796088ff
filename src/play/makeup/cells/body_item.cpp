#include "play/makeup/cells/body_item.h"

#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/lang/lang_module.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(BodyItem)

void BodyItem::InitializeLater() {
    UIExtension::AddClick(Get<Button>("DiImg"), [this] { onClick(*this); });
}

void BodyItem::setBodyItemConfig(const MakeupStepParamConfig& row, int place) {
    makeupMaterialType = MakeupMaterialType(row.MakeupMaterialType);
    itemIndex = place;
    const auto& saved = *GameControl::I()->makeupModel;
    const bool isLocked = row.UnlcokLv > 0 && !saved.IsFinishMakeupSuccess(saved.GetMakeupModelIndexByLv(row.UnlcokLv));
    if (isLocked) ShowLocked(row.UnlcokLv);
    const std::string icon = "hz_icon_" + std::to_string(row.SmallStep) + (isLocked ? "_black" : "");
    UIExtension::SetSprite(Get<Image>("BodyIcon"), icon, UIAtlasName::UIAtlas_Icon, true);
}

void BodyItem::ShowLocked(int level) {
    Get("LockParent")->SetActive(true);
    Get("LockImg")->SetActive(true);
    Get<Text>("LockTxt")->text = GameFrameEntry::GetModule<LangModule>()->GetFormat("Main.Day.2", level);
}

} // namespace Velmira2::UI::MainMenu
