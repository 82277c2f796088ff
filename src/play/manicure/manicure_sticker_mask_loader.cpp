#include "play/manicure/manicure_sticker_mask_loader.h"

#include "play/manicure/manicure_game_control.h"
#include "resources/bundles/res_load_helper.h"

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
    ResLoadHelper::LoadTexture("Manicure/nail" + form + form + ".png", [self = Ref<ManicureStickerMaskLoader>(this),
                                                                        asked = ++requests](Ptr<ResourcesInfo> info) {
        const auto outline = info ? info->LoadSprite() : nullptr;
        if (!self || !outline || asked != self->requests) return;
        self->image->sprite = outline;
        self->image->SetNativeSize();
        ManicureGameEvent::REFRESH_SICKERS_STATE.Send();
    });
}

} // namespace Velmira2
