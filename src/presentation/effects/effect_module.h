#pragma once
// Shows visual effects by the ids of the table "EffectConfig" and keeps the roots they stand under.

#include "kernel/modules/game_frame_module.h"
#include "presentation/effects/effects.h"
#include "presentation/lazy_table.h"

namespace GameFrame {

class EffectModule : public GameFrameModule {
public:
    SHARED_TYPE(EffectModule, GameFrameModule)
    int Priority() const override { return ModulePriority::EffectModule; }
    void OnModuleInit(const Args&) override { CompleteInit(); }
    void OnModuleStart() override {}
    void OnModuleUpdate(float, float) override {}
    void OnModuleShutdown() override;

    // Sorting orders with a meaning of their own. Any other applies with its layer, an index or -1 for "Top".
    static constexpr int AboveCanvas = -1, KeepSorting = -9999;

    // Each answers the number of the new effect, 0 when there is none. It ends by itself or lives until it is closed.
    int Show(int id, Ref<SceneObject> parent) { return Show(id, {}, parent, -1, AboveCanvas); }
    int Show(int id, Vec3 pos, Ref<SceneObject> parent, int layer, int order) {
        return Show(id, pos, {}, parent, layer, order);
    }
    int Show(int id, Vec3 pos, Vec3 rot, Ref<SceneObject> parent, int layer, int order) {
        return Show(id, pos, rot, {}, 0, parent, layer, order);
    }
    int Show(int id, Vec3 pos, Vec3 rot, Vec3 target, float flyTime, Ref<SceneObject> parent, int layer, int order);
    void Close(int effectId);
    void CloseAll();
    Ptr<BaseEffect> Get(int effectId) const;
    double GetEffectDuration(int effectId) const;

    // Local place and turn below the parent; the target, a point in the world, is where one flies or a line ends.
    Ptr<BaseEffect> CreateEffect(int id, Vec3 pos, Vec3 rot, Vec3 target, float flyTime, Ref<SceneObject> parent,
                                 int layer, int order);
    template <class T> Ptr<T> CreateEffect(int id, Vec3 pos, Vec3 rot, Vec3 target, float flyTime,
                                           Ref<SceneObject> parent, int layer, int order) {
        return CreateEffect(id, pos, rot, target, flyTime, parent, layer, order).template As<T>();
    }
    template <class T> Ptr<T> CreateEffect(int id, Ref<SceneObject> parent, int layer) {
        return CreateEffect<T>(id, {}, {}, {}, 0, parent, layer, AboveCanvas);
    }

    const EffectData* GetEffectDataById(int id);
    void SetEffectData(OrderedMap<int, EffectData> rows) { m_effectData.Set(std::move(rows)); }
    void ReadEffectData() { m_effectData.Read(); }
    Vec2 WorldToRectLocalPoint(Vec3 world); // in the lines' root

private:
    Ref<SceneObject> WorldEffectRoot();
    Ref<SceneObject> UIEffectRoot();
    Ref<SceneObject> LineEffectRoot();

    OrderedMap<int, Ptr<BaseEffect>> m_effects; // the living ones
    LazyTable<EffectData> m_effectData{{"EffectConfig", "EffectConfig", "Effect", "设置特效数据", LogTAG::Effect}};
    Ref<SceneObject> worldRoot, uiRoot, lineRoot;
};

} // namespace GameFrame
