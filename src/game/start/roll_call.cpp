#include "game/roll_call.h"

#include "game/game_control.h"
#include "game/interstitial_rules.h"
#include "game/tesr_c.h"
#include "game/tip_control.h"

namespace Velmira2 {

std::vector<Ptr<GameFrame::IControl>> LogicControls() {
    return {TesrC::I(), GameControl::I(), BannerManager::I(), TipControl::I()};
}

} // namespace Velmira2
