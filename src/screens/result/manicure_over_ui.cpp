#include "screens/result/manicure_over_ui.h"

#include "engine/widgets/widgets.h"
#include "game/base/game_consts.h"
#include "game/play/custom_report_manager.h"
#include "game/play/game_control.h"
#include "game/play/photo_control.h"
#include "play/manicure/manicure_game_helper.h"
#include "presentation/widgets/ui_extension.h"
#include "screens/result/likes.h"
#include "screens/result/next_game.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ManicureOverUI)

void ManicureOverUI::InitializeLater() {
    UIExtension::AddClick(Get<Button>("BtnNextGame"), [this] { OnClickNextGame(); });
    if (const auto latest = PhotoControl::I()->CurSprite) Get<Image>("ImgPicture")->sprite = latest;
    UIExtension::SetSprite(Get<Image>("ImgAvatarBg"), "head_" + std::to_string(GameControl::I()->ModelIndex),
                           UIAtlasName::UIAtlas_Icon);
    likesSequence = RollLikes(*this, "TxtScore");
    CustomReportManager::Instance().ReportGameComplete();
}

void ManicureOverUI::OnClickNextGame() {
    ManicureGameHelper::SetBannerVisibile(false);
    LeaveResult(Ptr<ManicureOverUI>(this), BackToGameChoice);
}

void ManicureOverUI::Dispose() {
    likesSequence.Kill();
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
