#include "play/manicure/manicure_copy_tips_ui.h"

#include "kernel/modules/game_frame_entry.h"
#include "play/common/picture.h"
#include "play/manicure/manicure_game_control.h"
#include "presentation/lang/lang_module.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(ManicureCopyTipsUI)

void ManicureCopyTipsUI::InitializeLater() {
    UIExtension::AddClick(Get<Button>("BtnClose"), [this] { CloseSelf(); });
    ShowOwnSkin();
}

void ManicureCopyTipsUI::ShowOwnSkin() {
    const auto control = ManicureGameControl::I();
    for (auto* outlet : {"Tip2", "Tip3", "Tip4"}) {
        const auto tip = Get<Image>(outlet);
        Picture::Show(tip->sceneObject, "Manicure/fingertip" + std::to_string(control->GetSkinIndex()) + ".png",
                      [tip] { tip->color = Color::White(); });
    }
    Picture::Load(control->BareNail(1), [self = Ptr<ManicureCopyTipsUI>(this)](Ptr<Texture> bare) {
        if (!bare || self->IsDisposed()) return;
        for (auto* nail : {"RawImgManicure3", "RawImgManicure4"}) self->Get<RawImage>(nail)->texture = bare;
    });
}

void ManicureCopyTipsUI::OpenLater() {
    BaseUI::OpenLater();
    PlayCopyDemo();
    Get<Text>("TxtCutdown")->text = GameFrameEntry::GetModule<LangModule>()->Get("Recommend.Watch");
    if (GetArg<bool>(0)) closing = Run([this] { return AutoCloseRoutine(); });
}

void ManicureCopyTipsUI::PlayCopyDemo() {
    const auto moving = Get<Image>("ImgMove"), finger = Get<Image>("ImgFinger");
    const auto source = Get<RawImage>("RawImgManicure2"), target = Get<RawImage>("RawImgManicure3"),
               bare = Get<RawImage>("RawImgManicure4");
    const auto place = moving->sceneObject;
    constexpr Color Seen{1, 1, 1, 1}, Clear{1, 1, 1, 0};
    // Side by side, and so right while their panel still grows
    demoSequence = Sequence()
                       .Append(Tweens::MoveLocal(place, source->sceneObject->LocalPosition(), 1))
                       .Call([=] { moving->color = Seen; })
                       .Append(Tweens::MoveLocal(place, target->sceneObject->LocalPosition(), 1))
                       .Call([=] {
                           moving->color = finger->color = Clear;
                           target->texture = source->texture;
                       })
                       .Interval(1)
                       .Call([=] {
                           finger->color = Seen;
                           target->texture = bare->texture;
                           place->SetLocalPosition({place->LocalPosition().x, 200, 0});
                       });
    demoSequence.SetLoops(-1).SetDelay(1);
}

Routine ManicureCopyTipsUI::AutoCloseRoutine() {
    const auto label = Get<Text>("TxtCutdown");
    const std::string text = label->text;
    for (int left = 5; left >= 0; --left) {
        label->text = text + " (" + std::to_string(left) + "s)";
        if (left > 0) co_await Seconds(1);
    }
    co_await NextFrame();
    CloseSelf();
}

void ManicureCopyTipsUI::Dispose() {
    closing.Stop();
    demoSequence.Kill();
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
