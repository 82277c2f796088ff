#include "game/start/start_game.h"

#include "engine/content/scenes.h"
#include "engine/drawing/canvas.h"
#include "engine/system/log.h"
#include "game/base/app_info.h"
#include "host/stand_in.h"
#include "kernel/application/missing_files.h"
#include "kernel/saving/global_data.h"
#include "presentation/presentation_services.h"
#include "sdk/sdk_services.h"
#include "services/account_services.h"

namespace Velmira2 {

using namespace GameFrame;

void StartGame() {
    SortingLayers::Set({"Default", "UIMain", "UIWindow", "UIPopup", "UITip", "UIAlert", "UIStory", "UIMessage", "Top"});
    Host::InstallStandIn();
    VexSDK::InstallSdk();
    VexSDK::InstallAccount();
    InstallPresentation();
    APPInfo::InitializeApp();
    Engine::Log::PrintInfos(!GlobalData::IsReleaseVersion());
    const bool isThere = Guard("the start scene", [] { Scenes::LoadNow("MineGameMain"); });
    if (!isThere) return EndForMissingFiles();
    APPInfo::ShowAppBuildVersion();
}

} // namespace Velmira2
