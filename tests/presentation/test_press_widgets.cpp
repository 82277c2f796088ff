#include "engine/pointer_fixture.h"
#include "kernel/tools/utils.h"
#include "presentation/widgets/button_scale.h"
#include "presentation/widgets/long_press.h"
#include "presentation/widgets/ui_extension.h"

namespace GameFrame {

class PressWidgets : public PointerTest {
protected:
    void SetUp() override {
        PointerTest::SetUp();
        picture = Picture("button", canvas, Middle, {200, 200});
        picture->SetLocalScale({2, 2, 1});
    }
    static void Wait(double seconds) { Step(int(std::lround(seconds * 60))); }
    static constexpr Vec2 Middle{500, 500};
    Ref<SceneObject> picture;
};

TEST_F(PressWidgets, AButtonGivesWayAndSpringsBack) {
    const auto button = picture->AddComponent<Button>();
    picture->AddComponent<ButtonScale>();
    Down(Middle);
    Wait(0.2);
    EXPECT_FLOAT_EQ(picture->LocalScale().x, 1.6f);
    Up(Middle);
    Wait(0.2);
    EXPECT_FLOAT_EQ(picture->LocalScale().x, 2);
    Tap(Middle); // quicker than its movement
    Wait(0.2);
    EXPECT_FLOAT_EQ(picture->LocalScale().x, 2);
    Down(Middle);
    Wait(0.2);
    picture->SetActive(false); // by the other hand
    Up(Middle);
    picture->SetActive(true);
    Wait(0.2);
    EXPECT_FLOAT_EQ(picture->LocalScale().x, 2);

    button->interactable = false;
    Down(Middle);
    Wait(0.2);
    EXPECT_FLOAT_EQ(picture->LocalScale().x, 2);
    Up(Middle);
}

TEST_F(PressWidgets, AButtonThatWasHiddenAtFirstKeepsItsSize) {
    picture->AddComponent<Button>();
    picture->SetLocalScale({0, 0, 1}); // as a clip leaves it that lets it grow
    picture->AddComponent<ButtonScale>();
    Wait(0.1);
    picture->SetLocalScale({2, 2, 1});
    Tap(Middle);
    Wait(0.3);
    EXPECT_FLOAT_EQ(picture->LocalScale().x, 2);
}

TEST_F(PressWidgets, AHeldButtonPulsesUntilItIsHidden) {
    const auto button = picture->AddComponent<ButtonScale>();
    button->IsRepeating = true;
    Down(Middle);
    EXPECT_FLOAT_EQ(picture->LocalScale().x, 2);
    for (int i = 0; i < 2; ++i) {
        button->OnHold();
        Wait(0.05);
        button->OnHold(); // in the middle of the first
        EXPECT_NEAR(picture->LocalScale().x, 0.8, 0.05);
        ExtensionMethods::SetVisible(picture, false);
        Wait(0.2);
        EXPECT_EQ(picture->LocalScale().x, 0);
        ExtensionMethods::SetVisible(picture, true);
    }
    button->OnHold();
    Wait(0.2);
    EXPECT_FLOAT_EQ(picture->LocalScale().x, 1);
    Up(Middle);
}

struct SpecialButton : Button {
    TYPE(SpecialButton, Button)
};

TEST_F(PressWidgets, APlainButtonTellsOfItsClicksAndASpecialOneOfEveryTap) {
    const auto plain = picture->AddComponent<Button>();
    const auto special = Picture("special", canvas, {200, 200}, {100, 100})->AddComponent<SpecialButton>();
    std::string told;
    for (const char* text : {"first ", "second "}) {
        UIExtension::AddClick(plain, [&told, text] { told += text; });
        UIExtension::AddClick(special, [&told, text] { told += text; }); // takes the first one's place
    }
    const std::pair<bool, const char*> cases[] = {{true, "first second second "}, {false, "second "}};
    for (auto& [interactable, expected] : cases) {
        told.clear();
        plain->interactable = special->interactable = interactable;
        Tap(Middle);
        Tap({200, 200});
        EXPECT_EQ(told, expected);
    }
}

TEST_F(PressWidgets, ALongPressIsNoClick) {
    const auto trigger = picture->AddComponent<LongPressOrClickEventTrigger>();
    std::string told;
    trigger->onLongPress.Add([&] { told += "long "; });
    trigger->onClick.Add([&] { told += "click "; });
    struct {
        double seconds;
        Vec2 end;
        const char* expected;
    } cases[] = {{0.5, Middle, "click "}, {1, Middle, "long "}, {0.5, {900, 900}, ""}};
    for (auto& [seconds, end, expected] : cases) {
        told.clear();
        Down(Middle);
        Wait(seconds);
        if (end != Middle) {
            Move(end);
            Wait(1);
        }
        Up(end);
        Wait(0.5);
        EXPECT_EQ(told, expected) << seconds;
    }
}

} // namespace GameFrame
