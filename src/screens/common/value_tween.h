#pragma once
// Moves three numbers from one value to another for whoever listens; layouts end a peeled mask with it.

#include "engine/base/value.h"
#include "engine/scene/scene_object.h"

namespace Velmira2::UI {

class Tween : public Component {
public:
    SHARED_TYPE(Tween, Component)
    using Update = std::function<void(Vec3)>;
    // Starts it on the target, anew when it is under way. The answer is always zero: the values come by the callback.
    static Vec3 ValueTo(Ref<SceneObject> target, bool sendFinishEvent, Update onUpdate, Action onComplete, Vec3 from,
                        Vec3 to, float duration);
    void OnUpdate() override;

private:
    Vec3 Eased() const;

    Vec3 from, to;
    float duration = 0, elapsed = 0;
    bool sendFinishEvent = false, running = false;
    Update onUpdate;
    Action onComplete;
};

} // namespace Velmira2::UI
