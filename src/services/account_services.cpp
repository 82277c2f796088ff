#include "services/account_services.h"

#include "sdk/vex_sdk_manager.h"
#include "services/ads_manager.h"
#include "services/app_user_manager.h"
#include "services/iap_manager.h"

namespace VexSDK {

DEFINE_TYPE(IapManager)

namespace {

constexpr int BannerAtBottom = 1;

// Before the managers exist, and after they are gone, there are no ads.
struct Account : GameFrame::AccountServices {
    static Ref<AdsManager> Ads() { return AdsManager::Instance; }

    void SetAdsGameName(const std::string& name) override {
        if (Ads()) Ads()->GameName = name;
    }
    bool IsOpenRemoveAds() override { return Ads() && Ads()->IsOpenRemoveAds_Override(); }
    void ShowBanner() override {
        if (Ads()) Ads()->ShowBanner(BannerAtBottom, true);
    }
    void HideBanner() override {
        if (Ads()) Ads()->HideBanner();
    }
    void ShowInterstNew(const std::string& placement) override {
        if (Ads()) Ads()->ShowInterstNew(placement, true);
    }
    bool IsVideoReady() override { return Ads() && Ads()->isVideoReady(); }
    void CheckVideoIsReady() override { VexSDKManager::Instance()->CheckVideoIsReady(); }
    void ShowVide(int videoFlag, std::function<void(bool isWatched)> completed) override {
        if (Ads()) Ads()->ShowVide(videoFlag, [completed](auto&, bool success) { completed(success); });
    }

    void ShowUpdateDialog() override { AppUserManager::ShowUpdateDalogStatic(); }
    bool HasLoginProcedure() override { return Procedure() != nullptr; }
    bool IsLogining() override { return Procedure() && Procedure()->IsLogining(); }
    AccountType GetAccountType() override { return ILoginProcedure::accountType; }
    bool IsUseServer() override { return AppUserManager::IsUseServer(); }

private:
    static ILoginProcedure* Procedure() {
        return AppUserManager::Instance ? AppUserManager::Instance->LoginProcedure.get() : nullptr;
    }
};

} // namespace

void InstallAccount() { GameFrame::Services::Install<GameFrame::AccountServices>(new Account); }

} // namespace VexSDK
