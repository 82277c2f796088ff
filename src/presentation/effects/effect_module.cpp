#include "presentation/effects/effect_module.h"

#include "engine/drawing/canvas.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/screens/ui_module.h"

namespace GameFrame {

DEFINE_TYPE(EffectModule)

void EffectModule::OnModuleShutdown() {
    CloseAll();
    m_effectData.Clear();
    for (auto* root : {&worldRoot, &uiRoot, &lineRoot}) SceneObject::Destroy(*root);
}

int EffectModule::Show(int id, Vec3 pos, Vec3 rot, Vec3 target, float flyTime, Ref<SceneObject> parent, int layer,
                       int order) {
    auto effect = CreateEffect(id, pos, rot, target, flyTime, parent, layer, order);
    if (!effect) return 0;
    m_effects[effect->UID] = effect;
    effect->onComplete = [module = Ref<EffectModule>(this)](const Ptr<BaseEffect>& ended) {
        if (module) module->m_effects.erase(ended->UID);
    };
    return effect->UID;
}

Ptr<BaseEffect> EffectModule::CreateEffect(int id, Vec3 pos, Vec3 rot, Vec3 target, float flyTime,
                                           Ref<SceneObject> parent, int layer, int order) {
    const EffectData* row = GetEffectDataById(id);
    const auto type = row ? EffectType(row->type) : EffectType::Normal;
    if (!row || (type == EffectType::Line && !parent)) return nullptr;

    BaseEffect::Place place{pos, rot, parent, order != KeepSorting};
    Ptr<BaseEffect> effect;
    if (type == EffectType::Line) {
        place.parent = LineEffectRoot();
        effect = New<LineEffect>(*row, place, parent->Position(), target);
    } else if (type == EffectType::Fly || type == EffectType::Normal) {
        if (!parent) place.parent = UIEffectRoot();
        if (type == EffectType::Fly)
            effect = New<FlyEffect>(*row, place, target, flyTime);
        else
            effect = New<UIEffect>(*row, place);
    } else {
        if (!parent) place.parent = WorldEffectRoot();
        effect = New<BaseEffect>(*row, place);
    }
    effect->Start();
    if (order != KeepSorting && order != AboveCanvas) {
        const auto& layers = SortingLayers::All();
        effect->SetOrder(unsigned(layer) < layers.size() ? layers[layer] : "Top", order);
    }
    return effect;
}

void EffectModule::Close(int effectId) {
    auto effect = Get(effectId);
    m_effects.erase(effectId);
    if (effect) effect->Stop();
}

void EffectModule::CloseAll() {
    for (auto& [id, effect] : std::exchange(m_effects, {})) effect->Stop();
}

Ptr<BaseEffect> EffectModule::Get(int effectId) const {
    const auto found = m_effects.find(effectId);
    return found == m_effects.end() ? nullptr : found->second;
}

double EffectModule::GetEffectDuration(int effectId) const {
    auto effect = Get(effectId);
    return effect ? effect->Config.duration : 0;
}

const EffectData* EffectModule::GetEffectDataById(int id) {
    const EffectData* row = m_effectData.Find(id);
    if (!row) CLog::Error(Format("未找到ID[{0}]为的特效", id));
    return row;
}

Vec2 EffectModule::WorldToRectLocalPoint(Vec3 world) {
    auto camera = GameFrameEntry::GetModule<UIModule>()->UICamera;
    return camera ? camera->ScreenToLocal(*LineEffectRoot(), camera->WorldToScreen(world)) : Vec2();
}

// Roots, made when they are first needed

Ref<SceneObject> EffectModule::WorldEffectRoot() {
    if (!worldRoot) {
        worldRoot = SceneObject::Create("__WorldEffectRoot");
        worldRoot->SurviveSceneLoads();
    }
    return worldRoot;
}

Ref<SceneObject> EffectModule::UIEffectRoot() {
    if (!uiRoot) uiRoot = SceneObject::Create("_UIEffectRoot", GameFrameEntry::GetModule<UIModule>()->canvas);
    return uiRoot;
}

Ref<SceneObject> EffectModule::LineEffectRoot() {
    if (!lineRoot) {
        lineRoot = SceneObject::Create("_LineEffectRoot", GameFrameEntry::GetModule<UIModule>()->UIRoot);
        lineRoot->UseRect();
        auto canvas = lineRoot->AddComponent<Canvas>();
        canvas->overrideSorting = true;
        canvas->sortingOrder = 100;
        canvas->sortingLayer = "Top";
    }
    return lineRoot;
}

} // namespace GameFrame
