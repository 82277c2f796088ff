#include "services/evaluate_ui.h"

#include "engine/base/numbers.h"
#include "engine/content/bundle.h"
#include "engine/drawing/canvas.h"
#include "engine/system/time.h"
#include "engine/text/text.h"
#include "kernel/events/update_manager.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/global_data.h"
#include "presentation/lang/game_frame_lang.h"
#include "presentation/screens/ui_module.h"
#include "presentation/widgets/ui_extension.h"
#include "sdk/analytics/report_manager.h"
#include "sdk/core/bridge.h"
#include "sdk/core/sdk_define.h"

namespace VexSDK {

using namespace GameFrame;
namespace EvaluateDefine = SdkDefine::EvaluateDefine;

namespace {

constexpr int MaxShowEvaluateCount = 3;

// The player has answered: never again.
void NeverAskAgain() {
    GlobalData::SetIsShowEvaluate(1);
    UserDataPrefs::OnSave();
}

} // namespace

namespace Evaluate {

// The dialog

EvaluateUI::EvaluateUI(const std::string& param) {
    static const std::map<std::string, EvaluateStyle> styles = {
        {EvaluateDefine::EvaluateType0, EvaluateStyle::Close},
        {EvaluateDefine::EvaluateType1, EvaluateStyle::old},
        {EvaluateDefine::EvaluateType2p1, EvaluateStyle::new2Point1},
        {EvaluateDefine::EvaluateType2p4, EvaluateStyle::new2Point4},
        {EvaluateDefine::EvaluateType2p51, EvaluateStyle::new2Point51},
    };
    const auto found = styles.find(param);
    style = found == styles.end() ? EvaluateStyle::new2Point5 : found->second;
}

void EvaluateUI::Open(const std::string& param, Ptr<Template> dialog, Action closed) {
    if (!current) current = new EvaluateUI(param);
    if (current->root)
        current->root->SetActive(true);
    else
        current->Build(dialog);
    current->closeCallback = std::move(closed);
    current->CountShowing();
}

void EvaluateUI::CloseOpened() {
    if (current && current->root && current->root->IsActive()) current->Close();
}

void EvaluateUI::CountShowing() const {
    GlobalData::CheckNewDay();
    GlobalData::SetLastShowEvaluateUIDay(GlobalData::Day());
    const int count = GlobalData::ShowEvaluateUICount() + 1;
    GlobalData::SetShowEvaluateUICount(count);
    Report("open" + std::to_string(count));
    if (count >= MaxShowEvaluateCount) GlobalData::SetIsShowEvaluate(1);
    UserDataPrefs::OnSave();
}

bool EvaluateUI::HasStars() const { return style != EvaluateStyle::old && style != EvaluateStyle::new2Point51; }

void EvaluateUI::Report(const std::string& label) const {
    if (style == EvaluateStyle::new2Point51) return;
    ReportManager::Instance->ReportEvent(HasStars() ? "xingpinjia" : "pingjia", label, 0);
}

void EvaluateUI::Close() {
    root->SetActive(false);
    if (const auto closed = closeCallback) closed();
}

void EvaluateUI::Build(Ptr<Template> dialog) {
    if (!dialog) dialog = Assets::BuiltIn<Template>("UI/EvaluateUI");
    root = dialog->Instantiate(GameFrameEntry::GetModule<UIModule>()->_GetUINode("UIMessage"));
    Fit();
    const OutletObjects outlets(root);
    const auto show = [&](const char* layout, bool isShown) {
        if (const auto part = outlets.GetGameObject(layout)) part->SetActive(isShown);
    };
    const char* const layout = style == EvaluateStyle::new2Point51 ? "XunWenpingjia" : HasStars() ? "New" : "Old";
    for (const char* name : {"Old", "New", "XunWenpingjia"}) show(name, std::string_view(name) == layout);
    if (style == EvaluateStyle::new2Point51)
        SetupAsk(outlets);
    else if (HasStars())
        SetupStars(outlets);
    else
        SetupOld(outlets);
}

// Narrow canvases show it smaller.
void EvaluateUI::Fit() const {
    constexpr float NarrowWidth = 720, LowHeight = 950;
    float scale = 1;
    const auto canvas = GameFrameEntry::GetModule<UIModule>()->canvas;
    if (const auto scaler = canvas->GetComponent<CanvasScaler>()) {
        const float height = canvas->GetRect().height;
        if (AppSetting::IsPortrait)
            scale = scaler->reference.x == NarrowWidth ? 0.66f : 1;
        else if (height < LowHeight)
            scale = 1 - (LowHeight - height) / LowHeight;
    }
    root->Fill();
    root->SetLocalScale({scale, scale, scale});
}

namespace {

std::string TextOf(const char* key) { return GameFrameLang::Get(std::string(key)); }
std::string TextOf(GameFrameLangKey key) { return GameFrameLang::Get(key); }

template <class Key> Ref<Button> Bind(const OutletObjects& outlets, const char* name, Key textKey, Action action) {
    const auto button = outlets.GetComponen<Button>(name);
    UIExtension::AddClick(button, std::move(action));
    if (const auto label = button->sceneObject->GetComponentBelow<Text>(true)) label->text = TextOf(textKey);
    return button;
}

template <class Key> void Write(const OutletObjects& outlets, const char* name, Key textKey) {
    if (const auto text = outlets.GetComponen<Text>(name)) text->text = TextOf(textKey);
}

} // namespace

void EvaluateUI::SetupAsk(const OutletObjects& outlets) {
    Write(outlets, "XwTitle", "EvaluateUI.xunwenTitle");
    falseButton = Bind(outlets, "btnXwNo", "EvaluateUI.xunwenNo", [this] { Close(); });
    trueButton = Bind(outlets, "btnXwGoEvaluate", "EvaluateUI.xunwenYes", [this] {
        NeverAskAgain();
        AppUserBridge::ShowEvaluate();
        Close();
    });
}

void EvaluateUI::SetupOld(const OutletObjects& outlets) {
    const auto answer = [this](const char* label, void (*page)()) {
        return [=, this] {
            Report(label);
            if (page) {
                page();
                NeverAskAgain();
            }
            Close();
        };
    };
    Write(outlets, "OldTitle", GameFrameLangKey::Evaluate_Title);
    Bind(outlets, "btnUnLike", GameFrameLangKey::Evaluate_unLike, answer("feedback", AppUserBridge::ShowFeedback));
    Bind(outlets, "btnWait", GameFrameLangKey::Evaluate_wait, answer("close", nullptr));
    Bind(outlets, "btnGoEvaluate", GameFrameLangKey::Evaluate_GoEvaluate, answer("like", AppUserBridge::ShowEvaluate));
}

void EvaluateUI::SetupStars(const OutletObjects& outlets) {
    Write(outlets, "New_title", "EvaluateUI.Title");
    Write(outlets, "New_Des", "EvaluateUI.Des");
    falseButton = Bind(outlets, "NewBtnFasle", "EvaluateUI.False", [this] { Close(); });
    trueButton = Bind(outlets, "NewBtnTrue", "EvaluateUI.True", [this] {
        AppUserBridge::ShowFeedback();
        Close();
    });
    nextButton = Bind(outlets, "NewBtnNext", "EvaluateUI.Ignore", [this] {
        Report("close");
        Close();
    });
    for (auto& star : outlets.GetGameObject("NoChoise")->GetComponentsBelow<Button>(true))
        star->onClick.Add([this, name = star->sceneObject->name] { OnStarClick(name); });
    choiceGroup = outlets.GetGameObject("Choise");
    choiceStars.clear(); // those of a game that has ended
    for (auto& star : choiceGroup->GetComponentsBelow<Image>(true)) choiceStars.push_back(star->sceneObject);
    choiceGroup->SetActive(false);
    falseButton->sceneObject->SetActive(false);
    trueButton->sceneObject->SetActive(false);
}

// Few stars: the player may say why, instead of the store.
void EvaluateUI::OnStarClick(const std::string& name) {
    if (std::exchange(isRated, true)) return;
    const int stars = ToNumber<int>(name).value_or(0);
    NeverAskAgain();
    Report("click" + std::to_string(stars));
    const int enough = style == EvaluateStyle::new2Point5 ? 5 : style == EvaluateStyle::new2Point1 ? 1 : 4;
    if (stars >= enough) {
        AppUserBridge::ShowEvaluate();
        return Close();
    }
    for (int i = 0; i < int(choiceStars.size()); ++i) choiceStars[size_t(i)]->SetActive(i < stars);
    choiceGroup->SetActive(true);
    falseButton->sceneObject->SetActive(true);
    trueButton->sceneObject->SetActive(true);
    nextButton->sceneObject->SetActive(false);
}

// With a reward

void IDriveEvaluateProcedure::Begin(const std::string& param) {
    if (param == EvaluateDefine::EvaluateType3p4) {
        style = EvaluateStyle::new3Point4;
        rewardStars = 4;
    } else if (param == EvaluateDefine::EvaluateType3p5) {
        style = EvaluateStyle::new3Point5;
        rewardStars = 5;
    }
    OpenDirveEvaluateUI();
}

void IDriveEvaluateProcedure::OnUserChoice(int stars) {
    constexpr double RewardDelay = 5; // real seconds, for the way to the store
    if (std::exchange(choiceMade, true)) return;
    ReportManager::Instance->ReportEvent("jilihaoping", std::to_string(stars) + "X", 0);
    if (stars >= rewardStars) {
        AppUserBridge::ShowEvaluate();
        UpdateManager::Instance()->StartRoutine([self = shared_from_this()]() -> Routine {
            return RewardAfterDelay(self, Time::Unscaled() + RewardDelay);
        });
    }
    CloseDirveEvaluateUI();
    NeverAskAgain();
    EvaluateUI::CloseOpened(); // it lies beside this one, and would ask the same
}

Routine IDriveEvaluateProcedure::RewardAfterDelay(std::shared_ptr<IDriveEvaluateProcedure> self, double time) {
    co_await Until([time] { return Time::Unscaled() >= time; });
    self->SendReward();
}

} // namespace Evaluate
} // namespace VexSDK
