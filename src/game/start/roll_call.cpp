#include "game/start/roll_call.h"

#include "game/base/tip_control.h"
#include "game/play/game_control.h"
#include "game/play/interstitial_rules.h"
#include "game/play/photo_control.h"
#include "game/start/tesr_c.h"

namespace Velmira2 {

namespace {

auto& Joined() {
    static auto& joined = *new std::vector<Ptr<GameFrame::IControl> (*)()>;
    return joined;
}

} // namespace

bool JoinRollCall(Ptr<GameFrame::IControl> (*control)()) {
    Joined().push_back(control);
    return true;
}

std::vector<Ptr<GameFrame::IControl>> LogicControls() {
    std::vector<Ptr<GameFrame::IControl>> controls{TesrC::I(), GameControl::I()};
    for (auto* joined : Joined()) controls.push_back(joined());
    controls.insert(controls.end(), {PhotoControl::I(), BannerManager::I(), TipControl::I()});
    return controls;
}

} // namespace Velmira2
