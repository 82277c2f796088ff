#include "engine/scene/world.h"
#include "engine/system/frame.h"
#include "engine/system/time.h"
#include "engine/widgets/layout_group.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

class Layouts : public testing::Test {
protected:
    void TearDown() override {
        World::Get().Clear();
        Time::Reset();
    }
    static Ref<SceneObject> Box(Ref<SceneObject> parent, Vec2 size) {
        auto box = SceneObject::Create("box", parent);
        box->SetSizeDelta(size);
        return box;
    }
    // Where a child lies in its parent, from the parent's upper left corner, y down.
    static Rect Place(const SceneObject& child) {
        const Rect own = child.GetRect(), outer = child.Parent()->GetRect();
        const Vec2 low = Vec2(child.LocalPosition()) + own.Min();
        return {low.x - outer.x, outer.y + outer.height - low.y - own.height, own.width, own.height};
    }
};

TEST_F(Layouts, GroupsPlaceTheirChildren) {
    struct Case {
        const char* what;
        std::function<void(SceneObject&)> add;
        std::array<Rect, 3> places;
    };
    const Case cases[] = {
        {"row",
         [](SceneObject& o) {
             auto row = o.AddComponent<HorizontalGroup>();
             row->spacing = 10;
             row->padding = {20, 0, 0, 5};
         },
         {Rect{20, 5, 100, 50}, {130, 5, 50, 100}, {190, 5, 10, 10}}},
        {"row in the middle",
         [](SceneObject& o) {
             auto row = o.AddComponent<HorizontalGroup>();
             row->align = row->verticalAlign = 1;
             row->spacing = 20;
         },
         {Rect{100, 175, 100, 50}, {220, 150, 50, 100}, {290, 195, 10, 10}}},
        {"column to the lower right, as wide as the group",
         [](SceneObject& o) {
             auto column = o.AddComponent<VerticalGroup>();
             column->align = column->verticalAlign = 2;
             column->stretchWidth = true;
             column->padding = {0, 40, 0, 0};
         },
         {Rect{0, 200, 400, 50}, {0, 250, 400, 100}, {0, 350, 400, 10}}},
        {"grid by the width",
         [](SceneObject& o) {
             auto grid = o.AddComponent<GridGroup>();
             grid->cellSize = {180, 90};
             grid->spacing = {40, 10};
         },
         {Rect{0, 0, 180, 90}, {220, 0, 180, 90}, {0, 100, 180, 90}}},
        {"grid of two rows",
         [](SceneObject& o) { o.AddComponent<GridGroup>()->rows = 2; },
         {Rect{0, 0, 100, 100}, {0, 100, 100, 100}, {100, 0, 100, 100}}},
    };
    for (auto& test : cases) {
        auto group = Box(nullptr, {400, 400});
        group->SetActive(false);
        std::array children{Box(group, {100, 50}), Box(group, {50, 100}), Box(group, {10, 10})};
        Box(group, {500, 500})->SetActive(false); // takes no room
        children[0]->SetLocalScale({0, 0, 0});    // hidden, but keeps its place
        children[1]->SetPivot({0, 1});
        Box(group, {7, 7})->AddComponent<LayoutElement>()->ignore = true;
        test.add(*group);
        group->SetActive(true);
        for (size_t i = 0; i < 3; ++i) {
            const Rect at = Place(*children[i]), wanted = test.places[i];
            for (auto side : {&Rect::x, &Rect::y, &Rect::width, &Rect::height}) {
                EXPECT_NEAR(at.*side, wanted.*side, 0.001f) << test.what << ", child " << i;
            }
        }
        SceneObject::DestroyNow(group);
    }
}

TEST_F(Layouts, SizesGrowFromTheInside) {
    auto page = Box(nullptr, {400, 400});
    page->SetActive(false);
    page->AddComponent<VerticalGroup>();
    page->AddComponent<ContentFitter>()->vertical = true;
    auto row = Box(page, {400, 0});
    row->AddComponent<HorizontalGroup>();
    row->AddComponent<ContentFitter>()->vertical = true;
    auto tall = Box(row, {50, 120});
    auto last = Box(page, {400, 30});
    page->SetActive(true);
    EXPECT_EQ(page->GetRect().height, 150);
    EXPECT_EQ(Place(*last).y, 120);

    tall->SetSizeDelta({50, 200});
    RunFrame(0.1);
    EXPECT_EQ(page->GetRect().height, 230);
    EXPECT_EQ(Place(*last).y, 200);
    const auto changes = page->Changes();
    RunFrame(0.1);
    EXPECT_EQ(page->Changes(), changes); // nothing to do, nothing done

    page->GetComponent<VerticalGroup>()->spacing = 10;
    RebuildLayout(page);
    EXPECT_EQ(Place(*last).y, 210);
}

TEST_F(Layouts, WhatFitsIntoAListStandsInItsMiddle) {
    const auto list = Box(nullptr, {400, 100}), row = Box(list, {0, 100}), cell = Box(row, {100, 100});
    row->AddComponent<HorizontalGroup>()->align = 1;
    const auto fitter = row->AddComponent<ContentFitter>();
    fitter->horizontal = fitter->fillsParent = true;
    RunFrame(0.1);
    EXPECT_EQ(row->GetRect().width, 400);
    EXPECT_EQ(Place(*cell).x, 150);
    Box(row, {500, 100});
    RunFrame(0.1);
    EXPECT_EQ(row->GetRect().width, 600);
    EXPECT_EQ(Place(*cell).x, 0);
}

TEST_F(Layouts, PictureKeepsItsAspect) {
    struct Case {
        AspectMode mode;
        Vec2 size;
    };
    for (auto& test :
         {Case{AspectMode::WidthControlsHeight, {100, 50}}, Case{AspectMode::HeightControlsWidth, {200, 100}},
          Case{AspectMode::FitInParent, {300, 150}}, Case{AspectMode::EnvelopeParent, {800, 400}}}) {
        auto parent = Box(nullptr, {300, 400});
        auto picture = Box(parent, {100, 100});
        auto fitter = picture->AddComponent<AspectFitter>();
        fitter->ratio = 2;
        fitter->mode = test.mode;
        RunFrame(0.1);
        EXPECT_EQ(picture->GetRect().Size(), test.size) << int(test.mode);
        parent->SetSizeDelta({300, 300}); // followed, too
        RunFrame(0.1);
        if (test.mode == AspectMode::EnvelopeParent) EXPECT_EQ(picture->GetRect().Size(), (Vec2{600, 300}));
        SceneObject::DestroyNow(parent);
    }
}

} // namespace
} // namespace Engine
