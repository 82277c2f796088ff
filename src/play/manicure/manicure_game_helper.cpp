#include "play/manicure/manicure_game_helper.h"

#include "game/base/game_screens.h"
#include "game/play/game_helper.h"
#include "services/ads_manager.h"

namespace Velmira2 {

using VexSDK::AdsManager;

bool ManicureGameHelper::IsDesignMode() { return GameHelper::IsDesignMode(); }

void ManicureGameHelper::SetBannerVisibile(bool isVisible) {
    GameHelper::SetBannerVisibile(isVisible);
    if (GameHelper::NoAds() || !isVisible)
        GameScreens::Close("BannerUI");
    else if (AdsManager::GetBannerSizeScale(1) > 0)
        GameScreens::Open("BannerUI");
}

namespace {

struct PictureNames {
    ManicureType type;
    const char *icon, *texture;
};
constexpr PictureNames Pictures[] = {
    {ManicureType::BrushOil, "Manicure/oil", "Manicure/polish"},
    {ManicureType::NailForm, "Manicure/mj_icon_xz", "Manicure/nail"},
    {ManicureType::Stickers, "Manicure/stickers", "Manicure/stickers"},
    {ManicureType::Diamond, "Manicure/diamond", "Manicure/diamond"},
    {ManicureType::WholeOil, "Manicure/pattern_icon", "Manicure/nail_product"},
    {ManicureType::Diy, "Manicure/baseshape", "Manicure/baseshape"},
    {ManicureType::Hand, "", "Manicure/hand"},
    {ManicureType::Finger, "", "Manicure/finger"},
};

std::string NameOf(ManicureType type, const char* PictureNames::* kind) {
    for (auto& names : Pictures) {
        if (names.type == type) return names.*kind;
    }
    return "";
}

} // namespace

std::string ManicureGameHelper::GetManicureItemIconName(ManicureType type) { return NameOf(type, &PictureNames::icon); }
std::string ManicureGameHelper::GetManicureItemTextureName(ManicureType type) {
    return NameOf(type, &PictureNames::texture);
}

} // namespace Velmira2
