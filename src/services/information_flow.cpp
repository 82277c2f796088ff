// Feed ads: the host draws them over a placeholder of a screen, whose own parts are set to what the host leaves free.

#include "engine/system/application.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/tools/clog.h"
#include "presentation/screens/ui_module.h"
#include "presentation/widgets/ui_extension.h"
#include "sdk/core/util.h"
#include "services/ads_manager.h"

namespace VexSDK {

using namespace GameFrame;

namespace {

constexpr int InformationFlowscene = 2, InformationFlowID = 99;
constexpr int NoWidget = -1, NoAd = 0, AdClosed = 3;

// What is shown beside the ad, by the host's status
struct Look {
    bool picture, mask, footer, title;
};
constexpr Look Looks[] = {
    {true, false, false, false}, {false, true, false, false}, {false, true, true, false}, {true, false, true, true}};

// Parts found by their names are images, and a text as the title; outlets are whole nodes.
class Placeholder {
public:
    Placeholder(Ref<SceneObject> root, bool hasOutlets) : hasOutlets(hasOutlets) {
        if (hasOutlets) {
            const OutletObjects outlets(root);
            title = outlets.GetGameObject("afterAd");
            picture = outlets.GetGameObject("PictureRect");
            footer = outlets.GetGameObject("FooterRect");
            mask = outlets.GetGameObject("PictureMask");
            snowflake = outlets.GetGameObject("SnowflakeImg");
        } else {
            picture = root->ChildAt("PictureRect");
            footer = root->ChildAt("FooterRect");
            snowflake = root->ChildAt("SnowflakeImg");
            mask = picture->ChildAt("PictureMask");
            if (!mask) mask = MakeMask(picture);
            if (const auto text = picture->GetComponentBelow<Text>(true)) title = text->sceneObject;
        }
    }

    void HideSnowflake() const {
        if (snowflake) snowflake->SetActive(false);
    }
    void ShowTitle(bool isShown) const {
        if (!title) return;
        if (hasOutlets)
            title->SetActive(isShown);
        else
            UIExtension::SetAlpha(title->GetComponent<Text>(), isShown);
    }
    void Show(const Look& look) const {
        ShowPart(picture, look.picture);
        ShowPart(footer, look.footer);
        mask->SetActive(look.mask);
        ShowTitle(look.title);
    }

    Ref<SceneObject> picture, footer;

private:
    static Ref<SceneObject> MakeMask(Ref<SceneObject> picture) {
        const auto mask = SceneObject::Create("PictureMask", picture);
        mask->UseRect();
        mask->Fill();
        mask->AddComponent<Image>();
        return mask;
    }
    void ShowPart(Ref<SceneObject> part, bool isShown) const {
        if (hasOutlets)
            part->SetActive(isShown);
        else
            part->GetComponent<Image>()->SetEnabled(isShown);
    }

    bool hasOutlets;
    Ref<SceneObject> mask, snowflake, title;
};

} // namespace

void AdsManager::SetInformationFlowUIColor(int titleColorR, int titleColorG, int titleColorB,
                                           int actionBackgroundColorR, int actionBackgroundColorG,
                                           int actionBackgroundColorB, int actionColorR, int actionColorG,
                                           int actionColorB) {
    TitleColor = {titleColorR, titleColorG, titleColorB};
    ActionBackgroundColor = {actionBackgroundColorR, actionBackgroundColorG, actionBackgroundColorB};
    ActionColor = {actionColorR, actionColorG, actionColorB};
}

std::vector<int> AdsManager::CalculationPlatformRect(const std::array<Vec2, 4>& Points) {
    const auto& [topLeft, bottomLeft, topRight, bottomRight] = Points;
    return {int(topLeft.x), int(Application::ScreenSize().y - topLeft.y), int(topRight.x - topLeft.x),
            int(topLeft.y - bottomLeft.y)};
}

int AdsManager::ShowInformationFlow(Ref<SceneObject> InformationFlowRoot) {
    return PlaceInformationFlow({InformationFlowRoot, InformationFlowscene, false});
}
int AdsManager::ShowInformationFlowNew(Ref<SceneObject> InformationFlowRoot, int SceneId) {
    return PlaceInformationFlow({InformationFlowRoot, SceneId, true});
}

int AdsManager::PlaceInformationFlow(InformationFlow flow) {
    lastInformationFlow = flow;
    const Placeholder placeholder(flow.root, flow.hasOutlets);
    placeholder.HideSnowflake();
    placeholder.ShowTitle(false);
    const bool isAdFree = IsOpenRemoveAds_Override();
    if (isAdFree && flow.hasOutlets) CLog::AdsLog("Ads:去除广告，信息流状态设置成0");
    const int status = isAdFree ? NoAd : GetAdsStatusStatic(flow.scene, InformationFlowID);
    CLog::AdsLog("Ads:信息流状态=====" + std::to_string(status));
    if (status >= 0 && status < int(std::size(Looks))) placeholder.Show(Looks[status]);
    if (status == NoAd) return NoWidget;

    const auto area = [](Ref<SceneObject> part) {
        const auto camera = GameFrameEntry::GetModule<UIModule>()->UICamera;
        return CalculationPlatformRect(UIExtension::GetRect4ScreenPointPoint(part, camera));
    };
    const auto root = area(flow.root);
    const auto areaInRoot = [&](Ref<SceneObject> part) {
        auto rect = area(part);
        rect[0] -= root[0];
        rect[1] -= root[1];
        return rect;
    };
    currInformationFlowId =
        ShowAdsStatic(flow.scene, InformationFlowID, root, areaInRoot(placeholder.picture),
                      areaInRoot(placeholder.footer), TitleColor, ActionBackgroundColor, ActionColor);
    return currInformationFlowId;
}

void AdsManager::RemoveInformationFlow(int id) {
    if (id < 0) return;
    CLog::AdsLog(Format("Ads:InformationFlow====移除信息流[{0}]", currInformationFlowId));
    RemoveAdsWidgetStatic(std::exchange(currInformationFlowId, NoWidget));
}

void AdsManager::requestGameOverBigAdsCallback(const std::string& text) {
    CLog::AdsLog("Ads:requestGameOverBigAdsCallback" + text);
    const bool isClosed = Util::DataParse(text).Int("result") == AdClosed;
    if (currInformationFlowId < 0) return CLog::AdsLog("Ads:请求移除信息流失败，信息流ID为小于0");
    if (isClosed) RemoveInformationFlow(currInformationFlowId);
    const auto& [root, scene, hasOutlets] = lastInformationFlow;
    if (!root) return; // its screen has closed
    const Placeholder placeholder(root, hasOutlets);
    if (isClosed)
        placeholder.Show(Looks[NoAd]);
    else
        placeholder.HideSnowflake();
}

void AdsManager::NotifyScreenSizeChanged() { StartRoutine(PlaceInformationFlowAgain()); }

// Once the screens have their new places.
Routine AdsManager::PlaceInformationFlowAgain() {
    co_await Seconds(0.2);
    if (currInformationFlowId < 0 || !lastInformationFlow.root) {
        CLog::AdsLog("Ads:InformationFlow====信息流还没有显示，不用处理分辨率变化导致信息流错位问题");
        co_return;
    }
    const Vec2 screen = Application::ScreenSize();
    CLog::AdsLog(Format("Ads:InformationFlow====屏幕分辨率发生变化,关闭信息流。重新打开一次 Screen.height[{0}] "
                        "Screen.width[{1}]",
                        screen.y, screen.x));
    RemoveInformationFlow(currInformationFlowId);
    PlaceInformationFlow(lastInformationFlow);
}

} // namespace VexSDK
