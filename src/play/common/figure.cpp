#include "play/common/figure.h"

#include "resources/bundles/res_load_helper.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

void LoadFigure(const std::string& modelName, Ref<SceneObject> parent, Vec2 place, float scale,
                std::function<void(Ref<SceneObject>)> ready) {
    ResLoadHelper::LoadPrefab(modelName, [=](Ptr<ResourcesInfo> info) {
        if (!parent || !info) return;
        const auto figure = info->Instantiate(false);
        if (!figure) return;
        figure->name = modelName;
        figure->SetParent(parent);
        figure->SetLocalPosition(place);
        figure->SetLocalScale({scale, scale, 0});
        figure->SetActive(true);
        ready(figure);
    });
}

void PlayClip(Ref<Animator> figure, const std::string& clip, float normalizedTime) {
    if (!figure) return;
    const auto& set = *figure->animations;
    if (const auto* found = set.Find(clip)) figure->Play(clip, int(found - set.clips.data()), normalizedTime);
}

void PlayEvents(Ref<Animator> animation, Ref<Animator> figure) {
    animation->onEvent.Add([figure](const std::string& clip) { PlayClip(figure, clip); });
}

} // namespace Velmira2::UI::MainMenu
