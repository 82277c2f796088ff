#include "screens/christmas/chirstmas_reward_ui.h"

#include "game/base/button_clicks.h"
#include "game/play/game_control.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(GetRewardItem)
DEFINE_TYPE(ChirstmasRewardUI)

void GetRewardItem::SetData(const std::string& icon) {
    UIExtension::SetSprite(Get<Image>("RewardImg"), icon, "christmas", true);
}

ChirstmasRewardUI::ChirstmasRewardUI() {
    OpenAnim = EUIAnim::ScaleIn;
    CloseAnim = EUIAnim::ScaleOut;
}

void ChirstmasRewardUI::InitializeLater() {
    static constexpr Click<ChirstmasRewardUI> clicks[] = {{"ImgMask", &ChirstmasRewardUI::CloseSelf}};
    BindClicks(this, clicks);
    hearsAfter = 1.3; // the parcel opens: the gifts are shown once
    pause = DoubleTap;
    TakeTapsSoon(); // a second tap on what opened the tree must not close it unseen
    BuildGiftList();
    Get("StartEffect")->SetActive(true);
    SpinTitleLight();
}

void ChirstmasRewardUI::BuildGiftList() {
    for (auto& icon : GetArg<std::vector<std::string>>(0)) {
        const auto cell = New<GetRewardItem>();
        cell->Instantiate(Get<UIOutlet>("GetRewardItem"), Get("GetRewardContent"));
        cell->SetData(icon);
        giftItems.push_back(cell);
    }
    // Several share the place of one.
    const auto place = Get("GetRewardContent");
    const float needed = Get("GetRewardItem")->GetRect().width * float(giftItems.size());
    const float scale = std::min(1.0f, place->GetRect().width / std::max(needed, 1.0f));
    place->SetLocalScale({scale, scale, 1});
}

void ChirstmasRewardUI::SpinTitleLight() {
    titleLight = Tweens::Rotate(Get("TitleBgLightImg"), {0, 0, 360}, 6, Turn::Relative);
    titleLight.SetEase(Ease::Linear).SetLoops(-1);
}

void ChirstmasRewardUI::CloseSelf() {
    GameControl::I()->activityModel->OnSave(); // seen: they don't come again, even after a kill
    BaseUI::CloseSelf();
}

void ChirstmasRewardUI::Dispose() {
    titleLight.Kill();
    UIExtension::Dispose(giftItems);
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
