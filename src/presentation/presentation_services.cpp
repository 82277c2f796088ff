#include "presentation/presentation_services.h"

#include "kernel/modules/game_frame_entry.h"
#include "kernel/services.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/lang/game_frame_lang.h"
#include "presentation/lang/lang_module.h"
#include "presentation/screens/transition_anima.h"
#include "presentation/widgets/click_is_over_ui.h"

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
    bool IsPointerOverUI(Vec2 screen) override { return ClickIsOverUI::Instance().IsPointerOverUIObject(screen); }
};

} // namespace

void InstallPresentation() { Services::Install<PresentationServices>(new Presentation); }

} // namespace GameFrame
