#include "kernel/application/release_ver_switch.h"

#include "engine/scene/scene_object.h"
#include "kernel/saving/global_data.h"

namespace GameFrame {

DEFINE_TYPE(ReleaseVerSwitch)

void ReleaseVerSwitch::OnStart() {
    if (GlobalData::IsReleaseVersion()) sceneObject->SetActive(false);
}

} // namespace GameFrame
