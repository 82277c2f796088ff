#include "presentation/lang/lang_module.h"
#include "screen_test.h"
#include "screens/common/lang_text.h"
#include "screens/common/shrink_text.h"

namespace Velmira2 {

using namespace UI;
using GameFrame::LangModule;

class Labels : public ScreenTest {};

TEST_F(Labels, FollowTheLanguageWhateverWasWrittenMeanwhile) {
    const auto language = GameFrame::GameFrameEntry::GetModule<LangModule>();
    GameFrame::LangData start;
    start.id = "start";
    start.zh_cn = "开始";
    start.en = "Start";
    OrderedMap<std::string, GameFrame::LangData> rows;
    rows["start"] = start;
    language->SetLangData(rows);
    language->SetLocalLangLibrary(5, int(GameFrame::ELangType::EN)); // Chinese and English
    language->SetLangType(GameFrame::ELangType::EN);

    auto object = SceneObject::Create("label", canvas);
    object->AddComponent<Text>();
    auto label = object->AddComponent<UILangText>();
    label->SetKey("start");
    EXPECT_EQ(label->Value(), "Start");
    label->SetValue("Go");
    label->SetKey("start");
    EXPECT_EQ(label->Value(), "Go");
    language->SetLangType(GameFrame::ELangType::ZH_CN);
    EXPECT_EQ(label->Value(), "开始");
    label->SetKey("no.such.key");
    EXPECT_EQ(label->Value(), "no.such.key");
}

TEST_F(Labels, ShrinkToTheLargestSizeThatShowsEverything) {
    auto object = SceneObject::Create("label", canvas);
    object->UseRect();
    object->SetSizeDelta({400, 120});
    auto label = object->AddComponent<ShrinkText>();
    label->fontSize = 40;
    label->minSize = 20;
    label->bestFit = true;
    label->text = "Start again with the make-up? The look that was saved for her will be gone.";
    const float size = label->ShownSize();
    EXPECT_GT(size, 20);
    EXPECT_LT(size, 40);
    auto fits = [&](float fontSize) {
        TextStyle style;
        style.fontSize = fontSize;
        return TextLayout::Make(label->text, style, {400, 120}, {}, {}, 0).visibleCharacters == int(label->text.size());
    };
    EXPECT_TRUE(fits(size));
    EXPECT_FALSE(fits(size + 1));
    EXPECT_GT(label->VisibleLines(), 1);

    for (auto [text, shown] : {std::pair{std::string(), 40}, {std::string(900, 'w'), 20}}) {
        label->text = text;
        EXPECT_EQ(label->ShownSize(), float(shown));
    }
}

} // namespace Velmira2
