#include "screens/album/kept_photo.h"

#include "engine/widgets/widgets.h"
#include "game/play/photo_control.h"

namespace Velmira2::UI::MainMenu {

namespace {

bool IsInSight(const SceneObject& cell) {
    const auto list = cell.GetComponentAbove<ScrollView>();
    if (!list) return true;
    const Rect view = list->sceneObject->GetRect();
    const float middle = list->sceneObject->PointToLocal(cell.Position()).y, half = cell.GetRect().height / 2;
    return middle + half > view.y && middle - half < view.y + view.height;
}

} // namespace

Task<void> ShowInSight(Ref<SceneObject> cell, Ref<Image> image, std::string photo) {
    co_await EndOfFrame(); // from then on it lies in its place
    co_await Until([cell] { return !cell || IsInSight(*cell); });
    if (!cell) co_return;
    const auto picture = co_await PhotoControl::I()->LoadSmallPhoto(photo);
    if (!cell) co_return;
    image->sprite = picture;
    cell->SetActive(bool(picture));
}

Task<void> ShowLarge(Ref<Image> view, Ptr<Sprite> small, std::string photo) {
    view->sprite = small;
    const auto whole = co_await PhotoControl::I()->LoadWholePhoto(photo);
    if (whole && view && view->sprite == small) view->sprite = whole;
}

} // namespace Velmira2::UI::MainMenu
