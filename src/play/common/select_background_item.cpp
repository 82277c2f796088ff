#include "play/common/select_background_item.h"

#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/video_button.h"
#include "game/play/game_helper.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(SelectBackgroundItem)

void SelectBackgroundItem::InitializeLater() {
    UIExtension::AddClick(Get<Button>("MakeupIcon"), [this] { OnClickSelectBackgroundItem(); });
    const auto video = Get<Tools::UIVideoBtn>("BtnVideo");
    UIExtension::AddClick(video, PlayClickSound);
    video->AddVideoPlayCallBack([this](bool isWatched) {
        if (!isWatched) return;
        Get("BtnVideo")->SetActive(false);
        OnClickSelectBackgroundItem();
    });
}

void SelectBackgroundItem::OnClickSelectBackgroundItem() {
    PlayClickSound();
    ChoiceBackgroundId = backgroundId;
    onClick(*this);
}

// The default one differs with the game and the season.
void SelectBackgroundItem::SetSelectBackgroundItemConfig(const PhotoBgConfig& row, bool isWholeBody) {
    const bool isDefault = row.TextureName == "background_default_1";
    const bool hasVideos = !GameHelper::IsDesignMode() && GameHelper::IsHaveVideoAds;
    int variant = isWholeBody ? 2 : 1;
    if (hasVideos && ABTest::Get(&ABTestConfig::HalloweenDefaultBgOpen) == 1) {
        variant = 3;
    } else if (hasVideos && !isWholeBody && ABTest::IsOpenCristmasActivity()) {
        variant = 4;
    }
    backgroundId = row.ID;
    textureName = isDefault ? "background_default_" + std::to_string(variant) : row.TextureName;
    const std::string icon = isDefault ? "paizhao_bg_default_" + std::to_string(variant) : row.IconName;
    UIExtension::SetSprite(Get<Image>("MakeupIcon"), icon, UIAtlasName::UIAtlas_PhotoBackground);
    if (hasVideos) OfferVideo(row);
}

void SelectBackgroundItem::OfferVideo(const PhotoBgConfig& row) {
    constexpr int ByVideo = 1, UsualVideo = 1001;
    const auto video = Get<Tools::UIVideoBtn>("BtnVideo");
    const bool isLocked =
        !row.UnlockType.empty() && row.UnlockType[0].datas.size() > 1 && row.UnlockType[0].datas[0] == ByVideo;
    video->ResetVideoBtnData(isLocked ? row.UnlockType[0].datas[1] : UsualVideo);
    if (isLocked) video->sceneObject->SetActive(true);
}

} // namespace Velmira2::UI::MainMenu
