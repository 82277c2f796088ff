#pragma once
// Small moving sprites: sparkles, drops, bubbles, snips of hair. Lengths are in the units of the object that they are
// on.

#include "engine/drawing/graphic.h"

namespace Engine {

class ParticleSystem : public Drawable {
public:
    SHARED_TYPE(ParticleSystem, Drawable, sprite, playOnCreate, loop, duration, rate, burst, lifetime, speed, size,
                endSize, angle, spread, area, gravity, spin, startColor, endColor, sortingLayer, order, unscaled,
                isLocal, maxCount)
    Ptr<Sprite> sprite;
    bool playOnCreate = true, loop = true, unscaled = false;
    bool isLocal = true;                                      // they move along with their object
    float duration = 1;                                       // of one emission
    float rate = 10;                                          // a second
    int burst = 0;                                            // at once at the start
    int maxCount = 200;                                       // at a time
    Vec2 lifetime{1, 1}, speed{1, 1}, size{0.2f, 0.2f}, spin; // from, to; spin in degrees a second
    float endSize = 1;                                        // fraction of the size at the end of its life
    float angle = 90, spread = 30;                            // degrees: where to, and how wide the fan is
    Vec2 area;                                                // where they begin: a rectangle around the object
    Vec2 gravity;
    Color startColor, endColor{1, 1, 1, 0};
    std::string sortingLayer = "Default";
    int order = 0;

    void Play(); // from the start; those that live go on
    void Stop(); // no new ones; those that live go on
    void Clear();
    void Emit(int count);
    bool IsPlaying() const { return isPlaying; }
    int Count() const { return int(particles.size()); }

    void OnEnable() override;
    void Move(); // in the tween phase
    void Draw(Painter& painter) override;
    bool HasOwnSorting() const override { return true; }
    std::pair<std::string, int> OwnSorting() const override { return {sortingLayer, order}; }

private:
    struct Particle {
        Vec2 position, velocity;
        float age = 0, life = 1, size = 1, rotation = 0, spin = 0;
        Color color; // at its start
    };
    void EmitDue(float seconds);
    std::vector<Particle> particles;
    float time = 0, owed = 0;
    bool isPlaying = false;
};

} // namespace Engine
