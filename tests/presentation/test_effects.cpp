#include "engine/drawing/graphic.h"
#include "presentation/effects/effect_module.h"
#include "resources/resources_test.h"

namespace GameFrame {
namespace {

class Effects : public ResourcesTest {
protected:
    void SetUp() override {
        ResourcesTest::SetUp();
        Store("effect/ui/spark.prefab.bundle", Zip({{"spark.prefab", "<node name='spark'><SpriteRenderer/></node>"}}));
        StoreLists();
        Start();
        SortingLayers::Set({"Default", "UIWindow", "Top"});
        module->SetEffectData(OneRow());
        auto canvas = window->AddComponent<Canvas>();
        canvas->sortingLayer = "UIWindow";
        canvas->sortingOrder = 10;
    }
    static OrderedMap<int, EffectData> OneRow() {
        EffectData row;
        row.id = 7;
        row.res = "spark";
        row.duration = 2;
        OrderedMap<int, EffectData> rows;
        rows.emplace(7, row);
        return rows;
    }
    std::pair<std::string, int> SortingOf(int effect) {
        RunUntil([&] { return bool(module->Get(effect)->gameObject); });
        return module->Get(effect)->gameObject->GetComponent<SpriteRenderer>()->OwnSorting();
    }

    Ptr<EffectModule> module = GameFrameEntry::GetModule<EffectModule>();
    Ref<SceneObject> window = SceneObject::Create("window");
};

TEST_F(Effects, StandAboveTheirCanvasOrWhereTheyAreTold) {
    using Sorting = std::pair<std::string, int>;
    EXPECT_EQ(SortingOf(module->Show(7, window)), Sorting("UIWindow", 11));
    EXPECT_EQ(SortingOf(module->Show(7, {}, window, -1, 5)), Sorting("Top", 5));
    EXPECT_EQ(SortingOf(module->Show(7, {}, window, 1, 5)), Sorting("UIWindow", 5));
    EXPECT_EQ(SortingOf(module->Show(7, {}, window, -1, EffectModule::KeepSorting)), Sorting("Default", 0));
}

TEST_F(Effects, EndAfterTheirTimeOrWhenClosed) {
    EXPECT_EQ(module->Show(8, window), 0); // no such row
    const int closed = module->Show(7, window), shown = module->Show(7, window);
    module->Close(closed); // while it loads
    SortingOf(shown);
    for (int i = 0; i < 18; ++i) Frame(0.1f);
    EXPECT_EQ(window->ChildCount(), 1);
    for (int i = 0; i < 4; ++i) Frame(0.1f);
    EXPECT_EQ(window->ChildCount(), 0);
    EXPECT_FALSE(module->Get(shown));
}

} // namespace
} // namespace GameFrame
