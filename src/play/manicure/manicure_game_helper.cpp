#include "play/manicure/manicure_game_helper.h"

#include "game/base/game_screens.h"
#include "services/ads_manager.h"

namespace Velmira2 {

using VexSDK::AdsManager;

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

std::string NameOf(ManicureType type, const char* PictureNames::*kind) {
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

// Copies of textures

namespace {

Ptr<Texture> Opaque(Pixels picture) {
    for (auto& pixel : picture.data) pixel.a = 255;
    return New<Texture>(std::move(picture));
}

} // namespace

Ptr<Texture> ManicureGameHelper::PhotoTextureOutput() {
    return Opaque(photoCameraObject->GetComponent<Camera>()->target->Read());
}

Ptr<Texture> ManicureGameHelper::TextureToTexture2D(const Ptr<Texture>& texture) {
    return New<Texture>(texture->GetPixels());
}

Ptr<Texture> ManicureGameHelper::ScaleTexture2dCutOut(const Ptr<Texture>& texture, int width, int height, int offsetX,
                                                      int offsetY) {
    return Opaque(texture->ReadRect(offsetX + texture->Width() / 2 - width / 2,
                                    offsetY + texture->Height() / 2 - height / 2, width, height));
}

} // namespace Velmira2
