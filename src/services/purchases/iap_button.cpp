#include "services/purchases/iap_button.h"

#include "kernel/tools/clog.h"
#include "presentation/audio/ui_audio_manager.h"
#include "services/purchases/iap_manager.h"

namespace GameFrame {

using VexSDK::IapManager;

DEFINE_TYPE(IAPButton)

void IAPButton::OnEnable() {
    if (IapManager::IapImp) IapManager::IapImp->ReportPayShow({m_GameKey});
}

void IAPButton::OnStart() {
    isActive = IapManager::Instance->ActiveIapProduct();
    if (!isActive) return sceneObject->SetActive(false);
    RefreshProductInfo();
    BindClick();
}

void IAPButton::RefreshProductInfo() {
    info = IapManager::Instance->GetProductInfo_Override(m_GameKey);
    if (m_PriceText) m_PriceText->text = info.price.empty() ? m_DefaultPrice : info.currency + info.price;
}

void IAPButton::BindClick() {
    if (const auto button = sceneObject->GetComponent<Button>())
        button->onClick.Add(On<&IAPButton::OnClickBuy>(this));
    else
        CLog::Error("内购按钮获取失败");
}

void IAPButton::OnClickBuy() {
    PlaySound(m_AudioId == 0 ? PublicAudioId : m_AudioId);
    if (IapManager::IapImp) IapManager::IapImp->RequestBuyProduct(m_GameKey, "", false, false);
}

void IAPButton::ResetIapBtnData(const std::string& gameKey, Ref<Text> priceText, int audioId) {
    if (!isActive) return CLog::Warning("重设内购按钮无效，当前内购已经被隐藏");
    if (gameKey == m_GameKey) return CLog::Log("设置的ID与已有的ID是一样的=[" + gameKey + "]");
    m_GameKey = gameKey;
    if (priceText) m_PriceText = priceText;
    RefreshProductInfo();
    m_AudioId = audioId;
}

} // namespace GameFrame
