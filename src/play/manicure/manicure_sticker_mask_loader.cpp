#include "play/manicure/manicure_sticker_mask_loader.h"

#include "play/common/picture.h"
#include "play/manicure/manicure_game_control.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(ManicureStickerMaskLoader)

void ManicureStickerMaskLoader::OnCreate() {
    ManicureGameEvent::CHANGE_NAIL_FORM.Add(On<&ManicureStickerMaskLoader::LoadStickerMask>(this));
    LoadStickerMask(nullptr);
}

void ManicureStickerMaskLoader::OnDestroy() {
    ManicureGameEvent::CHANGE_NAIL_FORM.Remove(On<&ManicureStickerMaskLoader::LoadStickerMask>(this));
}

void ManicureStickerMaskLoader::LoadStickerMask(const Args&) {
    const std::string form = std::to_string(ManicureGameControl::I()->CurSelectNailForm);
    UI::MainMenu::Picture::Show(image->sceneObject, "Manicure/nail" + form + form + ".png",
                                [] { ManicureGameEvent::REFRESH_SICKERS_STATE.Send(); });
}

} // namespace Velmira2
