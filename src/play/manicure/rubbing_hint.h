#pragma once
// The glove that shows how to rub holds what was chosen: a brush in the colour of its polish, or the sponge.

#include "engine/drawing/graphic.h"

namespace Velmira2 {

class RubbingHint : public Component {
public:
    SHARED_TYPE(RubbingHint, Component, Brush, Sponge, Polished)
    Ref<SceneObject> Brush, Sponge;
    std::vector<Ref<Image>> Polished; // whatever wears the colour; how clear each is stays

    void HoldBrush(const Pixels& polish);
    void HoldSponge();

private:
    void Hold(bool isBrush, Color color);
};

} // namespace Velmira2
