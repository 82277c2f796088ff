#include "play/common/picture.h"

#include "engine/drawing/graphic.h"
#include "kernel/modules/game_frame_entry.h"
#include "resources/bundles/res_load_helper.h"
#include "resources/bundles/resources_module.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(Picture)

namespace {

void GiveBack(Ptr<ResourcesInfo> info) {
    if (info && !info->released) GameFrameEntry::GetModule<ResourcesModule>()->UnloadUnusedBundle(info);
}

} // namespace

void Picture::Show(Ref<SceneObject> target, const std::string& name, Action shown, Action missing) {
    const auto picture = target->GetOrAddComponent<Picture>();
    picture->wanted = name;
    ResLoadHelper::LoadTexture(name, [=](Ptr<ResourcesInfo> info) {
        if (!picture || picture->wanted != name) return GiveBack(info);
        const bool isThere = picture->Put(info);
        if (!isThere) GiveBack(info);
        if (const auto& call = isThere ? shown : missing) call();
    });
}

void Picture::Load(const std::string& name, std::function<void(Ptr<Texture>)> ready) {
    ResLoadHelper::LoadTexture(name, [ready](Ptr<ResourcesInfo> info) {
        const auto texture = info ? info->mainObject.As<Texture>() : nullptr;
        GiveBack(info);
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
    if (info != loaded) GiveBack(info);
    return true;
}

void Picture::OnDestroy() { GiveBack(std::exchange(loaded, nullptr)); }

} // namespace Velmira2::UI::MainMenu
