// Painting a part of the customer: the mask, and the step that it ends.

#include "game/base/game_event.h"
#include "game/game_test.h"
#include "game/recording_play_screen.h"
#include "play/makeup/scratch/scratch_card_manager.h"

namespace Velmira2 {

using namespace GameFrame;

// Eight by eight pixels, of which the right half is clear and doesn't count.
Pixels HalfAPicture() {
    Pixels picture(8, 8);
    for (int y = 0; y < 8; ++y) {
        for (int x = 0; x < 4; ++x) picture.At(x, y) = {255, 255, 255, 255};
    }
    return picture;
}

TEST(ScratchMask, KnowsHowMuchIsHidden) {
    ScratchMask mask;
    mask.Cover(HalfAPicture(), 1, 0.33f);
    mask.SetStamp(Pixels(4, 4, {255, 255, 255, 255}), {1, 1});
    const auto paint = [&](Vec2 from, Vec2 to, bool isHiding) {
        mask.Paint(from, to, isHiding);
        return mask.Coverage();
    };
    EXPECT_EQ(mask.Coverage(), 0);
    EXPECT_EQ(paint({6, 2}, {6, 6}, true), 0) << "over what is clear";
    EXPECT_NEAR(paint({2, 2}, {2, 2}, true), 0.5f, 1 / 255.f);
    EXPECT_NEAR(paint({2, 2}, {2, 2}, true), 0.5f, 1 / 255.f) << "white stays white";
    EXPECT_EQ(paint({2, 0}, {2, 9}, true), 1) << "beyond the edges, too";
    EXPECT_NEAR(paint({0, 0}, {0, 0}, false), 1 - 4 / 32.f, 1 / 255.f) << "a corner shows again";
    mask.Fill(false);
    EXPECT_EQ(mask.Coverage(), 0);
}

TEST(ScratchMask, FindsWhatIsLeftToRub) {
    ScratchMask mask;
    mask.Cover(HalfAPicture(), 1, 0.33f);
    mask.SetStamp(Pixels(4, 4, {255, 255, 255, 255}), {1, 1});
    mask.Paint({2, 2}, {2, 2}, true); // the lower half
    for (auto& [from, isHiding, nearest] : {std::tuple(Vec2{1.5f, 6.5f}, true, Vec2{1.5f, 6.5f}),
                                            {{1.5f, 1}, true, {1.5f, 4.5f}},
                                            {{30, 6.5f}, true, {3.5f, 6.5f}},
                                            {{1.5f, 9}, false, {1.5f, 3.5f}}})
        EXPECT_EQ(mask.NearestLeft(from, isHiding), nearest) << from.x << ' ' << from.y;
    mask.Fill(true);
    EXPECT_EQ(mask.NearestLeft({5, 6}, true), Vec2(5, 6)) << "all is done";
}

class Painting : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        game = GameControl::I();
        game->OnInit();
        const auto sprite = Sprite::Create(New<Texture>(HalfAPicture()));
        sprite->unit = 8; // the picture is one unit large
        customer = SceneObject::Create("customer");
        for (auto* name : {"beard", "mask"})
            SceneObject::Create(name, customer)->AddComponent<SpriteRenderer>()->sprite = sprite;
        screen->model = game->look.figure = customer;
        game->mainUI = Ref<PlayScreen>(screen.Get(), screen.Get());

        const auto set = SceneObject::CreateHeld("scratch set");
        card = set->AddComponent<ScratchCard>();
        card->RenderTextureQuality = ScratchCard::Quality::High;
        manager = set->AddComponent<ScratchCardManager>();
        manager->Card = card;
        manager->Progress = set->AddComponent<EraseProgress>();
        manager->Progress->Card = card;
        manager->SpriteCard = SceneObject::Create("SpriteCard");
        manager->SpriteCard->AddComponent<SpriteRenderer>();
        manager->EraseTexture = New<Texture>(Pixels(4, 4, {255, 255, 255, 255}));
        set->Release();
        MsgDispatcher::AddEventListener(GameEvent::Finish_Scratch, [this](const Args&) { ++finished; });
    }
    void TearDown() override {
        game->OnDispose();
        GameTest::TearDown();
    }
    // A step of the first big one.
    void Play(Step step) {
        game->BigStep = New<BigStepStruct>(1, Texts{"1", std::to_string(SmallProcess(step))});
        game->BigStep->useMakeupMaterialList = New<MaterialList>();
        game->SmallStep = game->BigStep->NextSmallStep();
    }
    // Rubs the half of the picture that counts, from the bottom up to that part of its height.
    void Rub(float height) {
        for (float y = 0; y <= height; y += 0.125f) {
            manager->AutoScratch({-0.25f, y - 0.5f, 0});
            RunFrame(0.01);
        }
    }

    Ptr<GameControl> game;
    Ptr<RecordingPlayScreen> screen = New<RecordingPlayScreen>();
    Ref<SceneObject> customer;
    Ref<ScratchCard> card;
    Ref<ScratchCardManager> manager;
    int finished = 0;
};

TEST_F(Painting, IsDoneOnceEnoughIsRubbed) {
    for (const auto mode : {ScratchMode::Erase, ScratchMode::Restore}) {
        finished = 0;
        game->InitScratchCardSprite("mask", mode, [] {});
        manager->SetBrushCompleteRatio(0.75f);
        EXPECT_EQ(card->Hidden(), mode == ScratchMode::Erase ? 0 : 1);
        EXPECT_EQ(customer->ChildAt("mask")->IsActive(), mode == ScratchMode::Restore) << "the card stands in for it";
        Rub(0.4f);
        EXPECT_EQ(finished, 0);
        Rub(0.75f);
        EXPECT_EQ(finished, 0) << "the rest follows by itself";
        RunFrame(0.3);
        EXPECT_EQ(finished, 1);
        EXPECT_EQ(card->Hidden(), mode == ScratchMode::Erase ? 1 : 0);
        manager->AutoCompleteScrath();
        RunFrame(0.3);
        EXPECT_EQ(finished, 1) << "it was done already";
        customer->ChildAt("mask")->SetActive(true);
    }
}

TEST_F(Painting, ABrushBesideThePictureIsLedOntoIt) {
    game->InitScratchCardSprite("beard", ScratchMode::Erase, [] {});
    for (auto& [at, nearest] : {std::pair(Vec3{0.1f, -0.2f, 0}, Vec3{0.1f, -0.2f, 0}),
                                {{3, 0, 0}, {0.25f, 0, 0}},
                                {{-1, 1, 0}, {-0.25f, 0.25f, 0}}})
        EXPECT_LT((card->NearestOnPicture(at) - nearest).Length(), 1e-5f);
    card->BrushScale = {0.5f, 0.5f};
    EXPECT_EQ(card->NearestOnPicture({3, 0, 0}), Vec3(0.5f, 0, 0)) << "a small one paints up to the edge";
}

TEST_F(Painting, TouchesOfOnePlacePaintAll) {
    Pixels round(6, 6);
    for (int y = 0; y < 6; ++y) {
        for (int x = 0; x < 6; ++x)
            round.At(x, y).a = (Vec2{float(x), float(y)} - Vec2{2.5f, 2.5f}).Length() < 2.6f ? 255 : 0;
    }
    manager->SetEraseTexture(New<Texture>(round));
    game->InitScratchCardSprite("mask", ScratchMode::Erase, [] {});
    const Vec3 place{-0.25f, -0.2f, 0};
    EXPECT_EQ(card->NearestLeft(place), place) << "nothing leads the brush away";
    for (int touch = 0; touch < 6; ++touch) {
        manager->AutoScratch(card->NearestLeft(place));
        for (int frame = 0; frame < 2; ++frame) RunFrame(0.01);
    }
    EXPECT_EQ(card->Hidden(), 1);
}

TEST_F(Painting, ClosesItsStepOnce) {
    Play(Step::Beard);
    game->InitScratchCardSprite("beard", ScratchMode::Erase, [] {});
    const int before = game->makeupModel->CumulateSmallStepCount();
    for (int i = 0; i < 3; ++i) MsgDispatcher::SendMessage(GameEvent::Finish_Scratch);
    EXPECT_EQ(game->makeupModel->CumulateSmallStepCount(), before + 1);
}

} // namespace Velmira2
