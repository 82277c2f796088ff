#pragma once
// Shows whole pictures of "Textures/" on an object's sprite or image:
//
//     Picture::Show(Get("MotherImg"), "Family/3.png", [] { … });
//
// Each is given back when the next one comes or the object goes.

#include "engine/base/value.h"
#include "engine/scene/scene_object.h"
#include "resources/bundles/resources_info.h"

namespace Velmira2::UI::MainMenu {

class Picture : public Component {
public:
    SHARED_TYPE(Picture, Component)
    // `shown` runs with it, `missing` when there is no such picture. Neither does once another one was asked for, or
    // the target has gone.
    static void Show(Ref<SceneObject> target, const std::string& name, Action shown = nullptr,
                     Action missing = nullptr);
    // The texture alone, absent when there is none: it lives as long as somebody holds it.
    static void Load(const std::string& name, std::function<void(Ptr<Texture>)> ready);
    void OnDestroy() override;

private:
    bool Put(Ptr<GameFrame::ResourcesInfo> info);
    std::string wanted;
    Ptr<GameFrame::ResourcesInfo> loaded;
};

} // namespace Velmira2::UI::MainMenu
