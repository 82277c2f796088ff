#include "pointer_fixture.h"

namespace Engine {
namespace {

class Widgets : public PointerTest {
protected:
    // A view of 400 x 400 in the middle, on a content of that height that begins at its top.
    Ref<ScrollView> List(float height) {
        auto view = Picture("view", canvas, {500, 500}, {400, 400});
        auto content = Box("content", view, {500, 500}, {400, height});
        content->SetAnchors({0, 1}, {1, 1});
        content->SetPivot({0.5f, 1});
        content->SetSizeDelta({0, height});
        content->SetAnchoredPosition({});
        auto scroll = view->AddComponent<ScrollView>();
        scroll->content = content;
        scroll->horizontal = false;
        return scroll;
    }
};

TEST_F(Widgets, ButtonCallsItsListenersWhileItMay) {
    auto object = Picture("button", canvas, {500, 500}, {100, 100});
    auto button = object->AddComponent<Button>();
    button->target = object->GetComponent<Image>();
    button->disabledColor = {0.5f, 0.5f, 0.5f, 1};
    int clicks = 0;
    button->onClick.Add([&] { ++clicks; });
    Tap({500, 500});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(system->selected, object);
    auto group = canvas->AddComponent<CanvasGroup>();
    group->interactable = false;
    Tap({500, 500});
    EXPECT_EQ(button->target->color.r, 0.5f);
    group->interactable = true;
    button->SetEnabled(false);
    Tap({500, 500});
    EXPECT_EQ(clicks, 1);
    button->SetEnabled(true);
    Tap({500, 500});
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(button->target->color, Color::White());
}

TEST_F(Widgets, SliderFollowsTheFinger) {
    auto track = Picture("slider", canvas, {500, 500}, {200, 40});
    auto handle = Picture("handle", track, {500, 500}, {40, 40});
    auto slider = track->AddComponent<Slider>();
    slider->handleRect = handle;
    slider->maxValue = 10;
    std::vector<float> values;
    slider->onValueChanged.Add([&](float value) { values.push_back(value); });
    Down({450, 500});
    Move({500, 500});
    Move({900, 500});
    Up({900, 500});
    ASSERT_EQ(values.size(), 3u);
    EXPECT_NEAR(values[0], 2.5f, 0.01f);
    EXPECT_NEAR(values[1], 5, 0.01f);
    EXPECT_EQ(values[2], 10);
    slider->value = 5; // plain data: the next frame shows it
    Step();
    EXPECT_EQ(handle->AnchorMin().x, 0.5f);
}

TEST_F(Widgets, ContentFollowsTheFingerAndGlidesOn) {
    auto list = List(2000);
    const auto place = [&] { return list->content->AnchoredPosition().y; };
    auto item = Picture("item", list->content, {500, 500}, {400, 100})->AddComponent<Button>();
    int clicks = 0;
    item->onClick.Add([&] { ++clicks; });
    Down({500, 500});
    for (int y = 520; y <= 600; y += 20) Move({500, float(y)});
    EXPECT_NEAR(place(), 100, 0.01f);
    Up({500, 600});
    EXPECT_EQ(clicks, 0);
    Step(10);
    const float later = place();
    EXPECT_GT(later, 150);
    Down({500, 500}); // holds what glides
    Step();
    const float held = place();
    Step(10);
    EXPECT_EQ(place(), held);
    Up({500, 500});

    list->SetNormalizedPosition({0, 0});
    EXPECT_NEAR(place(), 1600, 0.01f);
    EXPECT_NEAR(list->NormalizedPosition().y, 0, 0.001f);
}

// A small finger slips. Only where the list goes along with it the tap is none.
TEST_F(Widgets, ATapThatSlipsWhereNothingMovesIsOne) {
    for (const float height : {2000.0f, 100.0f}) {
        auto list = List(height);
        int clicks = 0;
        Picture("item", list->content, {500, 500}, {400, 100})->AddComponent<Button>()->onClick.Add([&] { ++clicks; });
        const Vec2 slip = height > 1000 ? Vec2{530, 500} : Vec2{500, 530};
        Down({500, 500});
        Move(slip);
        Up(slip);
        EXPECT_EQ(clicks, 1) << height;
        SceneObject::DestroyNow(list->sceneObject);
    }
}

TEST_F(Widgets, ContentStaysWithTheFirstFinger) {
    auto list = List(2000);
    Down({500, 500});
    Move({500, 540});
    Down({400, 400}, 1); // a palm comes and goes
    Move({400, 450}, 1);
    Up({400, 450}, 1);
    Move({500, 600});
    EXPECT_NEAR(list->content->AnchoredPosition().y, 100, 0.01f);
}

TEST_F(Widgets, ContentComesBackFromBeyondItsEdge) {
    struct Case {
        Movement movement;
        float height, pulled, rest;
    };
    for (auto& test : {Case{Movement::Elastic, 2000, -70, 0}, Case{Movement::Clamped, 2000, 0, 0},
                       Case{Movement::Unrestricted, 2000, -150, -150}, Case{Movement::Elastic, 100, 0, 0}}) {
        auto list = List(test.height);
        list->movement = test.movement;
        Down({500, 650});
        Move({500, 500}); // downwards, at the top already
        Step(30);         // held still
        EXPECT_NEAR(list->content->AnchoredPosition().y, test.pulled, 8) << test.height;
        Up({500, 500});
        Step(90);
        EXPECT_NEAR(list->content->AnchoredPosition().y, test.rest, 0.1f) << test.height;
        SceneObject::DestroyNow(list->sceneObject);
    }
}

TEST_F(Widgets, FieldTakesTypedText) {
    auto field = Picture("field", canvas, {500, 500}, {200, 50})->AddComponent<InputField>();
    field->characterLimit = 4;
    std::string ended;
    field->onEndEdit.Add([&](const std::string& text) { ended = text; });
    Input::Typed("no");
    Step();
    Tap({500, 500});
    Input::Typed("aé字xyz");
    Step();
    EXPECT_EQ(field->text, "aé字x");
    for (int i = 0; i < 2; ++i) Input::Key(int(KeyCode::Backspace), true);
    Step();
    EXPECT_EQ(field->text, "aé");
    Tap({100, 100});
    EXPECT_EQ(ended, "aé");
}

} // namespace
} // namespace Engine
