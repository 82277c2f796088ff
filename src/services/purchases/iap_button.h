#pragma once
// Makes the button beside it sell one product: shows the store's price, reports that it was seen, buys at a click.

#include "engine/text/text.h"
#include "engine/widgets/widgets.h"
#include "services/purchases/iap.h"

namespace GameFrame {

class IAPButton : public Component {
public:
    SHARED_TYPE(IAPButton, Component, m_GameKey, m_AudioId, m_PriceText, m_DefaultPrice)
    static inline int PublicAudioId = 0; // the click of buttons without one of their own

    std::string m_GameKey;
    int m_AudioId = 0;
    Ref<Text> m_PriceText;
    std::string m_DefaultPrice; // while the store says none

    const std::string& Title() const { return info.title; }
    const std::string& Des() const { return info.description; }
    const std::string& Price() const { return info.price; }
    const std::string& Currency() const { return info.currency; }
    // Another product. Without a text the price stays where it was.
    void ResetIapBtnData(const std::string& gameKey, Ref<Text> priceText, int audioId);

    void OnEnable() override;
    void OnStart() override;

private:
    void RefreshProductInfo();
    void BindClick();
    void OnClickBuy();

    bool isActive = false;
    VexSDK::Iap::ProductInfo info;
};

} // namespace GameFrame
