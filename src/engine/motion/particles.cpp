/*
 * Simulates particles and draws them as one mesh of quads. Move ages and shifts those that live,
 * removes the expired ones and then emits what is due. New particles come from Emit, in the space
 * of the object when isLocal is set and otherwise in that of the world. Move and Draw go by the
 * same flag, so it has to stay as it is while particles live.
 */
#include "engine/motion/particles.h"

#include "engine/motion/motion.h"
#include "engine/motion/rest.h"
#include "engine/system/random.h"
#include "engine/system/time.h"

#include <numbers>

namespace Engine {

namespace {

// Indices have 16 bits and a particle takes 4 corners, so 16384 particles fit.
constexpr int Most = 65536 / 4; // corners that a mesh can number

auto& Systems() {
    static auto& all = *new Movers<ParticleSystem>;
    return all;
}

float Within(Vec2 range) { return Random::Range(range.x, range.y); }

Vec2 Toward(float degrees) {
    const float radians = degrees * std::numbers::pi_v<float> / 180;
    return {std::cos(radians), std::sin(radians)};
}

// The longer side is 1.
Vec2 Proportions(const Ptr<Sprite>& sprite) {
    if (!sprite) return {1, 1};
    // A sprite of 200 by 100 gives 1 and 0.5; one without any size counts as a square, which
    // avoids dividing by 0.
    const Vec2 size = sprite->rect.Size();
    const float longer = std::max(size.x, size.y);
    return longer > 0 ? size / longer : Vec2{1, 1};
}

} // namespace

void MoveParticles() { Systems().Move(); }

void ParticleSystem::OnEnable() {
    Systems().Add(this);
    // Play keeps living particles, so those from before the object was disabled have to go first.
    Clear();
    if (playOnCreate) Play();
}

void ParticleSystem::Play() {
    isPlaying = true;
    time = owed = 0;
    Emit(burst);
}

void ParticleSystem::Stop() { isPlaying = false; }
void ParticleSystem::Clear() { particles.clear(); }

void ParticleSystem::Emit(int count) {
    // With 195 living of at most 200, a request for 10 gives 5. When it is full the count is 0 or
    // less and the loop doesn't run.
    count = std::min(count, std::min(maxCount, Most) - Count());
    const Matrix place = isLocal ? Matrix() : sceneObject->ToWorld();
    // Particles in the world don't get the object's scale when drawn, so their size takes it on at
    // birth, from the length of a unit vector; place does the same for the velocity.
    const float scale = isLocal ? 1 : place.Direction({0, 1}).Length();
    for (int i = 0; i < count; ++i) {
        Particle p;
        p.position = place.Point({Random::Range(-area.x, area.x) / 2, Random::Range(-area.y, area.y) / 2});
        p.velocity = place.Direction(Toward(angle + Random::Range(-spread, spread) / 2) * Within(speed));
        p.life = Within(lifetime);
        p.size = Within(size) * scale;
        p.spin = Within(spin);
        // Those that don't spin stay upright.
        if (p.spin != 0) p.rotation = Random::Range(0.0f, 360.0f);
        p.color = startColor;
        particles.push_back(p);
    }
}

void ParticleSystem::Move() {
    // Only a loop that still emits stands still; after Stop, or without a loop, the living ones go
    // on to their end.
    if (loop && isPlaying && IsAtRest(*sceneObject)) return;
    const float seconds = unscaled ? Time::UnscaledDelta() : Time::Delta();
    const Vec2 pull = isLocal ? gravity : Vec2(sceneObject->ToWorld().Direction(gravity));
    for (auto& p : particles) {
        p.age += seconds;
        p.velocity += pull * seconds;
        p.position += p.velocity * seconds;
        p.rotation += p.spin * seconds;
    }
    std::erase_if(particles, [](auto& p) { return p.age >= p.life; });
    // Emitting comes last, so places freed in this frame can be filled, and new particles are
    // first drawn at age 0.
    if (isPlaying) EmitDue(seconds);
}

void ParticleSystem::EmitDue(float seconds) {
    const float left = std::max(duration - time, 0.0f);
    // Fractions carry over: at a rate of 10 and 0.016 seconds a frame, 0.16 are owed each time,
    // and the seventh frame emits one and keeps 0.12. Without a loop only the time left counts,
    // 0.05 of a 0.1 step that starts at 0.95 of 1.
    owed += rate * (loop ? seconds : std::min(seconds, left));
    const float due = std::floor(owed);
    owed -= due;
    // Limited before the conversion, since a float too large for an int has no defined result.
    Emit(int(std::min(due, float(Most))));
    time += seconds;
    if (time < duration) return;
    if (!loop) return Stop();
    // The rest of the step counts for the next round, which opens with its own burst.
    time = duration > 0 ? std::fmod(time, duration) : 0;
    Emit(burst);
}

void ParticleSystem::Draw(Painter& painter) {
    if (sprite && !sprite->texture) return; // its atlas is still to come
    const Vec2 shape = Proportions(sprite) / 2;
    const Rect uv = sprite ? sprite->Uv() : Rect{0, 0, 1, 1};
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    vertices.reserve(particles.size() * 4);
    indices.reserve(particles.size() * 6);
    for (auto& p : particles) {
        const float part = p.age / p.life, length = p.size * Lerp(1, endSize, part);
        const uint32_t color = Pack(Lerp(p.color, endColor, part));
        const Vec2 right = Toward(p.rotation), up{-right.y, right.x};
        const Vec2 x = right * (shape.x * length), y = up * (shape.y * length);
        // Emit keeps the count within Most, so the highest corner is 65535 and fits.
        const auto first = uint16_t(vertices.size());
        vertices.push_back({p.position - x - y, color, uv.Min()});
        vertices.push_back({p.position - x + y, color, {uv.x, uv.y + uv.height}});
        vertices.push_back({p.position + x + y, color, uv.Max()});
        vertices.push_back({p.position + x - y, color, {uv.x + uv.width, uv.y}});
        // Two triangles that share the diagonal from corner 0 to corner 2.
        for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(uint16_t(first + corner));
    }
    painter.Mesh(isLocal ? sceneObject->ToWorld() : Matrix(), vertices, indices, sprite ? sprite->texture : nullptr);
}

} // namespace Engine
