#include "play/makeup/scratch/scratch_area_tip.h"

#include "engine/system/time.h"
#include "game/base/game_consts.h"
#include "kernel/tools/clog.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(ScratchAreaTip)

void ScratchAreaTip::OnUpdate() {
    if (timer >= 0.2f) {
        timer = 0;
        isFirst = !isFirst;
        SwapTipSprite();
    }
    timer += float(Time::Delta());
}

void ScratchAreaTip::SwapTipSprite() {
    CLog::Error("切换涂抹区域提示精灵");
    const auto image = sceneObject->GetComponent<Image>();
    image->kind = ImageKind::Tiled;
    UIExtension::SetSprite(image, isFirst ? "area_square_1" : "area_square_2", UIAtlasName::UIAtlas_Main);
}

} // namespace Velmira2
