#include "screens/album/photo_background_ui.h"

#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/play/game_control.h"
#include "kernel/events/msg_dispatcher.h"
#include "sdk/analytics/report_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(PhotoBackgroundUI)
DEFINE_TYPE(background_Item)

// A background in the list

void background_Item::InitializeLater() {
    ClickedItem::InitializeLater();
    MsgDispatcher::AddEventListener(GameEvent::BackGroundItem_Change,
                                    On<&background_Item::OnBackGroundItemChange>(this));
    UIExtension::AddClick(Get<Button>("Photo_S"), [this] { Select(); });
}

void background_Item::Dispose() {
    MsgDispatcher::RemoveEventListener(GameEvent::BackGroundItem_Change,
                                       On<&background_Item::OnBackGroundItemChange>(this));
    ClickedItem::Dispose();
}

void background_Item::SetData(const std::string& entry, int index) {
    themeIndex = index;
    UIExtension::SetSprite(Get<Image>("Photo_S"), entry, UIAtlasName::UIAtlas_Photo);
    if (GameControl::I()->MakeupThemeIndex == index) ShowFrame(true);
}

void background_Item::ShowFrame(bool isChosen) {
    UIExtension::SetSprite(Get<Image>("Photo_Mask"), isChosen ? "popup_tjdp_bian1" : "popup_tjdp_bian",
                           UIAtlasName::UIAtlas_Photo);
}

void background_Item::Select() {
    const auto game = GameControl::I();
    if (game->MakeupThemeIndex == themeIndex) return;
    VexSDK::ReportManager::Instance->Report(
        "develop_use", {{"develop_type", "PhotoBg"}, {"develop_type2", std::to_string(themeIndex)}});
    game->MakeupThemeIndex = themeIndex;
    MsgDispatcher::SendMessage(GameEvent::BackGround_Change);
    MsgDispatcher::SendMessage(GameEvent::BackGroundItem_Change, {themeIndex});
}

// The tray

PhotoBackgroundUI::PhotoBackgroundUI() {
    OpenAnim = EUIAnim::ScaleIn;
    CloseAnim = EUIAnim::ScaleOut;
}

void PhotoBackgroundUI::InitializeLater() {
    for (const auto& entry : GameConsts::MakeupThemeBg) {
        const auto cell = New<background_Item>();
        cell->Instantiate(Get<UIOutlet>("background_Item"), Get("Content"));
        cell->SetData(entry, int(background_Item_List.size()));
        cell->Get<Button>("Photo_S")->onClick.Add([this] { PointAtTheWayBack(); });
        background_Item_List.push_back(cell);
    }
    MsgDispatcher::SendMessage(GameEvent::CHANGE_SELECR, {GameControl::I()->ModelIndex});
    static constexpr Click<PhotoBackgroundUI> clicks[] = {{"BtnClose", &PhotoBackgroundUI::OnClickBtnClose}};
    BindClicks(this, clicks);
}

void PhotoBackgroundUI::PointAtTheWayBack() {
    Get("Hint")->SetActive(false);
    Get("CloseHint")->SetActive(true);
}

void PhotoBackgroundUI::OnClickBtnClose() {
    Get("ImgMask")->SetActive(false);
    CloseSelf();
}

void PhotoBackgroundUI::Dispose() {
    UIExtension::Dispose(background_Item_List);
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
