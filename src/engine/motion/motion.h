#pragma once
// What moves by itself, behind the per-frame calls of a frame: tweens, then animations, then particles.

#include "engine/scene/component.h"
#include "engine/system/log.h"

namespace Engine {

// The components of one kind that move now. They join when they are enabled and leave by themselves.
template <class T> class Movers {
public:
    void Add(Ref<T> mover) {
        if (std::find(all.begin(), all.end(), mover) == all.end()) all.push_back(mover);
    }
    void Move() {
        const size_t count = all.size();
        for (size_t i = 0; i < count; ++i) {
            const Ref<T> mover = all[i];
            if (mover && mover->IsActiveAndEnabled()) Guard(T::TypeInfo().Name(), [&] { mover->Move(); });
        }
        std::erase_if(all, [](auto& mover) { return !mover || !mover->IsActiveAndEnabled(); });
    }

private:
    std::vector<Ref<T>> all;
};

void MoveAnimations();
void MoveParticles();

} // namespace Engine
