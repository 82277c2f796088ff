#include "screens/looks/select_ui.h"

#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/play/game_control.h"
#include "game/progress/config_lookups.h"
#include "kernel/events/msg_dispatcher.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(Select_UI)
DEFINE_TYPE(head_Item)

void head_Item::InitializeLater() {
    ClickedItem::InitializeLater();
    Get("select")->SetActive(false);
    MsgDispatcher::AddEventListener(GameEvent::CHANGE_SELECR, On<&head_Item::OnChangeSelect>(this));
    UIExtension::AddClick(Get<Image>("head_icon"), [this] {
        PlayClickSound();
        MsgDispatcher::SendMessage(GameEvent::CHANGE_SELECR, {modelIndex});
    });
}

void head_Item::SetData(const CharacterModelConfig& row) {
    modelIndex = row.ModelIndex;
    UIExtension::SetSprite(Get<Image>("head_icon"), row.HeadIcon, UIAtlasName::UIAtlas_Icon);
}

void head_Item::OnChangeSelect(const Args& arguments) {
    const bool isChosen = arguments.Get<int>(0) == modelIndex;
    Get("select")->SetActive(isChosen);
    if (isChosen) GameControl::I()->ModelIndex = modelIndex;
}

void head_Item::Dispose() {
    MsgDispatcher::RemoveEventListener(GameEvent::CHANGE_SELECR, On<&head_Item::OnChangeSelect>(this));
    ClickedItem::Dispose();
}

Select_UI::Select_UI() {
    OpenAnim = EUIAnim::ScaleIn;
    CloseAnim = EUIAnim::ScaleOut;
}

void Select_UI::InitializeLater() {
    for (const auto& row : CharacterModelConfigManager::Instance().GetCharacterModelList(true)) {
        const auto head = New<head_Item>();
        head->Instantiate(Get("head_Item"), Get("Content"));
        head->SetData(*row);
        Head_item_List.push_back(head);
    }
    MsgDispatcher::SendMessage(GameEvent::CHANGE_SELECR, {GameControl::I()->ModelIndex});
    static constexpr Click<Select_UI> clicks[] = {{"BtnClose", &Select_UI::Close}, {"Ok_Btn", &Select_UI::Confirm}};
    BindClicks(this, clicks);
}

void Select_UI::Close() {
    Get("ImgMask")->SetActive(false);
    CloseSelf();
}

// The curtains close this screen and the home screen below it.
void Select_UI::Confirm() { GameControl::I()->GotoMakeup(false); }

void Select_UI::Dispose() {
    UIExtension::Dispose(Head_item_List);
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
