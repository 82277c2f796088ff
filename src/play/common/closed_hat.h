#pragma once
// A hat that covers the whole head: what stands up from her hair is hidden while she wears it.

#include "engine/scene/scene_object.h"

namespace Velmira2 {

class ClosedHat : public Component {
public:
    SHARED_TYPE(ClosedHat, Component, hides)
    std::vector<Ref<SceneObject>> hides;
    void OnEnable() override { Show(false); }
    void OnDisable() override { Show(true); }

private:
    void Show(bool isShown) const;
};

} // namespace Velmira2
