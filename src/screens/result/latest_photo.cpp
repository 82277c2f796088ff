#include "screens/result/latest_photo.h"

#include "engine/widgets/widgets.h"
#include "game/play/photo_control.h"

namespace Velmira2::UI::MainMenu {

void ShowLatestPhoto(const GameFrame::BaseUI& screen) {
    const auto photo = screen.Get<Image>("ImgAvatar");
    if (const auto latest = PhotoControl::I()->CurSprite) photo->sprite = latest;
    const float scale = screen.GetArg<float>(0);
    if (scale == 0) return;
    const auto place = photo->sceneObject;
    place->SetLocalScale({scale, scale, scale});
    place->SetAnchoredPosition({place->AnchoredPosition().x, float(screen.GetArg<int>(1))});
}

} // namespace Velmira2::UI::MainMenu
