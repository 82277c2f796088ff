#include "screens/home/game_load_ui.h"

#include "kernel/modules/game_frame_entry.h"
#include "resources/bundles/asset_bundle_manager.h"
#include "resources/bundles/asset_path.h"
#include "resources/bundles/resources_module.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(GameLoadUI)

void GameLoadUI::InitializeLater() {
    const auto bar = Get<Image>("ProgressBar");
    bar->fillAmount = 0;
    progress = Sequence()
                   .Append(Tweens::Fill(bar, 0.5f, 0.5f))
                   .Append(Tweens::Fill(bar, 1, 2))
                   .OnComplete([self = Ptr<GameLoadUI>(this)] { self->CloseSelf(); });
}

void GameLoadUI::Dispose() {
    BaseUI::Dispose();
    progress.Kill();
    // Loaded at the start for this one time, they needn't wait for their minute.
    for (const std::string picture : {"Textures/UI/loading_bg.png", "Textures/UI/loading_bg01.png"}) {
        GameFrameEntry::GetModule<ResourcesModule>()->UnloadUnusedBundle(picture);
        AssetBundleManager::ForceUnloadAssetBundle(AssetPath::Bundle(picture));
    }
}

} // namespace Velmira2::UI::MainMenu
