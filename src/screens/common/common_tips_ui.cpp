#include "screens/common/common_tips_ui.h"

#include "game/base/button_clicks.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/lang/lang_module.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(CommonTipsUI)
DEFINE_TYPE(ConfirmUI)

CommonTipsUI::CommonTipsUI() {
    OpenAnim = EUIAnim::ScaleIn;
    CloseAnim = EUIAnim::ScaleOut;
}

void CommonTipsUI::InitializeLater() {
    continueAction = GetArg<Action>(1);
    Get<Text>("TxtTips")->text = GameFrameEntry::GetModule<LangModule>()->Get(GetArg<std::string>(0));
    UIExtension::AddClick(Get<Button>("BtnClose"), [this] { CloseSelf(); });
    UIExtension::AddClick(Get<Button>("BtnBack"), [this] { CloseSelf(); });
    UIExtension::AddClick(Get<Button>("BtnContinue"), [this] { OnClickContinue(); });
}

void CommonTipsUI::OnClickContinue() {
    CloseSelf(); // first: the action may open other screens
    if (continueAction) continueAction();
}

void ConfirmUI::InitializeLater() {
    param = GetArg<Ptr<ConfirmDialogParam>>(0);
    if (param) {
        Get<Text>("Title")->text = param->title;
        Get<Text>("ContentDetail")->text = param->content;
    }
    auto bind = [this](const char* button, Action then) {
        UIExtension::AddClick(Get<Button>(button), [this, then] {
            PlayClickSound();
            CloseSelf();
            if (then) then();
        });
    };
    bind("BtnClose", nullptr);
    bind("BtnConfirm", param ? param->confirmCallback : nullptr);
}

} // namespace Velmira2::UI::MainMenu
