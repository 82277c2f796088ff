#include "engine/widgets/layout_group.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/base/video_button.h"
#include "game/game_test.h"
#include "game/progress/config_lookups.h"
#include "game/recording_play_screen.h"
#include "kernel/text/string_tools.h"
#include "play/makeup/cells/sticker_control.h"
#include "play/makeup/main_ui.h"
#include "resources/bundles/asset_bundle_manager.h"
#include "resources/bundles/resources_module.h"
#include "screens/screen_test.h"

namespace Velmira2 {
namespace {

using namespace GameFrame;
using testing::ElementsAre;
using testing::IsEmpty;
using Material = MakeupMaterialType;

// The play screen with what the choices need of it; she stands where she is wanted at once.
class Stage : public Opened<UI::MainMenu::MainUI> {
public:
    TYPE(Stage, Opened<UI::MainMenu::MainUI>)
    void InitializeLater() override {}
    void UpdateCharacterPosition(std::function<void()> then) override { then(); }
    void CharacterPositionReset(std::function<void()> then) override { then(); }
    void UpdateMakeupProgress(int) override {}
    void SetBtnSaveVisible(bool, bool) override {}
    Routine SetScratchArea(Ref<SpriteRenderer>, std::function<void()> then) override {
        if (then) then();
        co_return;
    }
};

class Choices : public GameTest, protected WithCanvas {
protected:
    void SetUp() override {
        GameTest::SetUp();
        texts["MakeupItemConfig"] = Materials();
        Start();
        game = GameControl::I();
        game->OnInit();
        game->CurCharacterModelBean = CharacterModelConfigManager::Instance().GetCharacterModelBeanByID(1);
        ScratchSurface::Instance = Ref<ScratchSurface>(mask.Get(), mask.Get());

        screen->Bind(PlayLayout());
        screen->customer.model = SceneObject::Create("customer");
        screen->customer.model->AddComponent<Animator>();
        game->mainUI = Ref<PlayScreen>(screen.Get(), screen.Get());
        game->look = Look(screen->CharacterModel());
        game->CurGameState = GameState::Start;
    }
    void TearDown() override {
        screen->Dispose();
        game->OnDispose();
        GameTest::TearDown();
    }

    static std::string Materials() {
        std::string rows;
        const auto add = [&](Material type, int from, int count) {
            for (int i = from; i < from + count; ++i) {
                rows += fmt::format(R"({}{{"ID":{},"MakeupMaterialID":{},"CharacterModelIndex":1,)"
                                    R"("MakeupMaterialType":{},"MakeupMaterialLocation":{}}})",
                                    rows.empty() ? "" : ",", 100 * int(type) + i, 100 * int(type) + i, int(type), i);
            }
        };
        add(Material::EyeShadow, 1, 3);
        add(Material::Lip, 1, 5);
        add(Material::Necklace, 1, 2);
        add(Material::Sticker, 0, 4); // the first takes all off
        return R"({"Datas":[)" + rows + "]}";
    }

    Ref<SceneObject> PlayLayout() const {
        const auto cell =
            Cell("MakeupItem", {"MakeupIcon", "BestMatch", "IsNew", "NormalVideoIcon", "LevelUnlock", "UnlockLevel",
                                "ImgChristmas", "ChristmasHatImg", "BtnBuy", "BtnChristmas", "BtnVideo"});
        cell->ChildAt("BtnVideo")->AddComponent<Tools::UIVideoBtn>();
        const auto layout =
            Layout({cell}, {"MakeupItemSelect", "MakeupItemNewSelect", "MakeupItemContent", "MakeupItemNewContent",
                            "MakeupScrollView", "MakeupNewScrollView", "BtnScrollUp", "BtnScrollDown", "TouchList",
                            "MakeupMaterialRoot", "ScratchArea", "MakeupProgressSlider", "CellHint", "BtnNextStep",
                            "FaceMask"});
        const auto glove = SceneObject::Create("Glove", layout->ChildAt("BtnNextStep"));
        SceneObject::Create("Hand", glove)->AddComponent<Image>();
        SceneObject::Create("Stickers", layout->ChildAt("TouchList"))->UseRect();
        for (auto* name : {"MakeupItemContent", "MakeupItemNewContent"})
            layout->ChildAt(name)->AddComponent<HorizontalGroup>();
        layout->ChildAt("MakeupProgressSlider")->AddComponent<Slider>();
        layout->ChildAt("MakeupScrollView")->AddComponent<ScrollView>()->content = layout->ChildAt("MakeupItemContent");
        layout->ChildAt("MakeupNewScrollView")->SetActive(false);
        return layout;
    }

    // Parts of the customer, hidden at first.
    void Dress(std::initializer_list<std::string> paths) {
        for (std::string path : paths) {
            auto at = screen->customer.model;
            for (auto& name : StringTools::SplitStr(path, '/')) {
                const auto child = at->ChildAt(name);
                at = child ? child : SceneObject::Create(name, at);
            }
            const auto picture = Sprite::Create(New<Texture>(Pixels(2, 2, {255, 0, 0, 255})));
            at->AddComponent<SpriteRenderer>()->sprite = picture;
            at->SetActive(false);
        }
    }
    Texts Worn(const std::string& group) const {
        Texts shown;
        const auto parts = screen->customer.Part(group);
        for (int i = 0; i < parts->ChildCount(); ++i) {
            if (parts->Child(i)->IsActive()) shown.push_back(parts->Child(i)->name);
        }
        return shown;
    }
    void Play(Step step) {
        game->BigStep =
            New<BigStepStruct>(1, Texts{std::to_string(BigProcess(step)), std::to_string(SmallProcess(step))});
        game->BigStep->useMakeupMaterialList = New<MaterialList>();
        game->SmallStep = game->BigStep->NextSmallStep();
        game->StartTool(step);
    }
    void Tap(int cell) {
        screen->lists.makeupItemList[size_t(cell)]->onClick(*screen->lists.makeupItemList[size_t(cell)]);
    }
    void BeginVideo(int cell) {
        host->answers["isShowVideoStatic"] = host->answers["isVideoReadyStatic"] = true;
        const auto video = screen->lists.makeupItemList[size_t(cell)]->Get<Tools::UIVideoBtn>("BtnVideo");
        video->ResetVideoBtnData(1001);
        video->SetButtonState(BtnState::Active);
        RunFrame(10); // the last video is over
        PointerEvent event;
        video->OnPointerClick(event);
        RunFrame(1);
    }
    void EndVideo() {
        Host::Post("afterVideo", R"({"videoFlag":"2","result":"0"})");
        RunFrames(2);
    }
    // The place of the framed cell; -1: none
    int Framed() const {
        const auto frame = screen->Get("MakeupItemSelect");
        for (auto& item : screen->lists.makeupItemList) {
            if (frame->IsActive() && frame->Parent() == item->gameObject) return item->touchIndex;
        }
        return -1;
    }
    std::vector<int> Shown() const {
        std::vector<int> shown;
        for (auto& item : screen->lists.makeupItemList) {
            if (item->gameObject->IsActive()) shown.push_back(item->makeupMaterialID);
        }
        return shown;
    }

    Ptr<GameControl> game;
    Ptr<Stage> screen = New<Stage>();
    Ptr<IdleMask> mask = New<IdleMask>();
};

TEST_F(Choices, CellsAreBoundAnewInEachStep) {
    Play(Step::Necklace);
    EXPECT_THAT(Shown(), ElementsAre(1101, 1102));
    Play(Step::Lip);
    EXPECT_THAT(Shown(), ElementsAre(601, 602, 603, 604, 605));
    const auto cells = screen->lists.makeupItemList;
    Play(Step::EyeShadow);
    EXPECT_THAT(Shown(), ElementsAre(201, 202, 203));
    EXPECT_EQ(screen->lists.makeupItemList, cells) << "the others wait for a longer list";
}

TEST_F(Choices, ATapOnTheGloveIsOneOnNextUnlessACellLiesThere) {
    const auto hand = screen->Get("BtnNextStep")->ChildAt("Glove/Hand")->GetComponent<Image>();
    Play(Step::Lip);
    EXPECT_FALSE(hand->raycast);
    screen->lists.SetMakeupScrollViewVisible(false);
    EXPECT_TRUE(hand->raycast);
}

TEST_F(Choices, TheGlovePointsAtACellInSight) {
    screen->lists.Bind();
    Play(Step::Lip);
    const auto hint = screen->Get("CellHint");
    const auto& cells = screen->lists.makeupItemList;
    for (auto& cell : cells) cell->gameObject->SetLocalPosition({100.0f * float(cell->touchIndex), 0});
    EXPECT_EQ(hint->Parent(), cells[1]->gameObject);

    screen->Get<ScrollView>("MakeupScrollView")->movement = Movement::Unrestricted;
    screen->Get("MakeupItemContent")->SetAnchoredPosition({-200, 0});
    RunFrames(2);
    EXPECT_EQ(hint->Parent(), cells[3]->gameObject) << "the row was pushed along";
    cells[3]->Get("BtnVideo")->SetActive(true);
    screen->lists.ShowFrames(false);
    EXPECT_NE(hint->Parent(), cells[3]->gameObject) << "it has a lock now";
}

// There is no such tool: who waits for it may go on without it.
TEST_F(Choices, AToolThatComesTooLateIsNothingToTheNextStep) {
    AssetBundleManager::Initialize();
    const auto loads = GameFrameEntry::GetModule<ResourcesModule>();
    GameFrameEntry::Initialize(loads);
    for (const bool isLate : {false, true}) {
        screen->tool.LoadMakeupMaterial("Gone", {}, nullptr);
        if (isLate) screen->tool.RemoveMakeupMaterial();
        for (int frame = 0; frame < 10; ++frame) {
            loads->OnModuleUpdate(0, 0);
            RunFrame(0.01);
        }
        EXPECT_EQ(screen->tool.isMissing, !isLate);
    }
    AssetBundleManager::Shutdown();
}

TEST_F(Choices, TheLargerViewOpensEachTimeAtItsPlace) {
    const auto view = screen->Get("MakeupNewScrollView");
    view->SetAnchoredPosition({0, 40});
    for (int time = 0; time < 2; ++time) {
        screen->lists.SetMakeupNewScrollViewVisible(true);
        for (int i = 0; i < 50; ++i) RunFrame(0.01);
        EXPECT_TRUE(screen->lists.IsNewViewShown());
        EXPECT_EQ(view->AnchoredPosition().y, 40);
        screen->lists.SetMakeupNewScrollViewVisible(false);
        for (int i = 0; i < 50; ++i) RunFrame(0.01);
        EXPECT_FALSE(screen->lists.IsNewViewShown());
    }
}

TEST_F(Choices, ASecondTapTakesTheNecklaceOff) {
    Dress({"necklace/necklace_1", "necklace/necklace_2"});
    Play(Step::Necklace);
    Tap(0);
    Tap(1);
    EXPECT_THAT(Worn("necklace"), ElementsAre("necklace_2"));
    EXPECT_EQ(Framed(), 1);
    Tap(1);
    EXPECT_THAT(Worn("necklace"), ElementsAre("necklace_2")) << "a double tap is one";
    RunFrame(0.6);
    Tap(1);
    EXPECT_THAT(Worn("necklace"), IsEmpty());
    EXPECT_EQ(Framed(), -1);
    EXPECT_EQ(game->BigStep->useMakeupMaterialList->Find(int(Material::Necklace))->materialIndex, 0);
}

TEST_F(Choices, AVideoForWhatSheWearsLeavesItOn) {
    Dress({"necklace/necklace_1", "necklace/necklace_2"});
    Play(Step::Necklace);
    Tap(0);
    for (int cell : {0, 1}) {
        BeginVideo(cell);
        EndVideo();
        EXPECT_THAT(Worn("necklace"), ElementsAre(fmt::format("necklace_{}", cell + 1)));
    }
}

TEST_F(Choices, AVideoThatIsOverInALaterStepChangesNothingThere) {
    Dress({"necklace/necklace_1", "necklace/necklace_2", "lip/lip_1", "lip/lip_2"});
    Play(Step::Lip);
    BeginVideo(0);
    Play(Step::Necklace);
    Tap(1);
    EndVideo();
    EXPECT_THAT(Worn("necklace"), ElementsAre("necklace_2"));
}

// Packed until somebody asks for it; then it takes a while.
class LatePage : public Texture {
public:
    TYPE(LatePage, Texture)
    using Texture::Texture;
    bool isReady = false;
    bool IsReady() const override { return isReady; }
};

TEST_F(Choices, OfTwoQuickTapsTheLastCountsThoughItsPictureComesFirst) {
    Dress({"necklace/necklace_1", "necklace/necklace_2"});
    const auto late = New<LatePage>(Pixels(2, 2));
    screen->customer.Part("necklace/necklace_1")->GetComponent<SpriteRenderer>()->sprite = Sprite::Create(late);
    Play(Step::Necklace);
    Tap(0);
    Tap(1);
    EXPECT_THAT(Worn("necklace"), ElementsAre("necklace_2"));
    late->isReady = true;
    RunFrames(2);
    EXPECT_THAT(Worn("necklace"), ElementsAre("necklace_2"));
}

TEST_F(Choices, EyeShadowIsPaintedOnOneLidAfterTheOther) {
    Dress({"eyeclose/eyeclose_l", "eyeclose/eyeclose_r", "double"});
    for (int i = 1; i <= 3; ++i) {
        for (auto* side : {"l", "r"})
            Dress({fmt::format("eyeshadow/eyeshadow_close_{}_{}", i, side),
                   fmt::format("eyeshadow/eyeshadow_open_{}_{}", i, side)});
    }
    const auto finish = [] { MsgDispatcher::SendMessage(GameEvent::Finish_Scratch); };
    Play(Step::EyeShadow);
    EXPECT_THAT(Worn("eyeclose"), IsEmpty());
    Tap(0);
    EXPECT_THAT(Worn("eyeclose"), ElementsAre("eyeclose_l"));
    finish();
    EXPECT_THAT(Worn("eyeclose"), ElementsAre("eyeclose_r"));
    EXPECT_THAT(Worn("eyeshadow"), ElementsAre("eyeshadow_open_1_l"));

    Tap(2); // another colour in the middle of the right side
    EXPECT_THAT(Worn("eyeclose"), ElementsAre("eyeclose_l"));
    EXPECT_THAT(Worn("eyeshadow"), IsEmpty());
    finish();
    finish();
    EXPECT_THAT(Worn("eyeclose"), IsEmpty());
    EXPECT_THAT(Worn("eyeshadow"), ElementsAre("eyeshadow_open_3_l", "eyeshadow_open_3_r"));
    EXPECT_TRUE(screen->customer.Part("double")->IsActive());
    EXPECT_EQ(game->BigStep->useMakeupMaterialList->Find(int(Material::EyeShadow))->materialIndex, 3);
}

TEST_F(Choices, AStickerTakenOffHandsOverToTheLastOne) {
    MsgDispatcher::AddEventListener(GameEvent::Select_Sticker, [this](const Args& arguments) {
        screen->faceMakeup.OnSelectSticker(arguments.Get<int>(0));
    });
    MsgDispatcher::AddEventListener(GameEvent::Remove_Sticker, [this](const Args& arguments) {
        screen->faceMakeup.OnRemoveSticker(arguments.Get<int>(0));
    });
    std::vector<Ref<StickerControl>> stickers;
    for (int i = 1; i <= 3; ++i) {
        const auto path = fmt::format("stickers/stickers_{}", i);
        Dress({path});
        stickers.push_back(screen->customer.Part(path)->AddComponent<StickerControl>());
    }
    Play(Step::Stickers);
    for (int cell : {1, 2, 3}) Tap(cell);
    EXPECT_EQ(Framed(), 3);
    RunFrame(0.6);
    Tap(3);
    EXPECT_THAT(Worn("stickers"), ElementsAre("stickers_1", "stickers_2"));
    EXPECT_EQ(Framed(), 2);

    RunFrame(0.6);
    Tap(3);
    PointerEvent event;
    event.entered = stickers[0]->sceneObject;
    stickers[0]->OnPointerDown(event);
    EXPECT_EQ(Framed(), 1) << "the one that is touched";
    event.entered = SceneObject::Create("BtnRemove", stickers[0]->sceneObject);
    stickers[0]->OnPointerClick(event);
    EXPECT_THAT(Worn("stickers"), ElementsAre("stickers_2", "stickers_3"));
    EXPECT_EQ(Framed(), 3);

    screen->FinishStickers();
    EXPECT_FALSE(stickers[1]->IsEnabled()) << "from now on part of the face";
    EXPECT_EQ(game->BigStep->useMakeupMaterialList->Find(int(Material::Sticker))->stickersMaterialList->size(), 2u);
    Tap(0);
    EXPECT_THAT(Worn("stickers"), IsEmpty());
}

// Without a row that says how soon, it would be silent.
TEST_F(Choices, WhatToolsRepeatHasItsRhythm) {
    std::set<int> repeated;
    MsgDispatcher::AddEventListener(GameEvent::Scrath_Audio_Start_Play,
                                    [&](const Args& arguments) { repeated.insert(arguments.Get<int>(0)); });
    GameFrameEntry::GetModule<UIModule>()->UICamera = SceneObject::Create("camera")->AddComponent<Camera>();
    screen->tool.makeupMaterialObj = SceneObject::Create("tool");
    for (auto& [id, step] : ConfigMgr::Instance().dicMakeupStepParam) {
        game->BigStep = New<BigStepStruct>(1, Texts{std::to_string(step.BigStep), std::to_string(step.SmallStep)});
        game->SmallStep = game->BigStep->NextSmallStep();
        screen->tool.isMaterialReady = true;
        screen->tool.PlayTouchMove(0, 0);
        screen->tool.PlayTouchEnd(0, 0);
    }
    EXPECT_THAT(repeated, testing::Contains(AudioParams::RAZOR));
    for (int sound : repeated)
        EXPECT_TRUE(AudioAttributeConfigManager::Instance().GetAudioAttributeConfigByAudioID(sound)) << sound;
}

} // namespace
} // namespace Velmira2
