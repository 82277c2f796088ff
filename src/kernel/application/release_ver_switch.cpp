#include "kernel/release_ver_switch.h"

#include "engine/scene_object.h"
#include "kernel/global_data.h"

namespace GameFrame {

DEFINE_TYPE(ReleaseVerSwitch)

void ReleaseVerSwitch::OnStart() {
    if (GlobalData::IsReleaseVersion()) sceneObject->SetActive(false);
}

} // namespace GameFrame
