#include "play/manicure/rubbing_hint.h"

namespace Velmira2 {

DEFINE_TYPE(RubbingHint)

void RubbingHint::HoldBrush(const Pixels& polish) {
    if (!polish.width) return;
    const Pixel ground = polish.At(0, polish.height / 2); // no star lies at the edge
    Hold(true, {float(ground.r) / 255, float(ground.g) / 255, float(ground.b) / 255});
}

void RubbingHint::HoldSponge() { Hold(false, {}); }

void RubbingHint::Hold(bool isBrush, Color color) {
    Brush->SetActive(isBrush);
    Sponge->SetActive(!isBrush);
    for (auto& image : Polished) image->color = {color.r, color.g, color.b, image->color.a};
}

} // namespace Velmira2
