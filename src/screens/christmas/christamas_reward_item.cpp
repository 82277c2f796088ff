#include "screens/christmas/christamas_reward_item.h"

#include "engine/motion/animation.h"
#include "game/base/button_clicks.h"
#include "game/base/tip_control.h"
#include "game/play/game_control.h"
#include "play/manicure/manicure_game_control.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ChristamasRewardItem)

void ChristamasRewardItem::InitializeLater() {
    ClickedItem::InitializeLater();
    UIExtension::AddClick(Get<Button>("BtnJump"), [this] {
        PlayClickSound();
        JumpToGiftStep();
    });
}

void ChristamasRewardItem::SetData(const ChristmasSystemConfig& row, bool isLocked) {
    gift = row;
    Get<Text>("ScoreTxt")->text = std::to_string(row.Score);
    UIExtension::SetSprite(Get<Image>("RewardImg"), row.GiftIcon, "christmas", true);
    UIExtension::SetSprite(Get<Image>("Parcel"), row.GiftIcon + "_parcel", "christmas");
    UIExtension::SetSprite(Get<Image>("Guest"), row.GiftIcon + "_worn", "christmas");
    UIExtension::SetGray(Get("Bauble"), isLocked);
    Get("LockBg")->SetActive(isLocked);
    Get("BtnJump")->SetActive(!isLocked);
}

void ChristamasRewardItem::ShowAsNext() { Get<Animator>("Gift")->Play("next"); }

// The game itself asks before it begins a finished look anew.
void ChristamasRewardItem::JumpToGiftStep() {
    const auto game = GameControl::I();
    if (!game->IsInvited(gift.ModelIndex) || !game->CharacterIsUnlock(gift.ModelIndex))
        return TipControl::I()->ShowTip("Character.UnlockTips");
    const auto choose = [&] { game->ModelIndex = gift.ModelIndex; };
    switch (CharacterMakeupProgress(gift.JumpStepNum)) {
    case CharacterMakeupProgress::Makeup:
        choose();
        return game->GotoMakeup(false);
    case CharacterMakeupProgress::Dressup:
        choose();
        game->GotoDressup();
        return;
    case CharacterMakeupProgress::Manicure:
        choose();
        return ManicureGameControl::I()->StartManicure();
    }
}

} // namespace Velmira2::UI::MainMenu
