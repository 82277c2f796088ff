#include "game/start/roll_call.h"

#include "game/base/tip_control.h"
#include "game/play/game_control.h"
#include "game/play/interstitial_rules.h"
#include "game/start/tesr_c.h"

namespace Velmira2 {

std::vector<Ptr<GameFrame::IControl>> LogicControls() {
    return {TesrC::I(), GameControl::I(), BannerManager::I(), TipControl::I()};
}

} // namespace Velmira2
