#include "screens/looks/makeup_material_unlock_ui.h"

#include "engine/system/random.h"
#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/play/interstitial_rules.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/saving/app_setting.h"
#include "sdk/analytics/report_manager.h"

#include <numbers>

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(MakeupMaterialUnlockUI)

namespace {
void ShowMaterial(Ref<Image> image, const MakeupItemConfig& material) {
    UIExtension::SetSprite(image, GameHelper::GetMakeupMaterialBigIconByType(material), UIAtlasName::UIAtlas_UnlockItem,
                           true);
    image->color = Color::White(); // the layout's are clear until then
}
} // namespace

void MakeupMaterialUnlockUI::InitializeLater() {
    if (AppSetting::IsBangs && AppSetting::BangsPixel > 0) {
        const auto ground = Get("Bg");
        ground->SetOffsets({ground->OffsetMin().x, 0}, {ground->OffsetMax().x, AppSetting::BangsPixel});
    }
    materials = GetArg<Materials>(0);
    static constexpr Click<MakeupMaterialUnlockUI> clicks[] = {
        {"BtnCollect", &MakeupMaterialUnlockUI::Collect},
        {"BtnCollect_2", &MakeupMaterialUnlockUI::CollectPackage, false},
    };
    BindClicks(this, clicks);
    const bool isPackage = GetArg<bool>(2);
    for (const char* part : {"IconList", "BtnCollect_2"}) Get(part)->SetActive(isPackage);
    for (const char* part : {"UnlockMaterialIcon", "BtnCollect"}) Get(part)->SetActive(!isPackage);
    if (isPackage)
        ShowPackage();
    else if (!materials.empty())
        ShowSingle();
}

void MakeupMaterialUnlockUI::ShowPackage() {
    const auto icons = Get("IconList");
    for (size_t i = 0; i < materials.size() && int(i) < icons->ChildCount(); ++i)
        ShowMaterial(icons->Child(int(i))->GetComponent<Image>(), materials[i]);
    gameObject->ChildAt("Content/Unlock")->SetLocalScale({200, 200, 200});
}

void MakeupMaterialUnlockUI::ShowSingle() {
    const MakeupItemConfig& material = materials.front();
    VexSDK::ReportManager::Instance->Report("develop_unlock",
                                            {{"develop_type", "Makeup"},
                                             {"develop_type2", std::to_string(int(material.MakeupMaterialType))},
                                             {"develop_type3", std::to_string(material.MakeupMaterialLocation)},
                                             {"mode_level", GameControl::I()->ModelNumber()},
                                             {"develop_name", "LvComplete"}});
    ShowMaterial(Get<Image>("UnlockMaterialIcon"), material);
}

// A flatter or a steeper bow each time; the icon shrinks on its way.
void MakeupMaterialUnlockUI::Collect() {
    Get("BtnCollect")->SetActive(false);
    const auto icon = Get("UnlockMaterialIcon");
    const Vec3 from = icon->LocalPosition(), to = Get("CollectRoot")->LocalPosition();
    const float angle = float(Random::Range(-30, -15)) * std::numbers::pi_v<float> / 180;
    const float seconds = std::max(std::abs(to.x - from.x), std::abs(to.y - from.y)) / 1000;
    Tweens::KillAll(icon);
    flySequence = Sequence();
    flySequence.Append(Tweens::PathLocal(icon, GameHelper::CalcBezierPath(from, to, angle, 20), seconds))
        .Call([this, icon] {
            Tweens::KillAll(icon);
            icon->SetActive(false);
            GoToNextGuest();
        })
        .Insert(0, Tweens::Scale(icon, 0, 1));
}

// The curtains close this screen. Whoever wants to keep a finished look instead finds the button again.
void MakeupMaterialUnlockUI::GoToNextGuest() {
    SendTrigger(NOTFICTION::BIG_STEP_FINISH);
    const auto game = GameControl::I();
    game->ModelIndex = game->makeupModel->GetNextMakeupModelIndex();
    Get("BtnCollect")->SetActive(true);
    game->GotoMakeup(false);
}

void MakeupMaterialUnlockUI::CollectPackage() {
    if (const auto follows = GetArg<Action>(1)) follows();
    MsgDispatcher::SendMessage(GameEvent::BuyPackage_Success);
    CloseSelf();
}

void MakeupMaterialUnlockUI::Dispose() {
    flySequence.Kill();
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
