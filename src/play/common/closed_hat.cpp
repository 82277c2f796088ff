#include "play/common/closed_hat.h"

namespace Velmira2 {

DEFINE_TYPE(ClosedHat)

void ClosedHat::Show(bool isShown) const {
    for (auto& part : hides) {
        if (part) part->SetActive(isShown);
    }
}

} // namespace Velmira2
