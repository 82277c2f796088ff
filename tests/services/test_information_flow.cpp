#include "engine/drawing/camera.h"
#include "engine/drawing/graphic.h"
#include "presentation/screens/ui_module.h"
#include "services/ads_test.h"

namespace VexSDK {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

// Feed ads over a placeholder of 300 x 200 pixels, 100 from the screen's left and upper edges.
class InformationFlow : public AdsTest {
protected:
    void SetUp() override {
        AdsTest::SetUp();
        const auto camera = SceneObject::Create("camera")->AddComponent<Camera>();
        const Vec2 screen = Application::ScreenSize();
        camera->size = screen.y / 2;
        GameFrame::GameFrameEntry::GetModule<GameFrame::UIModule>()->UICamera = camera;

        root = Part("root", nullptr, {300, 200}, {250 - screen.x / 2, screen.y / 2 - 200});
        picture = Part("PictureRect", root, {300, 150}, {0, 25});
        footer = Part("FooterRect", root, {300, 50}, {0, -75});
        host->answers["showAdsStatic"] = 7;
    }
    static Ref<SceneObject> Part(const std::string& name, Ref<SceneObject> parent, Vec2 size, Vec2 place) {
        const auto part = SceneObject::Create(name, parent);
        part->UseRect();
        part->SetSizeDelta(size);
        part->SetLocalPosition({place.x, place.y, 0});
        part->AddComponent<Image>();
        return part;
    }
    void AddOutlets() {
        const auto outlets = root->AddComponent<GameFrame::UIOutlet>();
        for (auto& part : {picture, footer, Part("PictureMask", picture, {300, 150}, {}), Part("afterAd", root, {}, {}),
                           Part("SnowflakeImg", root, {}, {})})
            outlets->OutletInfos.push_back({part->name, "", part});
    }
    std::vector<std::string> Post(const std::string& message, const std::string& text) {
        host->Take();
        Host::Post(message, text);
        RunFrames(20);
        return host->Take();
    }

    Ref<SceneObject> root, picture, footer;
};

TEST_F(InformationFlow, IsDrawnWhereItsPlaceholderLies) {
    host->answers["getAdsStatusStatic"] = 2;
    ads->SetInformationFlowUIColor(1, 2, 3, 4, 5, 6, 7, 8, 9);
    EXPECT_EQ(ads->ShowInformationFlow(root), 7);
    EXPECT_THAT(host->Take("showAds"), ElementsAre("showAdsStatic(2, 99, [100 100 300 200], [0 0 300 150], "
                                                   "[0 150 300 50], [1 2 3], [4 5 6], [7 8 9])"));
    const auto mask = picture->ChildAt("PictureMask");
    EXPECT_TRUE(mask->IsActive());
    EXPECT_EQ(mask->GetRect().Size(), Vec2(300, 150));
    EXPECT_FALSE(picture->GetComponent<Image>()->IsEnabled());

    ads->SetRemoveAds_M();
    EXPECT_EQ(ads->ShowInformationFlow(root), -1);
    EXPECT_THAT(host->Take("showAds"), IsEmpty());
    EXPECT_FALSE(mask->IsActive());
    EXPECT_TRUE(picture->GetComponent<Image>()->IsEnabled());
}

TEST_F(InformationFlow, FollowsTheScreenUntilTheHostClosesIt) {
    AddOutlets();
    host->answers["getAdsStatusStatic"] = 1;
    ads->ShowInformationFlowNew(root, 5);
    auto calls = Post("notifyScreenSizeChanged", "");
    EXPECT_THAT(calls, Contains("removeAdsWidgetStatic(7)"));
    EXPECT_THAT(calls, Contains(StartsWith("showAdsStatic(5, ")));
    EXPECT_FALSE(picture->IsActive());

    EXPECT_THAT(Post("requestGameOverBigAdsCallback", R"({"result":"3"})"), ElementsAre("removeAdsWidgetStatic(7)"));
    EXPECT_TRUE(picture->IsActive());
    EXPECT_THAT(Post("notifyScreenSizeChanged", ""), IsEmpty());
}

} // namespace
} // namespace VexSDK
