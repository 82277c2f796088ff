// Nails: what is painted, what is kept of it, and how it gets to the other fingers.

#include "game/base/game_consts.h"
#include "game/game_test.h"
#include "game/play/game_control.h"
#include "game/play/photo_control.h"
#include "kernel/saving/local_data_cipher.h"
#include "play/manicure/manicure_game_control.h"
#include "play/manicure/manicure_game_helper.h"
#include "play/manicure/manicure_sticker_control.h"
#include "play/manicure/test_draw.h"

#include "engine/pointer_fixture.h"
#include "engine/widgets/collider.h"
#include "frames.h"

#include <fstream>

namespace Velmira2 {
namespace {

using namespace GameFrame;

constexpr Pixel Bare{250, 200, 200, 255}, Red{255, 0, 0, 255}, Clear{};

TEST(PaintedNail, TakesPolishWhereTheFingerWasAndKeepsItsOutline) {
    Pixels bare(20, 40, Bare);
    for (int y = 0; y < 40; ++y) bare.At(10, y).a = 0; // a gap
    const auto nail = New<PaintedNail>();
    nail->Begin(bare);
    nail->SetBrush(Pixels(4, 4, Red));
    nail->Stroke({0.25f, 0.25f}, {0.75f, 0.25f}, 0.05f);
    const auto at = [&](int x, int y) { return nail->GetPixels().At(x, y); };
    for (int x : {5, 8, 14}) EXPECT_EQ(at(x, 10), Red) << x;
    EXPECT_EQ(at(10, 10).a, 0);
    EXPECT_EQ(at(8, 20), Bare);
    EXPECT_EQ(at(1, 10), Bare);
    nail->Stroke({-1, 2}, {3, 2}, 0.05f); // beside it
    EXPECT_LT(nail->Covered(bare), 0.5f);
    nail->Stroke({0.5f, 0}, {0.5f, 1}, 0.5f);
    EXPECT_EQ(nail->Covered(bare), 1);

    Pixels tip(20, 40, Clear); // a pattern that leaves the lower half bare
    for (int x = 0; x < 20; ++x) tip.At(x, 39) = Red;
    nail->Begin(bare);
    EXPECT_EQ(nail->Covered(bare), 0);
    nail->Cover(tip);
    EXPECT_EQ(at(5, 39), Red);
    EXPECT_EQ(at(5, 10), Bare);
    EXPECT_EQ(at(10, 39).a, 0);
}

TEST(ManicureGameHelper, CopiesATextureAndCutsAPieceOutOfItsMiddle) {
    Pixels drawn(5, 4, Clear);
    drawn.At(3, 2) = Red;
    const auto texture = New<Texture>(drawn);
    const auto copy = ManicureGameHelper::TextureToTexture2D(texture);
    const auto cut = ManicureGameHelper::ScaleTexture2dCutOut(texture, 2, 3, 1, 0);
    texture->SetPixels(Pixels(5, 4, Bare));
    EXPECT_EQ(copy->GetPixels().data, drawn.data);
    Pixels piece(2, 3, {0, 0, 0, 255});
    piece.At(1, 1) = Red;
    EXPECT_EQ(cut->GetPixels().data, piece.data);
}

TEST_F(PointerTest, TheBenchStampsWhereTheFingerIs) {
    const auto picture = Box("picture", canvas, {500, 500}, {100, 100});
    picture->layer = 8;
    picture->AddComponent<BoxCollider>()->size = {100, 100};
    const auto bench = picture->AddComponent<TestDraw>();
    bench->rectTransform = picture;
    bench->rawImage = picture->AddComponent<RawImage>();
    bench->texture2D = New<Texture>(Pixels(2, 2, Red));
    bench->defalutTex = New<Texture>(Pixels(10, 10, Bare));
    bench->uiCamera = Camera::Main();
    const auto at = [&](int x, int y) { return bench->rawImage->texture->GetPixels().At(x, y); };
    Step();
    Input::FingerDown(0, {475, 525});
    Step();
    EXPECT_EQ(at(2, 7), Red);
    EXPECT_EQ(at(7, 2), Bare);
    bench->ClearMat();
    EXPECT_EQ(at(2, 7), Bare);
    Input::FingerMove(0, {575, 525}); // beside it
    Step();
    EXPECT_EQ(at(9, 7), Bare);
}

// On a pointed form there is room beside the tip, where a piece would be hidden and still count.
TEST_F(PointerTest, APieceFallsWhereTheFormLeavesNothingOfIt) {
    Pixels form(20, 20, Clear); // the lower half is nail, above it only the left one
    for (int y = 0; y < 20; ++y) std::fill_n(&form.At(0, y), y < 10 ? 20 : 10, Red);
    const auto area = Picture("area", canvas, {500, 500}, {400, 400});
    area->GetComponent<Image>()->sprite = Sprite::Create(New<Texture>(form));
    area->GetComponent<Image>()->minimumHitAlpha = 0.5f;

    std::string fallen;
    const GameFrame::MsgDispatcher::EventHandler listener = [&](const Args& name) {
        fallen += name.Get<std::string>(0);
    };
    ManicureGameEvent::REMOVE_MANICURE_STICKERS.Add(listener);
    for (auto& [name, place] : {std::pair("inside", Vec2(-100, 100)), std::pair("over the rim", Vec2(10, 100)),
                                std::pair("hidden", Vec2(100, 100)), std::pair("low", Vec2(100, -100))}) {
        const auto piece = Box(name, area, {}, {});
        piece->SetLocalPosition(place);
        Picture("ImgIcon", piece, {}, {100, 100})->SetLocalScale({0.25f, 0.25f, 1}); // made smaller there
        const auto control = piece->AddComponent<ManicureStickerControl>();
        control->SetRectParams(area, area, ManicureStickersType::Stickers);
        control->CheckOutOfStayPanretRect();
    }
    ManicureGameEvent::REMOVE_MANICURE_STICKERS.Remove(listener);
    EXPECT_EQ(fallen, "hidden");
}

TEST_F(PointerTest, TheChosenPieceIsGrabbedByItsFrameExceptWhereAnotherLies) {
    std::string chosen;
    const GameFrame::MsgDispatcher::EventHandler listener = [&](const Args& name) {
        chosen += name.Get<std::string>(0);
    };
    ManicureGameEvent::SELECT_MANICURE_STICKERS.Add(listener);
    for (auto& [name, x, frame] : {std::tuple("a", 560, 0), std::tuple("b", 500, 180)}) {
        const auto piece = Box(name, canvas, {float(x), 500}, {});
        for (auto& [part, size] : {std::pair("ImgRect", frame), std::pair("ImgIcon", 40)}) {
            const auto picture = SceneObject::Create(part, piece);
            picture->SetSizeDelta(Vec2(1, 1) * float(size));
            picture->AddComponent<Image>();
        }
        piece->AddComponent<ManicureStickerControl>()->SetRectParams(canvas, canvas, ManicureStickersType::Diamond);
    }
    for (Vec2 place : {Vec2(430, 430), Vec2(560, 500)}) {
        Down(place);
        Up(place);
    }
    ManicureGameEvent::SELECT_MANICURE_STICKERS.Remove(listener);
    EXPECT_EQ(chosen, "ba");
}

TEST_F(PointerTest, APauseThrowsNoPieceAway) {
    const auto area = Picture("area", canvas, {500, 500}, {400, 400}), piece = Box("piece", area, {550, 500}, {});
    Picture("ImgIcon", piece, {550, 500}, {100, 100});
    piece->AddComponent<ManicureStickerControl>()->SetRectParams(area, area, ManicureStickersType::Diamond);
    Down({550, 500});
    piece->SetLocalPosition({300, 300, 0}); // beside the nail, under the finger
    Input::CancelFingers();
    Step();
    EXPECT_EQ(Vec2(piece->LocalPosition()), Vec2(50, 0));
}

class Manicure : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Begin();
    }
    void TearDown() override {
        End();
        GameTest::TearDown();
    }
    static void Begin() {
        GameControl::I()->OnInit();
        PhotoControl::I()->OnInit();
        ManicureGameControl::I()->OnInit();
        MakeupModel::ModelIndex = 1;
    }
    static void End() {
        ManicureGameControl::I()->OnDispose();
        PhotoControl::I()->OnDispose();
        GameControl::I()->OnDispose();
        MakeupModel::ModelIndex = 1;
    }
    void Restart(const char* record = nullptr) { // with that file of nails
        End();
        DataManagerPool::Instance().OnRelease();
        if (record) LocalDataCipher::SaveLocalDataFile("ManicureModel", record, true);
        Start();
        Begin();
    }
    static Ptr<ManicureGameControl> Game() { return ManicureGameControl::I(); }
    static void Paint(int finger, int form, Pixel color) {
        Game()->SetManicureFingerIndex(finger);
        Game()->CurSelectNailForm = form;
        Game()->FinishManicure(finger, New<Texture>(Pixels(4, 8, color)),
                               {{2, 1, "Manicure/diamond1.png", "Diamond1", 20.5f, 400, 0.75f, 0.5f}});
    }
    // Form, colour and pieces of every nail that the hand shows.
    static std::string Hand() {
        std::string hand;
        for (int finger = 0; finger < 5; ++finger) {
            const auto nail = Game()->GetManicureFingerNailTexture(finger);
            const auto& data = Game()->GetManicureFingerData(finger);
            hand += nail ? Format("[{0} {1} {2}]", data.NailFoamIndex, int(nail->GetPixels().At(0, 0).r),
                                  data.stickersDataList.size())
                         : "[]";
        }
        return hand;
    }
    static std::string PictureOf(const char* nail) { return PhotoConst::NailPath() + nail + ".png"; }
};

TEST_F(Manicure, IsThereTomorrow) {
    Paint(2, 4, Red);
    MakeupModel::ModelIndex = 3;
    EXPECT_EQ(Hand(), "[][][][][]");
    Paint(0, 2, Bare);
    Restart();
    EXPECT_EQ(Hand(), "[][][4 255 1][][]");
    Game()->SetManicureFingerIndex(2);
    EXPECT_EQ(Game()->GetPaintStickersData("Diamond1")->posX, 20.5f);
    EXPECT_FALSE(Game()->GetPaintStickersData("Diamond2"));
    Game()->ClearTargetModelManicureData(1);
    Restart();
    EXPECT_EQ(Hand(), "[][][][][]");
    MakeupModel::ModelIndex = 3;
    EXPECT_EQ(Hand(), "[2 250 1][][][][]");
}

TEST_F(Manicure, CopiesTheNailWithItsOwnForm) {
    Paint(1, 5, Red);
    Paint(3, 2, Bare); // painted last: its form is the present one
    Game()->CopyManicureFingerData(1, 0);
    EXPECT_EQ(Hand(), "[5 255 1][5 255 1][][2 250 1][]");
    Game()->CopyManicureFingerData(4, 0); // has none
    EXPECT_EQ(Hand(), "[5 255 1][5 255 1][][2 250 1][]");
    Game()->CopyAllManicureFingerData(3);
    for (int i = 0; i < 6; ++i) RunFrame(0.01);
    Restart();
    EXPECT_EQ(Hand(), "[2 250 1][2 250 1][2 250 1][2 250 1][2 250 1]");
}

TEST_F(Manicure, BeginsWithFiveHandsOfFiveFingers) {
    const std::string record = LocalDataCipher::ReadLocalDataFile("ManicureModel", true);
    EXPECT_EQ(std::ranges::count(record, '['), 1 + 5 + 25) << record; // hands, fingers, pieces
}

TEST_F(Manicure, IsKeptOnlyWithItsPicture) {
    Paint(1, 2, Red);
    std::filesystem::create_directory(PictureOf("Nail_1_2")); // as little writable as a full disk
    Paint(2, 4, Bare);
    Game()->CopyManicureFingerData(1, 2);
    EXPECT_EQ(Hand(), "[][2 255 1][][][]");
    std::filesystem::remove(PictureOf("Nail_1_1")); // while it is shown: the copy is written anew
    Game()->CopyManicureFingerData(1, 3);
    Restart();
    EXPECT_EQ(Hand(), "[][][][2 255 1][]");
}

// A picture was deleted by hand, the records of another device name one that isn't here, or lack hands and fingers.
TEST_F(Manicure, WithoutItsPictureIsABareNail) {
    Paint(0, 1, Red);
    Paint(1, 1, Red);
    std::filesystem::remove(PictureOf("Nail_1_0"));
    std::ofstream(PictureOf("Nail_1_1")) << "no picture";
    Restart();
    EXPECT_EQ(Hand(), "[][][][][]");
    Game()->CopyManicureFingerData(0, 2);
    EXPECT_EQ(Hand(), "[][][][][]");
    Paint(0, 3, Red);
    EXPECT_EQ(Hand(), "[3 255 1][][][][]");

    for (const char* record : {R"({"ManicureModelDataList":null})", R"({"ManicureModelDataList":[{}]})", "{",
                               R"({"ManicureModelDataList":[{"manicureHandDataList":[{"NailFoamIndex":2}]}]})"}) {
        Restart(record);
        EXPECT_EQ(Hand(), "[][][][][]") << record;
        MakeupModel::ModelIndex = 6;
        Paint(4, 2, Red);
        EXPECT_EQ(Hand(), "[][][][][2 255 1]") << record;
    }
}

// What a table's author can forget, and a child would see as an empty place
TEST_F(Manicure, HasTheIconAndThePictureOfEachItem) {
    const std::string pictures = *FileManager::Instance().ReadFileBytes("content/textures/Manicure.xml");
    const auto expect = [&](const std::string& path, int number, int id) {
        const std::string name = fmt::format("name=\"{}{}", path.substr(path.find('/') + 1), number);
        const bool isThere = pictures.find(name + '"') != pictures.npos || pictures.find(name + '_') != pictures.npos;
        EXPECT_TRUE(isThere) << name << ", of the row " << id;
    };
    for (auto& [id, row] : Tables().dicManicureItem) {
        const auto type = ManicureType(row.Type);
        const std::string icon = ManicureGameHelper::GetManicureItemIconName(type);
        if (icon.empty()) continue;
        expect(icon, row.TextureIndex, id);
        expect(ManicureGameHelper::GetManicureItemTextureName(type), row.TextureIndex, id);
    }
    for (auto& [id, row] : Tables().dicDiyColor) expect("diy_icon", row.TextureIndex, id);
}

} // namespace
} // namespace Velmira2
