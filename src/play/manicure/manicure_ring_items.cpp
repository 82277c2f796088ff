#include "play/manicure/manicure_ring_items.h"

#include "engine/motion/tween.h"
#include "game/base/button_clicks.h"
#include "game/base/video_button.h"
#include "game/play/game_helper.h"
#include "game/progress/config_lookups.h"
#include "play/common/picture.h"
#include "play/manicure/pop_in.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ManicureRingItem)
DEFINE_TYPE(WearRingItem)

namespace {
std::string RingTexture(const ManicureItemConfig& ring) {
    return "Manicure/ring" + std::to_string(ring.TextureIndex) + ".png";
}
} // namespace

void ManicureRingItem::InitializeLater() {
    const auto choose = [this] {
        if (onClick && ringConfig) onClick(*ringConfig);
    };
    UIExtension::AddClick(gameObject, [choose] {
        PlayClickSound();
        choose();
    });
    Get<Tools::UIVideoBtn>("BtnAD")->AddVideoPlayCallBack([this, choose](bool isWatched) {
        if (!isWatched) return;
        Get("BtnAD")->SetActive(false);
        choose();
    });
}

void ManicureRingItem::SetData(const ManicureItemConfig& row, int listIndex) {
    ringConfig = &row;
    Get("ImgSelectRect")->SetActive(false);
    gameObject->SetActive(true);
    const bool isLocked = ManicureUnlockType(row.UnlockCondition) == ManicureUnlockType::Video &&
                          !GameHelper::IsDesignMode() && GameHelper::IsHaveVideoAds;
    if (isLocked) Get<Tools::UIVideoBtn>("BtnAD")->ResetVideoBtnData(row.VideoID); // before it is shown
    Get("BtnAD")->SetActive(isLocked);
    const auto icon = Get<Image>("ImgIcon");
    icon->sceneObject->SetLocalScale({float(row.ScaleX), float(row.ScaleY), 0});
    Picture::Show(icon->sceneObject, RingTexture(row), nullptr, [cell = gameObject] {
        CLog::Error("美甲戒指配置错误，检查配置和纹理名字");
        cell->SetActive(false);
    });
    PopIn(gameObject, listIndex);
}

void ManicureRingItem::UpdateSelectRingItem(const ManicureItemConfig& chosen) {
    Get("ImgSelectRect")->SetActive(ringConfig && ringConfig->ID == chosen.ID);
}

void WearRingItem::SetData(const ManicureItemConfig& row) {
    gameObject->SetActive(true);
    const auto icon = Get<Image>("ImgIcon");
    icon->sceneObject->SetLocalScale({float(row.ScaleX), float(row.ScaleY), 0});
    Picture::Show(icon->sceneObject, RingTexture(row));
    Tweens::Scale(icon->sceneObject, 0.3f, 0.3f).From().SetEase(Ease::OutBack);
}

} // namespace Velmira2::UI::MainMenu
