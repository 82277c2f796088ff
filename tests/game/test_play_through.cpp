#include "engine/widgets/widgets.h"
#include "game/base/game_event.h"
#include "game/play/game_helper.h"
#include "game_test.h"
#include "kernel/saving/user_data_prefs.h"
#include "kernel/text/string_tools.h"
#include "presentation/screens/ui_module.h"
#include "recording_play_screen.h"

#include <regex>

// The screens on the way, as far as the game's rules see them.
namespace Velmira2::UI::MainMenu {

#define SCREEN(name)                                                                                                   \
    class name : public GameFrame::BaseUI {                                                                            \
    public:                                                                                                            \
        TYPE(name, BaseUI)                                                                                             \
    };
SCREEN(CutscenesUI)
SCREEN(CommonTipsUI)
SCREEN(MainUI)
#undef SCREEN

} // namespace Velmira2::UI::MainMenu

namespace Velmira2 {
namespace {

using namespace GameFrame;
using testing::ElementsAre;
using Material = MakeupMaterialType;

class PlayThrough : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        game = GameControl::I();
        game->OnInit();
        ScratchSurface::Instance = Ref<ScratchSurface>(mask.Get(), mask.Get());
    }
    void TearDown() override {
        game->OnDispose();
        GameTest::TearDown();
    }

    // A character's model with the parts that are named here.
    static Ref<SceneObject> Model(const Texts& paths) {
        auto root = SceneObject::Create("model");
        for (auto& path : paths) {
            auto at = root;
            for (auto& name : StringTools::SplitStr(path, '/')) {
                auto child = at->ChildAt(name);
                at = child ? child : SceneObject::Create(name, at);
            }
            at->GetOrAddComponent<SpriteRenderer>()->sprite = New<Sprite>();
        }
        return root;
    }
    static bool IsShown(Ref<SceneObject> model, const std::string& path) { return model->ChildAt(path)->IsActive(); }

    // Behind the curtains.
    static void GoThroughTransition() {
        auto screens = GameFrameEntry::GetModule<UIModule>();
        auto curtains = screens->GetUI("CutscenesUI");
        ASSERT_TRUE(curtains);
        screens->CloseForName("CutscenesUI");
        curtains->GetArg<Action>(0)();
    }
    // As the play screen does once it has opened.
    void OpenPlayScreen() {
        auto screens = GameFrameEntry::GetModule<UIModule>();
        ASSERT_TRUE(screens->GetUI("MainUI"));
        screens->CloseForName("MainUI");
        screen = New<RecordingPlayScreen>();
        screen->model = Model({"mask", "beard", "base_01", "blush_01", "noseshadow", "noseshadow_01", "lip/lip_3"});
        game->init(Ref<PlayScreen>(screen.Get(), screen.Get()));
        game->StartGame();
    }

    // What the player does in the step in play, up to the button that leads on.
    void PlaySmallStep() {
        const int process = game->BigStep->bigProcess;
        const bool isTwoSided = game->curOperateDirection != OperateDirection::None;
        const auto* row = game->CurMakeupStepParamConfig();
        if (isTwoSided) {
            for (auto type : {Material::EyeShadow, Material::Eyeline, Material::Eyebrow, Material::FaceMakeup})
                game->look.worn[type] = 3;
            MsgDispatcher::SendMessage(GameEvent::Finish_Scratch);
            MsgDispatcher::SendMessage(GameEvent::Finish_Scratch);
        } else if (row->BrushSize > 0) {
            game->look.worn[Material::Lip] = 3;
            MsgDispatcher::SendMessage(GameEvent::Finish_Scratch);
            if (game->IsInPlay(Step::FacialMask)) MsgDispatcher::SendMessage(GameEvent::Finish_SpriteCard_Drag);
        } else if (row->CanSkip) {
            game->BigStep->AddUseMakeupMaterial(row->MakeupMaterialType, 2);
            game->NextSmallStep();
            return;
        } else if (process == BigStepStruct::FullBodyClothes) {
            game->BigStep->AddUseMakeupMaterial(int(Material::FullBody_Dress), 4);
            game->BigStep->FinishFullBodySmallStep();
            game->makeupModel->FinishMakeupBigProcess(game->ModelIndex, *game->BigStep,
                                                      game->BigStep->useMakeupMaterialList);
            screen->isSaveShown = true;
            return;
        } else {
            game->FinishSmallStep();
        }
        if (screen->isNextShown) game->NextSmallStep();
    }
    void PlayBigStep() {
        const auto step = game->BigStep;
        for (int i = 0; i < 10 && !screen->isSaveShown; ++i) PlaySmallStep();
        ASSERT_TRUE(screen->isSaveShown) << "stuck in step " << step->bigProcess;
        game->SwitchMakeupProcess();
    }
    // With the photo at its end.
    void PlayGame(CharacterMakeupProgress kind) {
        OpenPlayScreen();
        for (int i = 0; i < 20 && !screen->isBackgroundAsked; ++i) PlayBigStep();
        game->SwitchMakeupProcess();
        EXPECT_EQ(game->CurGameState, GameState::End);
        game->ShutterFinish(kind);
    }
    Texts Starts() const {
        Texts starts;
        std::copy_if(screen->calls.begin(), screen->calls.end(), std::back_inserter(starts),
                     [](auto& call) { return call.starts_with("Start"); });
        return starts;
    }
    Texts FinishedSteps() const {
        Texts steps;
        for (auto& step : *game->makeupModel->GetMakeupModelProgress(game->ModelIndex)->presentMakeup->finishStepList) {
            std::string text = std::to_string(step.bigProcess) + ":";
            for (int small : step.smallStepList.value_or(std::vector<int>())) text += " " + std::to_string(small);
            steps.push_back(text);
        }
        return steps;
    }
    // "game_progress: Clean"
    Texts Reports() {
        Texts reports;
        for (auto& call : host->Take("onNewEvent(game_")) {
            static const std::regex parts(R"re(\((\w+)(.*"activity_mode1":"(\w*)")?)re");
            std::smatch found;
            std::regex_search(call, found, parts);
            reports.push_back(found[1].str() + (found[3].length() > 0 ? ": " + found[3].str() : ""));
        }
        return reports;
    }
    static int In(const Ptr<MaterialList>& materials, Material type) {
        const auto* material = materials->Find(int(type));
        return material ? material->materialIndex : -1;
    }
    int Saved(Material type) const { return In(game->makeupModel->GetUseMaterialList(game->ModelIndex), type); }
    int Chosen(Material type) const { return In(game->BigStep->useMakeupMaterialList, type); }

    Ptr<GameControl> game;
    Ptr<RecordingPlayScreen> screen;
    Ptr<IdleMask> mask = New<IdleMask>();
};

TEST_F(PlayThrough, AMakeupGameGoesThroughAllItsStepsAndIsKept) {
    game->GotoMakeup(false);
    GoThroughTransition();
    PlayGame(CharacterMakeupProgress::Makeup);

    EXPECT_THAT(Starts(),
                ElementsAre("StartAcne", "StartFacialMask", "StartShaveEyebrow", "StartRightShaveEyebrow",
                            "StartFaceWash", "StartHairCut", "StartHairWash", "StartFoundation", "StartTrowelling",
                            "StartLoosePowder", "StartNoseShadow", "StartNoseHighlight", "StartEyeColor",
                            "StartEyeShadow", "StartRightEyeShadow", "StartEyeline", "StartRightEyeline",
                            "StartEyelash", "StartEyebrow", "StartRightEyebrow", "StartLip", "StartHair", "StartCloth",
                            "StartHeadgear", "StartEarring", "StartNecklace", "StartFaceMakeup", "StartRightFaceMakeup",
                            "StartStickers", "StartSelectBackground"));
    EXPECT_THAT(Reports(),
                ElementsAre("game_start", "game_progress: Clean", "game_progress: Clean", "game_progress: Shading",
                            "game_progress: Nose", "game_progress: EyeMakeup", "game_progress: Lipstick",
                            "game_progress: Hair", "game_progress: Ornament", "game_progress: FaceMakeup"));
    EXPECT_THAT(FinishedSteps(), ElementsAre("1: 1 2 5 6", "8: 1 2", "2: 1 2 3", "3: 1 2", "4: 1 2 3 4 5", "5: 1",
                                             "6: 1 2", "7: 1 2 3", "9: 1 2"));
    EXPECT_EQ(Saved(Material::EyeShadow), 3);
    EXPECT_EQ(Saved(Material::Lip), 3);
    EXPECT_EQ(Saved(Material::Hair), 2);

    // Again: the player is asked first, and begins anew.
    game->GotoMakeup(false);
    auto question = GameFrameEntry::GetModule<UIModule>()->GetUI("CommonTipsUI");
    ASSERT_TRUE(question);
    EXPECT_EQ(question->GetArg<std::string>(0), "Tips.ResetMakeup");
    question->GetArg<Action>(1)();
    GoThroughTransition();
    OpenPlayScreen();
    EXPECT_THAT(Starts(), ElementsAre("StartAcne"));
}

TEST_F(PlayThrough, SheMarvelsWhenAStepIsDoneAndNotAgainAtNext) {
    game->GotoMakeup(false);
    GoThroughTransition();
    OpenPlayScreen();
    game->FinishSmallStep();
    EXPECT_EQ(std::ranges::count(screen->calls, "SeeHerself"), 1);

    const auto materials = game->BigStep->useMakeupMaterialList;
    game->BigStep = New<BigStepStruct>(2, Texts{"8", "2"}); // the wash
    game->BigStep->useMakeupMaterialList = materials;
    game->SmallStep = game->BigStep->NextSmallStep();
    game->NextSmallStep();
    EXPECT_TRUE(screen->isSaveShown);
    EXPECT_EQ(std::ranges::count(screen->calls, "SeeHerself"), 1);
}

TEST_F(PlayThrough, ADressupGameHasTheClothesOnlyAndCanBePlayedAgain) {
    for (int round = 0; round < 2; ++round) {
        game->GotoDressup();
        GoThroughTransition();
        PlayGame(CharacterMakeupProgress::Dressup);
        EXPECT_THAT(Starts(), ElementsAre("StartFullBody", "StartSelectBackground"));
        EXPECT_EQ(Saved(Material::FullBody_Dress), 4);
    }
    EXPECT_TRUE(game->makeupModel->GetMakeupModelProgress(1)->isCompleteDressup);
}

TEST_F(PlayThrough, WhatWasTriedOnInAVisitThatWasLeftDoesntComeBack) {
    const auto enter = [this](bool isDressup) {
        if (isDressup)
            game->GotoDressup();
        else
            game->GotoMakeup(false);
        GoThroughTransition();
        OpenPlayScreen();
    };
    BigStepStruct hairAndTop(1, {"6", "1/2"});
    hairAndTop.AddUseMakeupMaterial(int(Material::FullBody_Cloth), 2);
    hairAndTop.FinishFullBodySmallStep();
    game->makeupModel->FinishMakeupBigProcess(1, hairAndTop, hairAndTop.useMakeupMaterialList);
    enter(true);
    game->BigStep->RemoveUseMakeupMaterial(int(Material::FullBody_Cloth));
    game->BigStep->AddUseMakeupMaterial(int(Material::FullBody_Dress), 2);
    enter(true);
    EXPECT_EQ(Saved(Material::FullBody_Dress), -1);
    EXPECT_EQ(Saved(Material::FullBody_Cloth), 2);
    PlayBigStep(); // another dress
    enter(false);
    EXPECT_EQ(Saved(Material::FullBody_Dress), 4);
}

TEST_F(PlayThrough, AnInterruptedMakeupGoesOnWithTheFirstStepThatIsntKept) {
    game->GotoMakeup(false);
    GoThroughTransition();
    OpenPlayScreen();
    PlayBigStep();
    PlayBigStep();
    PlaySmallStep();

    game->GotoMakeup(false);
    GoThroughTransition();
    OpenPlayScreen();
    EXPECT_THAT(Starts(), ElementsAre("StartFoundation"));
    while (!screen->isBackgroundAsked) PlayBigStep();

    // Only the photo is left.
    game->GotoMakeup(false);
    GoThroughTransition();
    OpenPlayScreen();
    EXPECT_THAT(Starts(), ElementsAre("StartSelectBackground"));
    game->SwitchMakeupProcess();
    EXPECT_EQ(game->CurGameState, GameState::End);
    EXPECT_THAT(FinishedSteps(), testing::SizeIs(9));
}

TEST_F(PlayThrough, WhatSheDreamsOfLiesBehindHerAfterAKillUntilHerPhoto) {
    const auto startAnew = [this] {
        UserDataPrefs::Reset();
        UserDataPrefs::OnInit();
        game->OnDispose();
        game = GameControl::I();
        game->OnInit();
    };
    const auto isBehind = [this](int guest) {
        game->ModelIndex = guest;
        game->StartMakeup();
        return game->MakeupThemeIndex == 3;
    };
    startAnew();
    game->ModelIndex = 2;
    game->DreamOf(3);
    startAnew();
    EXPECT_TRUE(isBehind(2));
    EXPECT_FALSE(isBehind(1));
    EXPECT_TRUE(isBehind(2));
    game->ShutterFinish(CharacterMakeupProgress::Manicure); // of her hand
    EXPECT_TRUE(isBehind(2));
    game->ShutterFinish(CharacterMakeupProgress::Makeup);
    EXPECT_FALSE(isBehind(2));
    startAnew();
    EXPECT_FALSE(isBehind(2));
}

TEST_F(PlayThrough, WhoWentBackIntoAFinishedStepBeginsItAnewNextTime) {
    game->GotoMakeup(false);
    GoThroughTransition();
    OpenPlayScreen();
    PlayBigStep();
    while (!screen->isSaveShown) PlaySmallStep();
    EXPECT_THAT(FinishedSteps(), testing::SizeIs(2));
    game->BackOffSmallStep();

    game->GotoMakeup(false);
    GoThroughTransition();
    OpenPlayScreen();
    EXPECT_THAT(Starts(), ElementsAre("StartHairCut"));
}

TEST_F(PlayThrough, BackTakesOffWhatWasChosenOnTheCharacterAndInTheRecord) {
    game->GotoMakeup(false);
    GoThroughTransition();
    OpenPlayScreen();
    while (game->BigStep->bigProcess != 6) PlayBigStep();
    const std::string undies = "cloth_fullbody/undies/undies_1", top = "cloth_fullbody/cloth/cloth_2";
    game->look.figure = Model({undies, top, "hair/hair_0", "hair/hair_2"});
    PlaySmallStep(); // hair 2
    game->BigStep->AddUseMakeupMaterial(int(Material::FullBody_Cloth), 2);
    game->look.ApplyMaterial(Material::FullBody_Cloth, 2);
    EXPECT_FALSE(IsShown(game->look.figure, undies));

    screen->calls.clear();
    game->BackOffSmallStep();
    EXPECT_THAT(Starts(), ElementsAre("StartHair"));
    EXPECT_TRUE(IsShown(game->look.figure, undies));
    EXPECT_FALSE(IsShown(game->look.figure, top));
    EXPECT_TRUE(IsShown(game->look.figure, "hair/hair_0"));
    EXPECT_EQ(game->look.worn[Material::FullBody_Cloth], 0);
    EXPECT_EQ(Chosen(Material::FullBody_Cloth), 0);
    EXPECT_EQ(Chosen(Material::Hair), 0);

    game->BackOffSmallStep(); // a second tap
    EXPECT_TRUE(game->IsInPlay(Step::Hair));

    // From a dress-up game she has an outfit of her own.
    BigStepStruct dressing(1, {"10", "1"});
    dressing.AddUseMakeupMaterial(int(Material::FullBody_Cloth), 2);
    dressing.FinishFullBodySmallStep();
    game->makeupModel->FinishMakeupBigProcess(1, dressing, dressing.useMakeupMaterialList);
    PlaySmallStep();
    game->BigStep->AddUseMakeupMaterial(int(Material::FullBody_Cloth), 1);
    game->look.ApplyMaterial(Material::FullBody_Cloth, 1);
    game->BackOffSmallStep();
    EXPECT_TRUE(IsShown(game->look.figure, top));
    EXPECT_EQ(Chosen(Material::FullBody_Cloth), 2);
}

TEST_F(PlayThrough, AFinishedBigStepIsRestoredWholeWhateverItsSmallOnesWere) {
    for (const auto& entry : {Texts{"1", "1/2/3"}, Texts{"4", "1"}}) {
        BigStepStruct step(2, entry);
        step.FinishFullBodySmallStep();
        game->makeupModel->FinishMakeupBigProcess(1, step, nullptr);
    }
    const auto model = Model({"facebase", "beard", "eyebrowcut/eyebrow_l", "Leanface", "double/left"});
    model->ChildAt("double/left")->SetActive(false);
    game->recoverMakeupStep(model, 1, true);
    for (auto* gone : {"facebase", "beard", "eyebrowcut/eyebrow_l"}) EXPECT_FALSE(IsShown(model, gone)) << gone;
    for (auto* there : {"Leanface", "double/left"}) EXPECT_TRUE(IsShown(model, there)) << there;
}

TEST_F(PlayThrough, StickersOfTwoCharactersDontMix) {
    const auto place = [&](int character, int sticker) {
        game->ModelIndex = character;
        BigStepStruct step(1, {"9", "2"});
        step.useMakeupMaterialList = game->makeupModel->GetUseMaterialList(character);
        step.NextSmallStep();
        step.FinishSmallStep();
        step.AddUseMakeupMaterial(int(Material::Sticker), {{sticker, 10, 20}});
        game->makeupModel->FinishMakeupBigProcess(character, step, step.useMakeupMaterialList);
    };
    place(1, 1);
    place(2, 2);
    // The home screen shows both; then the second one's stickers are chosen anew.
    auto first = Model({"stickers/stickers_1", "stickers/stickers_2"});
    auto button = first->ChildAt("stickers/stickers_1")->AddComponent<Button>();
    game->recoverMakeupStep(first, 1, false);
    EXPECT_TRUE(IsShown(first, "stickers/stickers_1"));
    EXPECT_FALSE(IsShown(first, "stickers/stickers_2"));
    EXPECT_EQ(first->ChildAt("stickers/stickers_1")->LocalPosition(), Vec3(10, 20, 0));
    EXPECT_FALSE(button->IsEnabled()); // no finger moves it there
    game->look.ClearStickers();
    game->look.ADDStickers(2, 5, 5);

    const auto* kept = game->makeupModel->GetUseMaterialList(1)->Find(int(Material::Sticker));
    ASSERT_EQ(kept->stickersMaterialList->size(), 1u);
    EXPECT_EQ(kept->stickersMaterialList->front().materialIndex, 1);
}

TEST_F(PlayThrough, TablesFromOutsideDontStopTheGame) {
    texts["ABTestConfig"] = R"({"Datas":[]})";
    texts["CharacterModelConfig"] = R"({"Datas":[
        {"ID":1,"ModelIndex":1,"ModelName":"Character_001","MakeupStep":[{"datas":["x","1"]},{"datas":["10","1"]}]},
        {"ID":2,"ModelIndex":2,"ModelName":"Character_002","MakeupStep":[{"datas":["1","1/?"]}]}]})";
    Start();
    game->OnInit();
    EXPECT_FALSE(game->CharacterIsUnlock(2));
    game->GotoMakeup(false); // no such step
    EXPECT_FALSE(GameFrameEntry::GetModule<UIModule>()->GetUI("CutscenesUI"));
    game->ModelIndex = 2;
    game->GotoDressup();
    EXPECT_FALSE(GameFrameEntry::GetModule<UIModule>()->GetUI("CutscenesUI"));
    game->ModelIndex = 7;
    game->GotoMakeup(false);
    EXPECT_EQ(game->ModelNumber(), 1);
    EXPECT_TRUE(Reports().empty());
    static_assert(StepOf(2147483647, 9) == Step::None);
}

TEST_F(PlayThrough, AnEmptyBigStepHandsOverToTheNext) {
    texts["CharacterModelConfig"] = R"({"Datas":[{"ID":1,"ModelIndex":1,"ModelName":"Character_001",
        "MakeupStep":[{"datas":["0","1"]},{"datas":["5","1"]}]}]})";
    Start();
    game->OnInit();
    game->GotoMakeup(false);
    GoThroughTransition();
    OpenPlayScreen();
    EXPECT_THAT(Starts(), ElementsAre("StartLip"));
}

TEST_F(PlayThrough, StepsThatTheGameDoesntKnowArePassedOver) {
    texts["CharacterModelConfig"] = R"({"Datas":[{"ID":1,"ModelIndex":1,"ModelName":"Character_001","MakeupStep":[
        {"datas":["11","1/2"]},{"datas":["3","7/1/103/2/-1"]},{"datas":["5","2/3"]},{"datas":["2","1"]},
        {"datas":["10","1"]},{"datas":["2147483647","9"]}]}]})";
    Start();
    game->OnDispose();
    game = GameControl::I();
    game->OnInit();
    BigStepStruct played; // with a newer game
    played.bigProcess = 11;
    played.finishSmallStepList = {{1, 1}};
    game->makeupModel->FinishMakeupBigProcess(1, played, nullptr);

    game->GotoMakeup(false);
    GoThroughTransition();
    OpenPlayScreen();
    PlaySmallStep();
    EXPECT_TRUE(game->IsInPlay(Step::NoseHighlight));
    game->BackOffSmallStep();
    EXPECT_TRUE(game->IsInPlay(Step::NoseShadow));
    while (!screen->isBackgroundAsked) PlayBigStep();
    EXPECT_THAT(Starts(), ElementsAre("StartNoseShadow", "StartNoseHighlight", "StartNoseShadow", "StartNoseHighlight",
                                      "StartFoundation", "StartSelectBackground"));
    EXPECT_THAT(FinishedSteps(), ElementsAre("11: 1", "3: 1 2", "2: 1"));
    EXPECT_GE(CountLogged("there is no step 7 in the big step 3"), 1);
}

TEST_F(PlayThrough, TheChristmasScoreOfAStepNeverFalls) {
    game->christmas.initManicureChristmasScoreList();
    auto& steps = game->christmas.ChristmasScoreDatas.front().christmasSmalls;
    const auto score = [&] { return std::ranges::find(steps, 1, &ChristmasSmallScoreData::smallStepProgress)->score; };
    for (auto [unlockType, isActivity, expected] :
         {std::tuple{2, false, 0}, {1, false, 10}, {3, true, 30}, {1, false, 30}, {3, false, 35}}) {
        game->christmas.SetChristmasScore(1, 1, unlockType, isActivity);
        EXPECT_EQ(score(), expected);
    }
    EXPECT_FALSE(game->christmas.UploadChristmasMakeup()); // a look whose photo couldn't be kept
    EXPECT_EQ(game->activityModel->ChristmasScore(), 0);
}

} // namespace
} // namespace Velmira2
