#include "game/base/tip_control.h"
#include "game_test.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2::UI::MainMenu {

class TipTextUI : public GameFrame::BaseUI, public TipScreen {
public:
    TYPE(TipTextUI, GameFrame::BaseUI)
    std::vector<std::string> tips;
    void PushTip(const std::string& languageKey, TipPlace) override { tips.push_back(languageKey); }
    void Arrive() { isInstance = true; } // its layout
};

} // namespace Velmira2::UI::MainMenu

namespace Velmira2 {
namespace {

using Tips = GameTest;

TEST_F(Tips, ThoseAskedForWhileTheirScreenLoadsAreShownToo) {
    TipControl::I()->ShowTip("first");
    TipControl::I()->ShowTip("second");
    auto screen = GameFrame::GameFrameEntry::GetModule<GameFrame::UIModule>()->GetUI<UI::MainMenu::TipTextUI>();
    ASSERT_TRUE(screen);
    EXPECT_TRUE(screen->tips.empty());
    screen->Arrive();
    RunFrame(0.1);
    EXPECT_EQ(screen->tips, (std::vector<std::string>{"first", "second"}));
}

class Note : public Counted {
public:
    TYPE(Note, Counted, text)
    std::string text;
};
class SignedNote : public Note {
public:
    TYPE(SignedNote, Note, authors)
    std::vector<std::string> authors;
};

TEST_F(Tips, CopiesKeepTheClassAndAllFieldsOfAnObject) {
    const auto original = New<SignedNote>();
    original->text = "hello";
    original->authors = {"me", "you"};
    const auto copy = TipControl::DeepCopyByReflection(Ptr<Note>(original)).As<SignedNote>();
    ASSERT_TRUE(copy);
    original->authors.clear();
    EXPECT_EQ(copy->text, "hello");
    EXPECT_EQ(copy->authors, (std::vector<std::string>{"me", "you"}));
}

} // namespace
} // namespace Velmira2
