// The smallest screen and the smallest component, to begin a new one from.

#include "game/base/button_clicks.h"
#include "screen_test.h"

namespace Velmira2 {
namespace UI::MainMenu {

// The header. Namespace and name tell where the layout is: content/layouts/ui/MainMenu/HelloUI.xml.
class HelloUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(HelloUI, GameFrame::BaseUI)
    HelloUI() { OpenAnim = GameFrame::EUIAnim::ScaleIn, CloseAnim = GameFrame::EUIAnim::ScaleOut; }
    void InitializeLater() override;

private:
    void Greet();
};

// The source. The layout's parts that code needs have an outlet.
DEFINE_TYPE(HelloUI)

void HelloUI::InitializeLater() {
    static constexpr Click<HelloUI> clicks[] = {{"BtnGreet", &HelloUI::Greet}, {"BtnClose", &HelloUI::CloseSelf}};
    BindClicks(this, clicks);
}

void HelloUI::Greet() { Get("Greeting")->SetActive(true); }

} // namespace UI::MainMenu

// In a layout: <Spin speed="90"/>
class Spin : public Component {
public:
    SHARED_TYPE(Spin, Component, speed)
    float speed = 45; // degrees a second
    void OnUpdate() override { sceneObject->SetLocalEuler({0, 0, float(speed * Time::Now())}); }
};
DEFINE_TYPE(Spin)

class Example : public ScreenTest {
protected:
    static Ref<SceneObject> MakeButton(const char* name) {
        const auto button = SceneObject::Create(name);
        button->AddComponent<Button>();
        return button;
    }
    static void Press(Ref<SceneObject> button) {
        PointerEvent event;
        button->GetComponent<Button>()->OnPointerClick(event);
    }
};

TEST_F(Example, AScreenAnswersItsButtons) {
    const auto greeting = SceneObject::Create("Greeting"), greet = MakeButton("BtnGreet");
    greeting->SetActive(false);
    Open<UI::MainMenu::HelloUI>(Layout({greeting, greet, MakeButton("BtnClose")}));
    Press(greet);
    EXPECT_TRUE(greeting->IsActive());
}

TEST_F(Example, AComponentTurnsItsObject) {
    const auto wheel = SceneObject::Create("wheel");
    wheel->AddComponent<Spin>();
    RunFrame(1);
    EXPECT_NEAR(wheel->LocalEuler().z, 45 * Time::Now(), 0.01);
}

} // namespace Velmira2
