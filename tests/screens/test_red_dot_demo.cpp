#include "game/start/tesr_c.h"
#include "screen_test.h"
#include "screens/common/red_dot_demo.h"

namespace Velmira2 {

using namespace GameFrame;

TEST_F(ScreenTest, TheDemosDotFollowsItsCountersInItsOwnGameOnly) {
    for (const std::string name : {"Velmira2", "VEDiru"}) {
        AppSetting::SetMineGameName(name);
        GameFrameEntry::Shutdown();
        const auto module = GameFrameEntry::GetModule<RedDotModule>();
        GameFrameEntry::Initialize(module);
        module->OnModuleStart();
        const bool isItsGame = name == "VEDiru";

        const auto dot = SceneObject::Create("dot"), view = SceneObject::Create("view");
        view->SetActive(false);
        const auto item = view->AddComponent<RedDotItem>();
        item->redDotObj = dot;
        item->redDots = {RedDotType::Text_test1, RedDotType::Text_test2};
        view->SetActive(true);
        RunFrame(0.1);
        EXPECT_FALSE(dot->IsActive());
        TesrC::I()->RedDotTest2Count = 3;
        module->NotifyAll(int(RedDotType::Text_test2));
        EXPECT_EQ(dot->IsActive(), isItsGame);

        const auto button = SceneObject::Create("button")->AddComponent<RedDotTest>();
        button->mydoItem = item;
        button->ClickUI();
        EXPECT_FALSE(dot->IsActive());
        TesrC::I()->RedDotTest1Count = 6;
        item->CheckRedDot();
        EXPECT_EQ(dot->IsActive(), isItsGame);
        PointerEvent press;
        button->OnPointerDown(press);
        EXPECT_FALSE(dot->IsActive());
    }
}

} // namespace Velmira2
