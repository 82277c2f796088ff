#pragma once
// The player as a person: the account and whether the game server is in use, sharing, feedback, privacy.

#include "resources/bundles/resource_collection.h"
#include "sdk/core/bridge.h"
#include "sdk/core/sdk_manager.h"
#include "services/anti_addiction.h"
#include "services/evaluate_ui.h"
#include "services/login_procedure.h"

namespace VexSDK {

class AppUserManager : public SdkManager, public AppUserBridge {
public:
    SHARED_TYPE(AppUserManager, SdkManager)
    static inline Ref<AppUserManager> Instance;
    std::unique_ptr<ILoginProcedure> LoginProcedure;

    static bool IsUseServer() {
        return ILoginProcedure::accountType > AccountType::None && !ILoginProcedure::IsLoginInvalid;
    }

    // The listener hears the next answer only, and takes the last one's place.
    using LoginListener = std::function<void(int code, const std::string& userInfo)>;
    void LoginComStatic_Override(int inOrOut, LoginListener callback);
    static void Login(int inOrOut) { LoginComStatic(inOrOut); }
    Listeners<> SDKLoginOutUserOver; // the account was closed, and its data goes next

    // The notice of healthy play, where the platform wants it. Empty texts leave its own colour and words.
    void ShowAntiAddiction(bool IsTop, float OffsetY, const std::string& ContentCorlor, const std::string& txtContent);
    void CloseAntiAddiction();

    // Asks for a rating, when it is time to; whether it did.
    bool ShowEvaluate_M(Action CloseBackCall);
    bool ShowEvaluate_M(GameFrame::DomainGroup domainGroup, Action CloseBackCall);
    bool ShowEvaluate_M(Ptr<Template> dialog, Action CloseBackCall);
    bool IsCanShowEvaluate();
    void SetFirstEvaluateTimes(float tiems) { FirstEvaluateTimes = tiems; } // not before the game has run so long
    void SetDriveEvaluateProcedure(std::shared_ptr<Evaluate::IDriveEvaluateProcedure> DriveEvaluate) {
        driveEvaluate = std::move(DriveEvaluate);
    }
    void DriveEvaluateUserChoise(int StarNum);

    // Sharing. The host tells an empty list from none.
    static void ShowShare(const std::string& DefaultTitle);
    static void ShowShareApp(int type, const std::string& title, const std::string& content, const std::string& image,
                             const Host::Texts& Args = {}) {
        ShareApp(type, title, content, image, Args, 0);
    }
    static void ShowShareApp(int type, const std::string& title, const std::string& content,
                             const Host::Texts& Args = {}) {
        ShowShareApp(type, title, content, "", Args);
    }
    static void WXShareAppMessage(const std::string& title, const std::string& imgURL) {
        ShareApp(0, title, "", imgURL, std::nullopt, 0);
    }
    static void FirebaseDynamicLinks(const std::string& Title, const std::string& DefaulContent,
                                     const std::string& urlparam);
    static std::string FirebaseGetDynamicLinks() { return GameGetCurDynamicLinks(); }
    static bool IsShowGameCollection() { return AppInfoBridge::ShowMoreGameStatic(); }

    void OnCreate() override;
    void OnGameStartsAgain() override;
    HostMessages Messages() override;

private:
    bool IsCanAskForReward(const std::string& parameter);
    Ref<AntiAddiction> antiAddiction; // goes with the screens that it was put among
    float FirstEvaluateTimes = 0;
    std::shared_ptr<Evaluate::IDriveEvaluateProcedure> driveEvaluate;

    LoginListener LoginCallBack;

    void loginCallback(const std::string& text);
    void serverLoginResultCallBack(const std::string& text);
    void OnHttpServerErrorCode(const Args& arguments);
};

} // namespace VexSDK
