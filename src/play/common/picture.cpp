#include "play/common/picture.h"

#include "engine/drawing/graphic.h"
#include "resources/bundles/res_load_helper.h"
#include "resources/res_pipeline.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(Picture)

void Picture::Show(Ref<SceneObject> target, const std::string& name, Action shown, Action missing) {
    const auto picture = target->GetOrAddComponent<Picture>();
    picture->wanted = name;
    ResLoadHelper::LoadTexture(name, [=](Ptr<ResourcesInfo> info) {
        if (!picture || picture->wanted != name) return ResPipeline::Release(info);
        const bool isThere = picture->Put(info);
        if (!isThere) ResPipeline::Release(info);
        if (const auto& call = isThere ? shown : missing) call();
    });
}

void Picture::Load(const std::string& name, std::function<void(Ptr<Texture>)> ready) {
    ResLoadHelper::LoadTexture(name, [ready](Ptr<ResourcesInfo> info) {
        const auto texture = info ? info->mainObject.As<Texture>() : nullptr;
        ResPipeline::Release(info);
        ready(texture);
    });
}

bool Picture::Put(Ptr<ResourcesInfo> info) {
    const auto sprite = info ? info->LoadSprite() : nullptr;
    if (!sprite) return false;
    if (const auto renderer = sceneObject->GetComponent<SpriteRenderer>()) renderer->sprite = sprite;
    if (const auto image = sceneObject->GetComponent<Image>()) {
        image->sprite = sprite;
        image->SetNativeSize();
    }
    std::swap(loaded, info);
    if (info != loaded) ResPipeline::Release(info);
    return true;
}

void Picture::OnDestroy() { ResPipeline::Release(std::exchange(loaded, nullptr)); }

} // namespace Velmira2::UI::MainMenu
