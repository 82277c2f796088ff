// What can be worn together.

#include "engine/motion/particles.h"
#include "game/game_test.h"
#include "game/progress/config_lookups.h"
#include "play/makeup/main_ui.h"
#include "screens/screen_test.h"

namespace Velmira2 {
namespace {

using Material = MakeupMaterialType;
using UI::MainMenu::MainUI;
using UI::MainMenu::MakeupItem;

class Dresser : public Opened<MainUI> {
public:
    TYPE(Dresser, Opened<MainUI>)
    void InitializeLater() override {}
};

class DressingUp : public GameTest, protected WithCanvas {
protected:
    void SetUp() override {
        GameTest::SetUp();
        game->OnInit();
        game->PlayStepNumber = StepType::Dressup;
        game->CurCharacterModelBean = CharacterModelConfigManager::Instance().GetCharacterModelBeanByID(1);
        game->CurCharacterModelBean->KeepSteps(true);
        game->BigStep = game->CurCharacterModelBean->bigStepList.at(0);
        game->BigStep->useMakeupMaterialList = New<MaterialList>();

        screen->Bind(
            Layout({}, {"MakeupItemSelect", "MakeupItemNewSelect", "FullBodyCompleteEffect", "StepValue",
                        "MakeupDescribe", "MakeupProgress", "BtnHome", "BtnSetting", "Bottom", "DiamondBg",
                        "CameraPanel", "DatumLine", "BtnChangeBackGround", "BtnFullBodyStep", "ModelTipsParent",
                        "ModelTipsPanel", "TipsDescribe", "TipsDescribeTxt", "HaveATryBtn"}));
        screen->Get("FullBodyCompleteEffect")->AddComponent<ParticleSystem>();
        for (const char* name : {"CameraPanel", "ModelTipsParent", "HaveATryBtn"}) screen->Get(name)->SetActive(false);

        const auto clothes = SceneObject::Create("cloth_fullbody", screen->customer.model = SceneObject::Create("her"));
        for (const char* garment : {"undies", "shorts", "cloth", "pants", "kilt", "dress", "shoe"}) {
            const auto group = SceneObject::Create(garment, clothes);
            for (int i = 1; i <= 2; ++i)
                SceneObject::Create(garment + ("_" + std::to_string(i)), group)->SetActive(false);
        }
        for (const char* base : {"undies/undies_1", "shorts/shorts_1"}) clothes->ChildAt(base)->SetActive(true);
        game->look = Look(screen->customer.model);
    }
    void TearDown() override {
        screen->Dispose();
        game->OnDispose();
        GameTest::TearDown();
    }

    bool IsShown(const char* outlet) const { return screen->Get(outlet)->IsActive(); }

    void Tap(Material type, int index) {
        const auto item = New<MakeupItem>();
        item->makeupMaterialType = type;
        item->makeupItemIndex = index;
        screen->dressUp.selectBodyMaterialItem(*item);
    }
    // What is seen on her, in the order of the drawing.
    std::string Worn() const {
        std::string worn;
        const auto clothes = screen->customer.model->Child(0);
        for (int group = 0; group < clothes->ChildCount(); ++group) {
            for (int i = 0; i < clothes->Child(group)->ChildCount(); ++i) {
                const auto part = clothes->Child(group)->Child(i);
                if (part->IsActive()) worn += (worn.empty() ? "" : " ") + part->name;
            }
        }
        return worn;
    }
    std::vector<int> Recorded() const { // types of real clothes
        std::vector<int> types;
        for (auto& material : game->BigStep->useMakeupMaterialList->materials) {
            if (material.materialIndex > 0) types.push_back(material.materialType);
        }
        return types;
    }

    Ptr<GameControl> game = GameControl::I();
    Ptr<Dresser> screen = New<Dresser>();
};

TEST_F(DressingUp, TakesOffWhatCannotBeWornTogether) {
    struct {
        Material type;
        int index;
        std::string worn;
        std::vector<int> recorded;
    } taps[] = {
        {Material::FullBody_Cloth, 1, "shorts_1 cloth_1", {14}},
        {Material::FullBody_Cloth, 2, "shorts_1 cloth_2", {14}},
        {Material::FullBody_Pants, 1, "cloth_2 pants_1", {14, 15}},
        {Material::FullBody_Kilt, 2, "cloth_2 kilt_2", {14, 16}},
        {Material::FullBody_Kilt, 2, "shorts_1 cloth_2", {14}}, // a second tap
        {Material::FullBody_Pants, 2, "cloth_2 pants_2", {14, 15}},
        {Material::FullBody_Shoe, 1, "cloth_2 pants_2 shoe_1", {14, 15, 18}},
        {Material::FullBody_Dress, 1, "dress_1 shoe_1", {17, 18}},
        {Material::FullBody_Cloth, 1, "shorts_1 cloth_1 shoe_1", {14, 18}},
        {Material::FullBody_Dress, 2, "dress_2 shoe_1", {17, 18}},
        {Material::FullBody_Pants, 1, "undies_1 pants_1 shoe_1", {15, 18}},
        {Material::FullBody_Dress, 2, "dress_2 shoe_1", {17, 18}},
        {Material::FullBody_Dress, 2, "undies_1 shorts_1 shoe_1", {18}},
        {Material::FullBody_Shoe, 1, "undies_1 shorts_1", {}},
    };
    for (auto& [type, index, worn, recorded] : taps) {
        Tap(type, index);
        EXPECT_EQ(Worn(), worn);
        EXPECT_THAT(Recorded(), testing::UnorderedElementsAreArray(recorded)) << worn;
    }
}

TEST_F(DressingUp, IsOfferedOnceAndOnlyWhereItIsOpen) {
    std::string characters = TableText("CharacterModelConfig").value();
    for (size_t at = 0; (at = characters.find("\"FirstFullBody\":false", at)) != std::string::npos; ++at)
        characters.replace(at + 16, 5, "true");
    texts["CharacterModelConfig"] = characters;
    game->PlayStepNumber = StepType::Makeup;
    const auto offer = [this](int isOpen) {
        texts["ABTestConfig"] = fmt::format(R"({{"Datas":[{{"ID":1,"FullbodyFunctionOpen":[{}]}}]}})", isOpen);
        Tables() = ConfigMgr();
        Tables().Initialize();
        game->CurCharacterModelBean = CharacterModelConfigManager::Instance().GetCharacterModelBeanByID(1);
        screen->Get("ModelTipsParent")->SetActive(false);
        screen->photoPhase.OnOpenCamera();
        return IsShown("ModelTipsParent");
    };
    EXPECT_FALSE(offer(0));
    EXPECT_TRUE(offer(1));
    const auto text = screen->Get<Text>("TipsDescribeTxt");
    for (const auto& [seconds, isTyped, hasButton] :
         {std::tuple(0.4, false, false), std::tuple(1.6, true, false), std::tuple(0.7, true, true)}) {
        for (double played = 0; played < seconds; played += 0.01) RunFrame(0.01);
        EXPECT_EQ(!text->text.empty(), isTyped) << seconds;
        EXPECT_EQ(IsShown("HaveATryBtn"), hasButton) << seconds;
    }
    EXPECT_FALSE(offer(1));

    game->CurCharacterModelBean->KeepSteps(false);
    game->CurCharacterModelBean->bigStepList.clear(); // all done
    screen->photoPhase.GoOnWithFullBody();
    EXPECT_EQ(game->PlayStepNumber, StepType::Dressup);
}

} // namespace
} // namespace Velmira2
