#pragma once
// An effect that is shown: loads its template, places and sorts it, plays and reports its end.

#include "engine/scene/scene_object.h"
#include "kernel/tools/config_read.h"

namespace GameFrame {

enum class EffectType { Normal, Fly, Line, Scene };

struct EffectData : BaseConfig {
    int id = 0, type = 0;
    std::string res;
    double duration = 0; // seconds; 0 and less: until it is closed. A flight takes its own time
    RECORD(EffectData, id, type, res, duration)
    int UniqueID() const { return id; }
};

class BaseEffect : public Counted {
public:
    SHARED_TYPE(BaseEffect, Counted)
    struct Place {
        Vec3 pos, rot; // local, the second in degrees
        Ref<SceneObject> parent;
        bool autoSort = true; // above the canvas that it stands on, unless an order is set
    };
    BaseEffect(EffectData row, Place place);
    explicit BaseEffect(Ref<SceneObject> parent); // without a number, and nothing to load

    const int UID;
    const EffectData Config;
    Ref<SceneObject> gameObject;                            // absent until it is loaded
    std::function<void(const Ptr<BaseEffect>&)> onComplete; // not called for one that is stopped while it plays

    virtual void Start();                                   // once, when it is complete
    virtual Task<void> Await();                             // until it is loaded or stopped
    void SetOrder(const std::string& layerName, int order); // canvases in it add the order to their own
    virtual void Dispose();
    void Stop() { Dispose(); }
    void SetActive(bool isActive);
    void SetPosition(Vec3 local);
    Task<void> SetWorldPosition(Vec3 world);

protected:
    virtual void Play();
    virtual void SetComponent();
    void End(); // of its own accord
    std::string getEffectFolder() const;

    Place m_place;
    bool m_isActive = true, m_isDispose = false;

private:
    Task<void> Load();
    Task<void> Run();
    Task<void> EndAfter(double seconds);

    bool m_IsLoad = true; // false while it loads
    bool m_sortingPending = false;
    int m_sortingOrder = -1; // the canvas's
    std::string m_sortingLayerName;
};

class UIEffect : public BaseEffect {
public:
    SHARED_TYPE(UIEffect, BaseEffect)
    using BaseEffect::BaseEffect;
};

// Flies to a point in the world.
class FlyEffect : public BaseEffect {
public:
    SHARED_TYPE(FlyEffect, BaseEffect)
    FlyEffect(EffectData row, Place place, Vec3 target, float flyTime)
        : BaseEffect(std::move(row), std::move(place)), m_targetPos(target), m_flyTime(flyTime) {}

protected:
    void Play() override;

private:
    Vec3 m_targetPos;
    float m_flyTime;
};

// Stretched between two points in the world. Its template is 256 units long, upwards.
class LineEffect : public BaseEffect {
public:
    SHARED_TYPE(LineEffect, BaseEffect)
    LineEffect(EffectData row, Place place, Vec3 start, Vec3 end)
        : BaseEffect(std::move(row), std::move(place)), m_endPos(end), m_startPos(start) {}

protected:
    void Play() override;

private:
    Vec3 m_endPos, m_startPos;
};

} // namespace GameFrame
