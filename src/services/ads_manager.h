#pragma once
// The one way to advertising: the banner, full-screen ads, rewarded videos, feed ads, and whether there are any at all.

#include "engine/base/delegate.h"
#include "sdk/core/bridge.h"
#include "sdk/core/sdk_manager.h"

namespace VexSDK {

class AdsManager : public SdkManager, public AdsBridge {
public:
    SHARED_TYPE(AdsManager, SdkManager)
    using VideoCallBack = std::function<void(const std::string& flag, bool success)>;

    static inline Ref<AdsManager> Instance;
    std::string GameName = "SDKTest"; // with which the host is asked for full-screen ads
    bool IsOpenAdsRepory = false;     // a watched video is reported in the old form, too

    void ShowBanner(int Pos, bool filterHighMemorySDK);
    void HideBanner() { HideBannerStatic(); }

    // Full-screen ads, one kind on occasions and one by time. IsPauseGame: the game stands still while they open.
    void ShowInterst(bool IsPauseGame);
    void ShowInterstNew(const std::string& interName, bool IsPauseGame) { ShowInterst(interName, "0", IsPauseGame); }
    void ShowTimerInterst(const std::string& interName, bool IsPauseGame) { ShowInterst(interName, "1", IsPauseGame); }
    Routine Wait05(); // which is this pause
    bool IsCanShowInters() { return IsCanShowInters("0"); }
    bool IsCanShowTimerInters() { return IsCanShowInters("1"); }
    bool IsCanShowInters(const std::string& mtype);
    bool CheckCanShowInterst();
    void SetFirstInterstTimes(float seconds) { FirstInterstTimes = seconds; } // none before the game has run so long
    Listeners<bool> InterstPlayCallBack;                                      // whether it opened
    Listeners<> InterstCloseCallBack;

    // Rewarded videos. A request within four seconds of the last one is dropped; every other gets one answer.
    void ShowVide(int videFlag, VideoCallBack CallBack);

    // Feed ads, which the host draws over a placeholder: by the names of its parts, or by its outlets. They answer the
    // ad's id, -1 when there is none.
    int ShowInformationFlow(Ref<SceneObject> InformationFlowRoot);
    int ShowInformationFlowNew(Ref<SceneObject> InformationFlowRoot, int SceneId);
    void RemoveInformationFlow(int id); // the present one, unless the id is negative
    void SetInformationFlowUIColor(int titleColorR, int titleColorG, int titleColorB, int actionBackgroundColorR,
                                   int actionBackgroundColorG, int actionBackgroundColorB, int actionColorR,
                                   int actionColorG, int actionColorB);
    // Left, top, width and height in pixels from the screen's upper left.
    static std::vector<int> CalculationPlatformRect(const std::array<Vec2, 4>& Points);
    void NotifyScreenSizeChanged() override;

    bool IsOpenRemoveAds_Override();
    int GetRemoveAdsState_Override() { return IsOpenRemoveAds_Override(); }
    void SetRemoveAds_M();
    void SetRestoreAdsStatic_Override();

    void OnCreate() override { Instance = this; }
    void OnGameStartsAgain() override { IsOpenAdsRepory = false; }
    HostMessages Messages() override;

private:
    void ShowInterst(const std::string& interName, const std::string& mtype, bool IsPauseGame);
    Routine PlayVideo(int videFlag);
    void AnswerVideo(const std::string& flag, bool success);
    void afterVideo(const std::string& text);
    void setVideoButtonStatus(const std::string& text);

    struct InformationFlow {
        Ref<SceneObject> root;
        int scene = 0;
        bool hasOutlets = false;
    };
    int PlaceInformationFlow(InformationFlow flow);
    Routine PlaceInformationFlowAgain();
    void requestGameOverBigAdsCallback(const std::string& text);

    VideoCallBack videoPlayAction; // of the video that was asked for
    std::string shownVideo;        // the flag of the one that the host shows, until it answers
    double ShowVideoInterval = 0;  // the next request is taken from this time on
    float FirstInterstTimes = 0;

    InformationFlow lastInformationFlow;
    int currInformationFlowId = -1; // of the ad on the screen
    std::vector<int> TitleColor{0, 0, 0}, ActionBackgroundColor{0, 0, 0}, ActionColor{0, 0, 0};
};

} // namespace VexSDK
