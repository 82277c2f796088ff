#include "presentation/presentation_services.h"

#include "engine/pointer.h"
#include "kernel/game_frame_entry.h"
#include "kernel/services.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/language/game_frame_lang.h"
#include "presentation/language/lang_module.h"
#include "presentation/screens/transition_anima.h"

namespace GameFrame {

namespace {

struct Presentation : PresentationServices {
    void HideTransition(Action finished) override { TransitionAnima::I()->Hide(std::move(finished)); }
    void InitAudio() override { AudioManager::Instance().InitAudioManager(); }
    void DestroyAudio() override { AudioManager::Instance().Destroy(); }
    std::string FrameworkText(const std::string& key) override { return GameFrameLang::Get(key); }
    void SetLanguageLibrary(int library, int defaultLanguage) override {
        GameFrameEntry::GetModule<LangModule>()->SetLocalLangLibrary(library, defaultLanguage);
    }
    // What can be painted and cut are colliders: they don't count.
    bool IsPointerOverUI(Vec2 screen) override {
        const auto events = EventSystem::Current();
        if (!events) return true;
        const auto hits = events->HitAll(screen);
        return std::any_of(hits.begin(), hits.end(), [](const PointerHit& hit) { return hit.isGraphic; });
    }
    bool IsAdsVideoOpen() override { return Services::Sdk().GetSDKOpenFunctionState(SDKOpenFunction::AdsVideo, false); }
};

} // namespace

void InstallPresentation() { Services::Install<PresentationServices>(new Presentation); }

} // namespace GameFrame
