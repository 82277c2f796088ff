#pragma once
// Tables that a layout hands to code: nodes by a name of their own, and atlases that stay loaded.

#include "engine/drawing/texture.h"
#include "engine/scene/scene_object.h"

namespace Velmira2::UI {

struct ModelOutletInfo {
    std::string NodeName;
    Ref<SceneObject> transform;
    RECORD(ModelOutletInfo, NodeName, transform)
};

class ModelOutlet : public Component {
public:
    SHARED_TYPE(ModelOutlet, Component, OutletInfos)
    std::vector<ModelOutletInfo> OutletInfos;

    Ref<SceneObject> GetNode(const std::string& name); // absent when the table has none of that name
    template <class T> Ref<T> GetComponent(const std::string& name) {
        const auto node = GetNode(name);
        return node ? node->GetComponent<T>() : Ref<T>();
    }
    const OrderedMap<std::string, Ref<SceneObject>>& dicOutletInfo(); // built at first use

private:
    std::optional<OrderedMap<std::string, Ref<SceneObject>>> nodeTable;
};

// Keeps its atlases for as long as its object lives.
class SpriteAtlasList : public Component {
public:
    SHARED_TYPE(SpriteAtlasList, Component, AtlasList)
    std::vector<Ptr<SpriteAtlas>> AtlasList;
};

} // namespace Velmira2::UI
