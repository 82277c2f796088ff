#include "play/common/picture.h"

#include "engine/drawing/graphic.h"
#include "resources/bundles/res_load_helper.h"
#include "resources/res_pipeline.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(Picture)

namespace {

// All who wait for the same picture are told in one frame, and share its record.
Task<void> ReleaseOnceAllWereTold(Ptr<ResourcesInfo> info) {
    co_await EndOfFrame();
    ResPipeline::Release(info);
}

} // namespace

void Picture::Show(Ref<SceneObject> target, const std::string& name, Action shown, Action missing) {
    const auto picture = target->GetOrAddComponent<Picture>();
    picture->wanted = name;
    ResLoadHelper::LoadTexture(name, [=](Ptr<ResourcesInfo> info) {
        if (!picture || picture->wanted != name) return void(ReleaseOnceAllWereTold(info));
        const bool isThere = picture->Put(info);
        if (!isThere) ReleaseOnceAllWereTold(info);
        if (const auto& call = isThere ? shown : missing) call();
    });
}

void Picture::Load(const std::string& name, std::function<void(Ptr<Texture>)> ready) {
    ResLoadHelper::LoadTexture(name, [ready](Ptr<ResourcesInfo> info) {
        const auto texture = info ? info->mainObject.As<Texture>() : nullptr;
        ReleaseOnceAllWereTold(info);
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
