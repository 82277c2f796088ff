#include "screens/common/layout_tables.h"

#include "engine/system/log.h"

namespace Velmira2::UI {

DEFINE_TYPE(ModelOutlet)
DEFINE_TYPE(SpriteAtlasList)

const OrderedMap<std::string, Ref<SceneObject>>& ModelOutlet::dicOutletInfo() {
    if (nodeTable) return *nodeTable;
    nodeTable.emplace();
    for (auto& info : OutletInfos) {
        if (nodeTable->emplace(info.NodeName, info.transform).second) continue;
        // The layout is wrong: what stands behind the repeated name is left out, so that it is noticed.
        Log::Error("node named twice in " + sceneObject->name + ": " + info.NodeName);
        break;
    }
    return *nodeTable;
}

Ref<SceneObject> ModelOutlet::GetNode(const std::string& name) {
    const auto& nodes = dicOutletInfo();
    const auto found = nodes.find(name);
    return found == nodes.end() ? nullptr : found->second;
}

} // namespace Velmira2::UI
