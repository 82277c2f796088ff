#include "presentation/effects/effects.h"

#include "engine/drawing/graphic.h"
#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/effects/effect_module.h"
#include "resources/res_pipeline.h"

namespace GameFrame {

DEFINE_TYPE(BaseEffect)
DEFINE_TYPE(UIEffect)
DEFINE_TYPE(FlyEffect)
DEFINE_TYPE(LineEffect)

namespace {

int NextId() {
    static int last = 0;
    return ++last;
}

// Turns the up axis onto the direction, in the screen's plane.
Quat UpTo(Vec3 direction) {
    return Quat::AngleAxis(std::atan2(-direction.x, direction.y) * 180 / float(M_PI), {0, 0, 1});
}

} // namespace

BaseEffect::BaseEffect(EffectData row, Place place)
    : UID(NextId()), Config(std::move(row)), m_place(std::move(place)) {}
BaseEffect::BaseEffect(Ref<SceneObject> parent) : UID(0), m_place{{}, {}, parent} {}

std::string BaseEffect::getEffectFolder() const {
    static constexpr const char* folders[] = {"UI/", "Fly/", "Line/", "Scene/"};
    return unsigned(Config.type) < std::size(folders) ? folders[Config.type] : "";
}

// Loading

void BaseEffect::Start() { Run(); }

Task<void> BaseEffect::Run() {
    const Ptr<BaseEffect> self(this);
    Load();
    co_await Await();
    Play();
}

Task<void> BaseEffect::Load() {
    const Ptr<BaseEffect> self(this);
    m_IsLoad = false;
    const auto object = co_await ResPipeline::LoadCopy("Effect/" + getEffectFolder() + Config.res);
    if (!object) co_return; // unloaded until it is stopped
    if (m_isDispose) {
        SceneObject::Destroy(object);
        co_return;
    }
    gameObject = object;
    object->SetParent(m_place.parent);
    object->SetLocalPosition(m_place.pos);
    object->SetLocalEuler(m_place.rot);
    SetComponent();
    m_IsLoad = true;
}

Task<void> BaseEffect::Await() {
    const Ptr<BaseEffect> self(this);
    co_await Until([this] { return m_IsLoad || m_isDispose; });
}

// Sorting

void BaseEffect::SetComponent() {
    if (!m_place.autoSort || !gameObject) return;
    if (m_sortingOrder == EffectModule::AboveCanvas) {
        if (auto canvas = gameObject->GetComponentAbove<Canvas>()) {
            m_sortingLayerName = canvas->sortingLayer;
            m_sortingOrder = canvas->sortingOrder + 1;
        }
        SetOrder(m_sortingLayerName, m_sortingOrder);
    } else if (m_sortingPending) {
        SetOrder(m_sortingLayerName, m_sortingOrder);
    }
}

void BaseEffect::SetOrder(const std::string& layerName, int order) {
    m_sortingLayerName = layerName;
    m_sortingOrder = order;
    m_sortingPending = !gameObject;
    if (!gameObject) return;
    auto sort = [&](auto renderers) {
        for (auto& renderer : renderers) {
            renderer->sortingLayer = layerName;
            renderer->order = order;
        }
    };
    sort(gameObject->GetComponentsBelow<SpriteRenderer>());
    sort(gameObject->GetComponentsBelow<ParticleSystem>());
    for (auto& canvas : gameObject->GetComponentsBelow<Canvas>()) {
        canvas->sortingLayer = layerName;
        canvas->sortingOrder += order;
    }
}

// Playing

void BaseEffect::Play() {
    if (!gameObject) return End();
    gameObject->SetActive(m_isActive);
    if (Config.duration > 0) EndAfter(Config.duration);
}

Task<void> BaseEffect::EndAfter(double seconds) {
    const Ptr<BaseEffect> self(this);
    co_await Seconds(seconds);
    if (!m_isDispose) End();
}

void BaseEffect::End() {
    const Ptr<BaseEffect> self(this);
    Dispose();
    if (onComplete) onComplete(self);
}

void BaseEffect::Dispose() {
    m_isDispose = true;
    SceneObject::Destroy(gameObject);
}

void BaseEffect::SetActive(bool isActive) {
    m_isActive = isActive;
    if (gameObject) gameObject->SetActive(isActive);
}

void BaseEffect::SetPosition(Vec3 local) {
    m_place.pos = local;
    if (gameObject) gameObject->SetLocalPosition(local);
}

Task<void> BaseEffect::SetWorldPosition(Vec3 world) {
    const Ptr<BaseEffect> self(this);
    co_await Until([this] { return gameObject || m_isDispose; });
    if (gameObject) gameObject->SetPosition(world);
}

void FlyEffect::Play() {
    if (!gameObject) return End();
    gameObject->SetActive(m_isActive);
    gameObject->SetRotation(UpTo(m_targetPos - gameObject->Position()));
    Tweens::Move(gameObject, m_targetPos, m_flyTime).OnComplete([self = Ptr<FlyEffect>(this)] { self->End(); });
}

void LineEffect::Play() {
    BaseEffect::Play();
    if (!gameObject) return;
    auto module = GameFrameEntry::GetModule<EffectModule>();
    const Vec2 line = module->WorldToRectLocalPoint(m_endPos) - module->WorldToRectLocalPoint(m_startPos);
    const Vec3 scale = gameObject->LocalScale();
    gameObject->SetRotation(UpTo(m_endPos - m_startPos));
    gameObject->SetLocalScale({scale.x, line.Length() / 256, scale.z});
    gameObject->SetPosition(m_startPos);
}

} // namespace GameFrame
