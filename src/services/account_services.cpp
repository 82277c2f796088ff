#include "services/account_services.h"

#include "services/ads_manager.h"
#include "services/app_user_manager.h"
#include "services/purchases/iap_manager.h"
#include "services/server/http_manager.h"

namespace VexSDK {

namespace {

// Before the managers exist, and after they are gone, there are no ads.
struct Account : GameFrame::AccountServices {
    static Ref<AdsManager> Ads() { return AdsManager::Instance; }

    void SetAdsGameName(const std::string& name) override {
        if (Ads()) Ads()->GameName = name;
    }
    void HideBanner() override {
        if (Ads()) Ads()->HideBanner();
    }
    void ClosePurchase() override {
        if (IapManager::Instance) IapManager::Instance->CloseIapProcedure();
    }

    void ShowUpdateDialog() override { AppUserManager::ShowUpdateDalogStatic(); }
    bool HasLoginProcedure() override { return Procedure() != nullptr; }
    bool IsLogining() override { return Procedure() && Procedure()->IsLogining(); }
    AccountType GetAccountType() override { return ILoginProcedure::accountType; }
    bool IsUseServer() override { return AppUserManager::IsUseServer(); }

    void QueueUploadData(const std::string& key, const std::string& json) override {
        HttpManager::Instance()->QueueUploadData(key, json);
    }
    void RequestServerTime() override { HttpManager::Instance()->RequestServerTime(); }
    void RequestVersions() override { HttpManager::Instance()->RequestDataVersions(); }
    void RequestPlayerData(const std::vector<std::string>& keys) override {
        HttpManager::Instance()->RequestPlayerData(keys);
    }

private:
    static ILoginProcedure* Procedure() {
        return AppUserManager::Instance ? AppUserManager::Instance->LoginProcedure.get() : nullptr;
    }
};

} // namespace

void InstallAccount() { GameFrame::Services::Install<GameFrame::AccountServices>(new Account); }

} // namespace VexSDK
