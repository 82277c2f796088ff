#include "services/anti_addiction.h"

#include "engine/base/colors.h"
#include "engine/system/log.h"
#include "engine/text/text.h"
#include "kernel/saving/app_setting.h"
#include "kernel/tools/clog.h"
#include "presentation/lang/game_frame_lang.h"
#include "presentation/lang/lang_module.h"
#include "sdk/core/bridge.h"

using namespace Engine;
using namespace GameFrame;
using VexSDK::AppUserBridge;

DEFINE_TYPE(AntiAddiction)

namespace {

constexpr float StripHeight = 50, ScrollSeconds = 20;

std::string OwnNotice() {
    const std::string notice = GameFrameLang::Get(GameFrameLangKey::AntiAddictionTips);
    if (AppUserBridge::GetUnderAgeLimitLevelStatic() != 0) return notice; // the badge tells the age
    return notice + "本游戏适合8周岁(含)以上的用户使用，为了您的健康，请合理控制游戏时间。";
}

} // namespace

void AntiAddiction::OnStart() {
    if (!noticeShown || noticeClosed) sceneObject->SetActive(false);
}

void AntiAddiction::InitAntiAddiction(Ref<SceneObject> parent, Rect UIrect, bool isTop, float OffsetY) {
    if (noticeShown) return;
    sceneObject->SetParent(parent);
    sceneObject->SetLocalScale({1, 1, 1});
    width = UIrect.width;
    if (AppSetting::IsBangs && !AppSetting::IsPortrait) width += 2 * AppSetting::BangsPixel;
    sceneObject->SetSizeDelta({width, sceneObject->SizeDelta().y});
    sceneObject->SetAnchoredPosition({0, isTop ? OffsetY : -(UIrect.height - StripHeight + OffsetY)});
}

bool AntiAddiction::CheckNoticeAllowed() {
    constexpr int CommonPage = 2;
    if (VexSDK::ToolBridge::GetAppInfoPageVersion() == CommonPage) {
        CLog::Log("显示防沉迷失败----启用公共信息页");
        return false;
    }
    return LangModule::CheckIsChinaPhone();
}

void AntiAddiction::ShowAntiAddiction(const std::string& ContentCorlor, const std::string& txtContent) {
    if (std::exchange(noticeShown, true)) return CLog::Log("已经显示过防沉迷提示了");
    if (!CheckNoticeAllowed()) return;
    const auto text = AntiAddictionTxt->GetComponent<Text>();
    text->text = txtContent.empty() ? OwnNotice() : txtContent;
    text->color = ParseColor(ContentCorlor).value_or(Color{1, 1, 1, 1});
    sceneObject->SetActive(true);
    StartRoutine([this] { return ScrollNoticeRoutine(); });
}

// To the left, until the text has left the strip, and again.
Routine AntiAddiction::ScrollNoticeRoutine() {
    co_await NextFrame();
    const float length = AntiAddictionTxt->GetComponent<Text>()->PreferredSize().x;
    scrollTween = Tweens::MoveAnchored(AntiAddictionTxt, {-length - width, 0}, ScrollSeconds);
    scrollTween.SetEase(Ease::Linear).SetLoops(-1);
}

void AntiAddiction::CloseAntiAddiction() {
    if (!noticeShown || std::exchange(noticeClosed, true)) return;
    sceneObject->SetActive(false);
    scrollTween.Kill();
}

namespace CommonGameModule::SDK {

DEFINE_TYPE(UnderAgeLimitLevel)

void UnderAgeLimitLevel::OnStart() {
    if (!m_button) return CLog::Warning("SDK:适龄提醒按钮未找到");
    if (imgs.size() < 3) return CLog::Warning("SDK:适龄提醒所需的按钮图不全");
    const int level = AppUserBridge::GetUnderAgeLimitLevelStatic();
    if (level == 0) {
        Log::Info("SDK:适龄提醒返回值是0，隐藏适龄提醒按钮");
        return m_button->sceneObject->SetActive(false);
    }
    m_button->sceneObject->GetComponent<Image>()->sprite = imgs[level == 12 ? 1 : level == 16 ? 2 : 0];
    m_button->onClick.Add(On<&UnderAgeLimitLevel::OnClickBtn>(this));
}

void UnderAgeLimitLevel::OnClickBtn() { AppUserBridge::ShowEligibleAgeAlertStatic(); }

} // namespace CommonGameModule::SDK
