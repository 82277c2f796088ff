// Who the wheel of parents draws, where it stops, and what a turn costs.

#include "game/base/video_button.h"
#include "game_screen_test.h"
#include "presentation/sdk/sdk_extension.h"
#include "screens/family/family_choice_ui.h"

#include <gmock/gmock.h>

namespace Velmira2::UI::MainMenu {
namespace {

class ParentWheelTest : public GameTest {
protected:
    // Mothers from 1 on with these weights; the first goes with the fathers 22 and 23, the others with nobody.
    void Seat(const std::vector<int>& weights) {
        std::string rows;
        for (int id = 1; int weight : weights) {
            rows += fmt::format(R"({{"ID":{},"Gender":0,"Probability":{},"Combination":{}}},)", id, weight,
                                id == 1 ? "[22,23]" : "[]");
            ++id;
        }
        for (int id = 21; id <= 24; ++id) rows += fmt::format(R"({{"ID":{},"Gender":1,"Probability":10}},)", id);
        rows.pop_back();
        texts["ParentRandomSystemConfig"] = R"({"Datas":[)" + rows + "]}";
        Start();
    }
    static std::set<int> Drawn(const ParentWheel& wheel) {
        std::set<int> ids;
        for (int i = 0; i < 200; ++i) {
            const auto* row = wheel.Draw();
            ids.insert(row ? row->ID : 0);
        }
        return ids;
    }
};

TEST_F(ParentWheelTest, StopsInTheMiddleOfTheDrawnSegment) {
    struct {
        int mothers, place;
        float angle;
    } cases[] = {{6, 1, 30}, {6, 3, 150}, {6, 6, 330}, {5, 2, 108}, {1, 1, 180}};
    for (auto& [mothers, place, angle] : cases) {
        Seat(std::vector<int>(size_t(mothers), 10));
        const ParentWheel wheel(GenderType::Woman);
        EXPECT_FLOAT_EQ(wheel.StopAngle(wheel.segments[size_t(place) - 1]), angle) << place << " of " << mothers;
    }
}

TEST_F(ParentWheelTest, DrawsByWeight) {
    Seat({0, 0, 5});
    EXPECT_THAT(Drawn(ParentWheel(GenderType::Woman)), testing::ElementsAre(3));
    Seat({4, 0, 4});
    EXPECT_THAT(Drawn(ParentWheel(GenderType::Woman)), testing::ElementsAre(1, 3));
    Seat({0, 0, 0});
    EXPECT_THAT(Drawn(ParentWheel(GenderType::Woman)), testing::ElementsAre(0));
}

TEST_F(ParentWheelTest, DrawsAFatherWhoGoesWithTheMother) {
    Seat({1, 1});
    EXPECT_THAT(Drawn(ParentWheel(GenderType::Man, 1)), testing::ElementsAre(22, 23));
    const ParentWheel lonely(GenderType::Man, 2);
    EXPECT_THAT(Drawn(lonely), testing::ElementsAre(0));
    EXPECT_EQ(lonely.StopAngle(nullptr), 45) << "the wheel still shows all four";
}

class FamilyChoice : public GameScreenTest {};

TEST_F(FamilyChoice, ATurnCostsAVideoWhereThereAreVideos) {
    Tables().dicABTest[1].ChildMixClothOpen = {2, 2, 2};
    for (int visit = 1; visit <= 4; ++visit) {
        const bool hasVideos = visit < 4;
        host->answers["isShowVideoStatic"] = hasVideos;
        GameFrame::SDKExtension::IsOpen(GameFrame::SDKOpenFunction::AdsVideo, true);
        std::vector<Ref<SceneObject>> outlets;
        for (auto* name : {"BtnReStart", "BtnDrawVideo"}) {
            outlets.push_back(SceneObject::Create(name));
            outlets.back()->AddComponent<GameFrame::Tools::UIVideoBtn>();
        }
        const auto layout = Layout(outlets, {"BtnClose", "BtnDraw", "BtnNext", "BtnGoMake"});
        Open<FamilyChoiceUI>(layout);
        EXPECT_EQ(layout->ChildAt("BtnDraw")->IsActive(), visit == 1 || !hasVideos) << visit;
        Screens()->CloseAllNow();
    }
}

} // namespace
} // namespace Velmira2::UI::MainMenu
