// What layouts and screens may use and none does yet.

#include "engine/text/text.h"
#include "engine/widgets/collider.h"
#include "presentation/widgets/event_listener.h"
#include "screen_test.h"
#include "screens/album/photo_background_ui.h"
#include "screens/christmas/christamas_reward_item.h"
#include "screens/common/layout_tables.h"
#include "screens/common/touch_areas.h"
#include "screens/common/value_tween.h"
#include "screens/looks/make_up_recommend_ui.h"
#include "screens/looks/select_ui.h"

namespace Velmira2 {

class SpareWidgets : public ScreenTest {
protected:
    template <class Item> int TapsHeard(const std::vector<std::string>& outlets) const {
        const auto item = New<Item>();
        item->Instantiate(Cell("cell", outlets), canvas);
        int taps = 0;
        item->onClick = [&](Item& tapped) { taps += &tapped == item.Get(); };
        PointerEvent tap;
        item->gameObject->template GetComponent<GameFrame::EventListener>()->OnPointerClick(tap);
        item->Dispose();
        return taps;
    }
};

TEST_F(SpareWidgets, EachCellTellsThatItWasTapped) {
    using namespace UI::MainMenu;
    EXPECT_EQ(TapsHeard<head_Item>({"select", "head_icon"}), 1);
    EXPECT_EQ(TapsHeard<background_Item>({"Photo_S"}), 1);
    EXPECT_EQ(TapsHeard<Recommend_Item>({"Lock_Btn", "MaskImg"}), 1);
    EXPECT_EQ(TapsHeard<ChristamasRewardItem>({"BtnJump"}), 1);
}

TEST_F(SpareWidgets, AValueArrivesAndSaysSoOnce) {
    const auto object = SceneObject::Create("object", canvas);
    float value = 0;
    int ends = 0;
    const auto end = [&] { ++ends; };
    for (const float seconds : {1.f, 0.f}) {
        value = 0, ends = 0;
        UI::Tween::ValueTo(
            object, false, [&](Vec3 now) { value = now.x; }, end, {}, {10, 0, 0}, seconds);
        Play(1.2);
        EXPECT_FLOAT_EQ(value, 10) << seconds;
        EXPECT_EQ(ends, 1) << seconds;
    }
}

TEST_F(SpareWidgets, AModelsTableEndsAtANameGivenTwice) {
    const auto model = SceneObject::Create("model", canvas);
    const auto first = SceneObject::Create("first", model), second = SceneObject::Create("second", model);
    const auto table = model->AddComponent<UI::ModelOutlet>();
    first->AddComponent<Text>();
    table->OutletInfos = {{"x", first}, {"x", second}, {"z", second}};
    EXPECT_EQ(table->GetNode("x"), first);
    EXPECT_FALSE(table->GetNode("z"));
    EXPECT_TRUE(table->GetComponent<Text>("x"));
    EXPECT_FALSE(table->GetComponent<Text>("none"));
}

TEST_F(SpareWidgets, APolygonTakesTouchesWithinItself) {
    const auto object = SceneObject::Create("object", canvas);
    object->UseRect();
    object->SetSizeDelta({100, 100});
    object->AddComponent<PolygonCollider>()->points = {{0, 0}, {50, 0}, {0, 50}};
    const auto image = object->AddComponent<UI::UIPolygonImage>();
    EXPECT_TRUE(image->IsHit({10, 10}));
    EXPECT_FALSE(image->IsHit({40, 40}));
    EXPECT_FALSE(image->IsHit({-10, 10}));
}

} // namespace Velmira2
