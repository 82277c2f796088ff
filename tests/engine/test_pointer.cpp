#include "pointer_fixture.h"

#include "engine/scene/layers.h"
#include "engine/widgets/collider.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace Engine {
namespace {

using Texts = std::vector<std::string>;
Texts heard;

void Note(Component& component, const char* what) { heard.push_back(component.sceneObject->name + " " + what); }

class Touchable : public Component,
                  public PointerEnterHandler,
                  public PointerExitHandler,
                  public PointerDownHandler,
                  public PointerUpHandler,
                  public PointerClickHandler {
public:
    TYPE(Touchable, Component)
    std::function<void()> onUp, onClick;
    void OnPointerEnter(PointerEvent& e) override { Note(*this, e.entered == sceneObject ? "enter" : "enter below"); }
    void OnPointerExit(PointerEvent&) override { Note(*this, "exit"); }
    void OnPointerDown(PointerEvent&) override { Note(*this, "down"); }
    void OnPointerUp(PointerEvent&) override {
        Note(*this, "up");
        if (onUp) onUp();
    }
    void OnPointerClick(PointerEvent&) override {
        Note(*this, "click");
        if (onClick) onClick();
    }
};

class Draggable : public Component,
                  public BeginDragHandler,
                  public DragHandler,
                  public EndDragHandler,
                  public DropHandler {
public:
    TYPE(Draggable, Component)
    void OnBeginDrag(PointerEvent&) override { Note(*this, "begin"); }
    void OnDrag(PointerEvent&) override { Note(*this, "drag"); }
    void OnEndDrag(PointerEvent&) override { Note(*this, "end"); }
    void OnDrop(PointerEvent&) override { Note(*this, "drop"); }
};

class PointerEvents : public PointerTest {
protected:
    void SetUp() override {
        PointerTest::SetUp();
        heard.clear();
    }
    static Texts Heard() { return std::exchange(heard, {}); }
    std::string TopAt(Vec2 at) const {
        const auto hits = system->HitAll(at);
        return hits.empty() ? "" : hits.front().object->name;
    }
};

TEST_F(PointerEvents, ReleaseTellsUpClickExit) {
    auto panel = Picture("panel", canvas, {500, 500}, {400, 400});
    auto button = Picture("button", panel, {500, 500}, {100, 100});
    panel->AddComponent<Touchable>();
    button->AddComponent<Touchable>();
    Tap({500, 500});
    EXPECT_EQ(Heard(), (Texts{"button enter", "panel enter below", "button down", "button up", "button click",
                              "button exit", "panel exit"}));
    Down({500, 500});
    Move({620, 500}); // off the button, still on the panel
    Up({620, 500});
    EXPECT_EQ(Heard(),
              (Texts{"button enter", "panel enter below", "button down", "button exit", "button up", "panel exit"}));
}

// As every button does while it is pressed.
TEST_F(PointerEvents, ButtonThatShrinksUnderTheFingerHearsItsEdge) {
    auto panel = Picture("panel", canvas, {500, 500}, {400, 400});
    auto button = Picture("button", panel, {500, 500}, {100, 100});
    button->AddComponent<Touchable>();
    const auto clicks = [&](Vec2 from, Vec2 to) {
        Down(from);
        button->SetLocalScale({0.8f, 0.8f, 1});
        Step();
        Up(to);
        button->SetLocalScale(Vec3::One());
        return std::ranges::count(Heard(), "button click");
    };
    EXPECT_EQ(clicks({546, 500}, {546, 500}), 1);
    EXPECT_EQ(clicks({500, 500}, {546, 500}), 1);
    EXPECT_EQ(clicks({546, 500}, {556, 500}), 0) << "beside it";
    Picture("dialog", canvas, {500, 500}, {900, 900})->SetActive(false);
    Down({546, 500});
    button->SetLocalScale({0.8f, 0.8f, 1});
    canvas->ChildAt("dialog")->SetActive(true);
    Up({546, 500});
    EXPECT_EQ(std::ranges::count(Heard(), "button click"), 0) << "covered meanwhile";
}

TEST_F(PointerEvents, TapBetweenTwoFramesIsATap) {
    Picture("button", canvas, {500, 500}, {100, 100})->AddComponent<Touchable>();
    Input::FingerDown(0, {500, 500});
    Input::FingerUp(0, {500, 500});
    Input::FingerDown(0, {500, 500});
    Input::FingerUp(0, {500, 500});
    Step();
    EXPECT_TRUE(Input::WentPointerDown());
    EXPECT_TRUE(system->IsPointerOverObject());
    Step();
    EXPECT_TRUE(Input::WentPointerUp());
    Step(2);
    EXPECT_EQ(std::ranges::count(heard, "button click"), 2);
    Step();
    EXPECT_TRUE(Input::Touches().empty());
    EXPECT_FALSE(system->IsPointerOverObject());
}

TEST_F(PointerEvents, DragTakesThePressFromWhatLiesInIt) {
    auto list = Picture("list", canvas, {500, 500}, {600, 600});
    auto button = Picture("button", list, {500, 500}, {400, 400});
    list->AddComponent<Draggable>();
    button->AddComponent<Touchable>();
    Tap({500, 500});
    Heard();
    Application::Get().dpi = 45; // a television's
    Down({500, 500});
    Move({508, 500}); // a finger never holds still
    Move({530, 500});
    Up({530, 500});
    Application::Get().dpi = 0;
    EXPECT_EQ(Heard(), (Texts{"button enter", "button down", "list begin", "button up", "list drag", "list drop",
                              "list end", "button exit"}));
    // On one object the click arrives, before the end of the drag.
    button->AddComponent<Draggable>();
    Down({500, 500});
    Move({530, 500});
    Up({530, 500});
    EXPECT_EQ(Heard(), (Texts{"button enter", "button down", "button begin", "button drag", "button up", "button click",
                              "button end", "button exit"}));
}

TEST_F(PointerEvents, WhatAnEarlierHandlerSwitchedOffHearsNoMore) {
    auto button = Picture("button", canvas, {500, 500}, {100, 100});
    auto first = button->AddComponent<Touchable>();
    first->onUp = [&] { button->SetActive(false); };
    Tap({500, 500});
    EXPECT_EQ(Heard(), (Texts{"button enter", "button down", "button up"}));

    button->SetActive(true);
    first->onUp = {};
    first->onClick = [&] { SetTakesPointer(canvas, false); }; // its screen begins to close
    Tap({500, 500});
    Tap({500, 500});
    EXPECT_EQ(Heard(), (Texts{"button enter", "button down", "button up", "button click"}));
    SetTakesPointer(canvas, true);
    first->onClick = [&] { SceneObject::Destroy(button); };
    Tap({500, 500});
    EXPECT_EQ(Heard(), (Texts{"button enter", "button down", "button up", "button click"}));
}

TEST_F(PointerEvents, AllComponentsOfTheNearestObjectHear) {
    auto panel = Picture("panel", canvas, {500, 500}, {400, 400});
    panel->AddComponent<Touchable>();
    panel->AddComponent<Touchable>()->onClick = [] { throw std::runtime_error("a handler's error"); };
    panel->AddComponent<Touchable>();
    Picture("inner", panel, {500, 500}, {100, 100})->AddComponent<Touchable>()->SetEnabled(false);
    Tap({500, 500});
    EXPECT_EQ(std::ranges::count(heard, "panel click"), 3);
}

TEST_F(PointerEvents, GoneEventSystemEndsThePress) {
    Picture("button", canvas, {500, 500}, {100, 100})->AddComponent<Touchable>();
    Down({500, 500});
    system->sceneObject->SetActive(false);
    Step();
    EXPECT_EQ(Heard(), (Texts{"button enter", "button down", "button up", "button exit"}));
    EXPECT_FALSE(EventSystem::Current());
    system->sceneObject->SetActive(true);
    Up({500, 500});
    EXPECT_EQ(Heard(), Texts());
}

TEST_F(PointerEvents, TwoFingersPressTwoButtons) {
    Picture("a", canvas, {200, 500}, {100, 100})->AddComponent<Touchable>();
    Picture("b", canvas, {800, 500}, {100, 100})->AddComponent<Touchable>();
    Down({200, 500}, 0);
    Down({800, 500}, 1);
    Up({200, 500}, 0);
    Up({800, 500}, 1);
    EXPECT_EQ(std::ranges::count(heard, "a click") + std::ranges::count(heard, "b click"), 2);
}

// What a tap at 500, 500 reaches after a change to "top", which lies over "below".
TEST_F(PointerEvents, TopmostShownGraphicIsHit) {
    struct Case {
        const char* what;
        std::function<void(SceneObject& group, SceneObject& top)> change;
        const char* hit;
    };
    const Case cases[] = {
        {"nothing", [](auto&, auto&) {}, "top"},
        {"no raycast", [](auto&, auto& top) { top.template GetComponent<Image>()->raycast = false; }, "below"},
        {"disabled", [](auto&, auto& top) { top.template GetComponent<Image>()->SetEnabled(false); }, "below"},
        {"transparent", [](auto&, auto& top) { top.template GetComponent<Image>()->color.a = 0; }, "top"},
        {"zero scale",
         [](auto& group, auto&) {
             group.SetLocalScale({0, 0, 0});
         },
         "below"},
        {"flat in z",
         [](auto& group, auto&) {
             group.SetLocalScale({1, 1, 0});
         },
         "top"},
        {"turned",
         [](auto&, auto& top) {
             top.SetLocalEuler({0, 0, 45});
         },
         "top"},
        {"faded group", [](auto& group, auto&) { group.template AddComponent<CanvasGroup>()->alpha = 0; }, "below"},
        {"group that lets through",
         [](auto& group, auto&) { group.template AddComponent<CanvasGroup>()->blocksRaycasts = false; }, "below"},
        {"masked",
         [](auto& group, auto&) {
             group.template AddComponent<RectMask>();
             group.SetSizeDelta({50, 50});
             group.SetAnchoredPosition({-300, 0});
             group.Child(0)->SetPosition({0, 0});
         },
         "below"},
        {"nested canvas behind",
         [](auto& group, auto&) {
             auto canvas = group.template AddComponent<Canvas>();
             canvas->overrideSorting = true;
             canvas->sortingOrder = -1;
             group.template AddComponent<Raycaster>();
         },
         "below"},
        {"nested canvas without a raycaster", [](auto& group, auto&) { group.template AddComponent<Canvas>(); },
         "below"},
        {"closing screen", [](auto& group, auto&) { SetTakesPointer(&group, false); }, "top"},
    };
    for (auto& test : cases) {
        auto below = Picture("below", canvas, {500, 500}, {300, 300});
        auto group = Box("group", canvas, {500, 500}, {300, 300});
        auto top = Picture("top", group, {500, 500}, {100, 100});
        test.change(*group, *top);
        EXPECT_EQ(TopAt({500, 500}), test.hit) << test.what;
        SceneObject::DestroyNow(below);
        SceneObject::DestroyNow(group);
    }
}

TEST_F(PointerEvents, CollidersLieWhereTheirPicturesDo) {
    auto sprite = [&](const char* name, int order) {
        auto object = Box(name, canvas, {500, 500}, {0, 0});
        auto picture = SceneObject::Create("picture", object)->AddComponent<SpriteRenderer>();
        picture->order = order;
        object->AddComponent<BoxCollider>()->size = {100, 100};
        return object;
    };
    auto back = sprite("back", 1), front = sprite("front", 2);
    EXPECT_EQ(TopAt({500, 500}), ""); // nobody there handles anything
    back->AddComponent<Touchable>();
    front->AddComponent<Touchable>();
    EXPECT_EQ(TopAt({500, 500}), "front");
    EXPECT_EQ(TopAt({560, 500}), "");
    front->SetLocalScale({1, 0, 1});
    EXPECT_EQ(TopAt({500, 500}), "back");
    Down({500, 500});
    EXPECT_FALSE(system->IsPointerOverObject()); // counts widgets only

    auto cover = Picture("cover", canvas, {500, 500}, {100, 100});
    cover->AddComponent<Canvas>()->overrideSorting = true;
    cover->GetComponent<Canvas>()->sortingOrder = 3;
    cover->AddComponent<Raycaster>();
    EXPECT_EQ(TopAt({500, 500}), "cover");
    EXPECT_TRUE(system->IsPointerOverObject());

    back->layer = Layers::Named("nail");
    const auto camera = Camera::Main();
    EXPECT_EQ(Pick(*camera, {500, 500}, Layers::Named("nail"))->sceneObject, back);
    EXPECT_FALSE(Pick(*camera, {500, 500}, Layers::Named("ring")));
}

TEST(Colliders, PolygonHoldsWhatItsOutlineEncloses) {
    PolygonCollider letterL;
    EXPECT_FALSE(letterL.Contains({0, 0}));
    letterL.points = {{0, 0}, {3, 0}, {3, 1}, {1, 1}, {1, 3}, {0, 3}};
    for (Vec2 inside : {Vec2{0.5f, 0.5f}, {2, 0.5f}, {0.5f, 2}}) EXPECT_TRUE(letterL.Contains(inside));
    for (Vec2 outside : {Vec2{2, 2}, {-1, 0.5f}, {0.5f, 4}}) EXPECT_FALSE(letterL.Contains(outside));
}

} // namespace
} // namespace Engine
