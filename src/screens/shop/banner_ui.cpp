#include "screens/shop/banner_ui.h"

#include "engine/system/application.h"
#include "services/ads_manager.h"

namespace Velmira2::UI::MainMenu {

DEFINE_TYPE(BannerUI)

void BannerUI::InitializeLater() {
    constexpr int AtBottom = 1;
    constexpr float Edge = 40; // seen above the banner
    const float scale = VexSDK::AdsManager::GetBannerSizeScale(AtBottom);
    if (scale <= 0) return;
    const Rect screen = gameObject->GetRect();
    const float width = std::max(screen.width, Application::ScreenSize().x); // a small window has wide units
    Get("ImgBg")->SetSizeDelta({width, scale * screen.height + Edge});
}

} // namespace Velmira2::UI::MainMenu
