#include "kernel/saving/global_data.h"

#include "kernel/events/msg_dispatcher.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/services.h"

namespace GameFrame {

void GlobalData::SetLoginUserID(const std::string& id) {
    Services::Sdk().ReportUserIdChanged(LoginUserID(), id);
    UserDataPrefs::SetString(UserDataKey::LoginUserID, id);
}

bool GlobalData::IsReleaseVersion() { return AppSetting::IsVersionPackage || !Services::Sdk().IsDebugVersion(); }
int GlobalData::InstallDay() { return Services::Sdk().DaysByFirstLaunch(); }
bool GlobalData::ActiveVideoBtn() { return Services::Sdk().GetSDKOpenFunctionState(SDKOpenFunction::AdsVideo, false); }
bool GlobalData::IsGamePause() { return GameFrameEntry::IsPauseGame(); }
void GlobalData::PauseGame(bool pause) { GameFrameEntry::PauseGame(pause, true); }

void GlobalData::CheckNewDay() {
    const int today = InstallDay(), previous = Day();
    if (previous == today) return;
    SetDay(today);
    MsgDispatcher::SendMessage(GlobalEventType::GameEnterNewDay, {Day(), previous});
}

} // namespace GameFrame
