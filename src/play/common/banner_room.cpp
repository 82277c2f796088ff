#include "play/common/banner_room.h"

#include "game/play/game_helper.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/screens/ui_module.h"
#include "services/ads_manager.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

float RaiseAboveBanner(const BaseUI& screen, std::initializer_list<const char*> outlets, float gap) {
    constexpr int AtBottom = 1;
    const float share = GameHelper::NoAds() ? 0 : VexSDK::AdsManager::GetBannerSizeScale(AtBottom);
    if (share <= 0) return 0;
    const float rise = share * GameFrameEntry::GetModule<UIModule>()->canvas->GetRect().height + gap;
    for (auto* outlet : outlets) {
        const auto widget = screen.Get(outlet);
        widget->SetAnchoredPosition(widget->AnchoredPosition() + Vec2{0, rise});
    }
    return rise;
}

} // namespace Velmira2::UI::MainMenu
