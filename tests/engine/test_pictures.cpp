#include "engine/device/window.h"
#include "engine/drawing/drawing_order.h"
#include "engine/drawing/renderer.h"
#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/system/frame.h"
#include "engine/system/time.h"
#include "engine/text/text.h"
#include "engine/widgets/gui.h"
#include "engine/widgets/input.h"
#include "engine/widgets/widgets.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <webp/encode.h>

namespace Engine {

void PrintTo(Pixel p, std::ostream* out) { *out << fmt::format("#{:02x}{:02x}{:02x}{:02x}", p.r, p.g, p.b, p.a); }

namespace {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1}, Black{0, 0, 0, 1};
constexpr Pixel RedPixel{255, 0, 0, 255}, GreenPixel{0, 255, 0, 255}, BluePixel{0, 0, 255, 255},
    BlackPixel{0, 0, 0, 255};

class Pictures : public testing::Test {
protected:
    // A canvas unit is a pixel of the screen, and the origin its middle.
    void SetUp() override {
        Application::Get().screen = {180, 320};
        camera = SceneObject::Create("camera")->AddComponent<Camera>();
        canvas = SceneObject::Create("canvas");
        canvas->AddComponent<CanvasScaler>()->reference = {180, 320};
        canvas->AddComponent<Canvas>();
    }
    void TearDown() override {
        World::Get().Clear();
        SortingLayers::Set({"Default"});
        Time::Reset();
    }

    // On the canvas the area counts from the middle, in another node from the lower left.
    static Ref<SceneObject> Node(std::string name, Ref<SceneObject> parent, Rect area = {}) {
        auto object = SceneObject::Create(std::move(name), parent);
        object->SetPivot({0, 0});
        if (parent && !parent->GetComponent<Canvas>()) object->SetAnchors({0, 0}, {0, 0});
        object->SetSizeDelta(area.Size());
        object->SetAnchoredPosition(area.Min());
        return object;
    }
    static Ref<Image> Box(std::string name, Ref<SceneObject> parent, Rect area, Color color = {}) {
        auto image = Node(std::move(name), parent, area)->AddComponent<Image>();
        image->color = color;
        return image;
    }
    static Ptr<Sprite> Plain(Color color, int size = 8) {
        const uint32_t c = Pack(color);
        const Pixel pixel{uint8_t(c), uint8_t(c >> 8), uint8_t(c >> 16), uint8_t(c >> 24)};
        return Sprite::Create(New<Texture>(Pixels(size, size, pixel)));
    }
    static Ref<SpriteRenderer> WorldSprite(std::string name, Ref<SceneObject> parent, Color color = {}) {
        auto sprite = SceneObject::Create(std::move(name), parent)->AddComponent<SpriteRenderer>();
        sprite->sprite = Plain(color);
        return sprite;
    }

    static void OpenWindow() { Window::Open({.isHeadless = true, .width = 180, .height = 320, .title = "test"}); }
    struct Shot {
        Pixels pixels = Window::Screenshot();
        Pixel operator()(int x, int y) const { return pixels.At(90 + x, 160 + y); } // from the middle
    };

    Ref<Camera> camera;
    Ref<SceneObject> canvas;
};

std::string Names() {
    std::string names;
    for (auto* drawable : DrawOrder()) names += drawable->sceneObject->name + " ";
    return names;
}

TEST_F(Pictures, AreOrderedByLayerThenOrderThenHierarchy) {
    SortingLayers::Set({"Default", "Top"});
    auto sorted = [&](const char* name, const char* layer, int order) {
        auto node = Node(name, canvas);
        auto own = node->AddComponent<Canvas>();
        own->overrideSorting = true;
        own->sortingLayer = layer;
        own->sortingOrder = order;
        node->AddComponent<Image>();
        return node;
    };
    auto overlay = SceneObject::Create("overlay");
    overlay->AddComponent<Canvas>()->isOverlay = true;
    overlay->AddComponent<Image>();
    sorted("top", "Top", -5);
    sorted("five", "Default", 5);
    auto window = sorted("five again", "Default", 5);
    Box("inside", window, {});
    sorted("below", "Default", -1);
    Box("plain", canvas, {});
    EXPECT_EQ(Names(), "below plain five five again inside top overlay ");
}

TEST_F(Pictures, WorldSpritesStandBetweenWidgets) {
    Box("back", canvas, {});
    WorldSprite("loose", canvas);
    WorldSprite("ordered", canvas)->order = 3;
    // A character keeps together at its place, whatever orders its parts have.
    auto character = SceneObject::Create("character", canvas);
    character->AddComponent<SortingGroup>();
    WorldSprite("hair", character)->order = 7;
    WorldSprite("face", character)->order = 2;
    Box("front", canvas, {});
    EXPECT_EQ(Names(), "back loose face hair front ordered ");
}

TEST_F(Pictures, LeaveOutWhatIsHidden) {
    Box("shown", canvas, {})->color.a = 0;
    auto hide = [&](const char* name) { return Box(name, Node(std::string("above ") + name, canvas), {}); };
    hide("flat")->sceneObject->Parent()->SetLocalScale({1, 0, 1});
    hide("faded")->sceneObject->Parent()->AddComponent<CanvasGroup>()->alpha = 0;
    hide("inactive")->sceneObject->Parent()->SetActive(false);
    hide("disabled")->SetEnabled(false);
    hide("deep")->sceneObject->Parent()->SetLocalScale({1, 1, 0});
    EXPECT_EQ(Names(), "shown deep ");
}

TEST_F(Pictures, CanvasTakesItsSizeFromTheCamera) {
    struct {
        Vec2 screen;
        float match;
        Vec2 size;
    } const cases[] = {{{540, 960}, 0, {1080, 1920}}, {{540, 1200}, 0, {1080, 2400}}, {{540, 1200}, 1, {864, 1920}}};
    auto scaler = canvas->GetComponent<CanvasScaler>();
    scaler->reference = {1080, 1920};
    for (auto& c : cases) {
        Application::Get().screen = c.screen;
        scaler->match = c.match;
        RunFrame(0.1);
        const Vec2 size = canvas->GetRect().Size();
        EXPECT_NEAR(size.x, c.size.x, 0.01f);
        EXPECT_NEAR(size.y, c.size.y, 0.01f);
        EXPECT_NEAR(canvas->WorldCorners()[1].y, 5, 1e-4f);
        // A screen point and back
        const Vec2 local = camera->ScreenToLocal(*canvas, c.screen);
        EXPECT_NEAR(local.x, size.x / 2, 0.01f);
        EXPECT_NEAR(camera->WorldToScreen(canvas->PointToWorld(local)).x, c.screen.x, 0.01f);
    }
}

TEST_F(Pictures, DrawWidgetsSpritesAndMasks) {
    OpenWindow();
    Box("back", canvas, {-90, -160, 180, 320}, Blue);
    auto sprite = WorldSprite("sprite", canvas, Red);
    sprite->size = {20, 20};
    Box("half over it", canvas, {0, -20, 40, 40}, Green);

    auto clip = Node("clip", canvas, {-80, 50, 20, 20});
    clip->AddComponent<RectMask>();
    Box("clipped", clip, {0, 0, 60, 20}, Red);
    auto inner = Node("clip inside", clip, {10, 0, 40, 8});
    inner->AddComponent<RectMask>();
    Box("clipped twice", inner, {0, 0, 60, 8}, Green);
    // A round hole: the shape's picture counts, not its rectangle.
    Pixels disc(32, 32);
    for (int y = 0; y < 32; ++y) {
        for (int x = 0; x < 32; ++x) {
            if (std::hypot(x - 15.5f, y - 15.5f) < 16) disc.At(x, y) = {255, 255, 255, 255};
        }
    }
    auto hole = Box("hole", canvas, {20, 50, 32, 32});
    hole->sprite = Sprite::Create(New<Texture>(disc));
    hole->sceneObject->AddComponent<Mask>()->showGraphic = false;
    Box("masked", hole->sceneObject, {0, 0, 32, 32}, Red);
    Box("after", canvas, {20, 50, 2, 2}, Green);

    auto faded = Node("faded", canvas, {-80, -80, 20, 20});
    faded->AddComponent<CanvasGroup>()->alpha = 0.5f;
    Box("half", faded, {0, 0, 20, 20}, Black);

    const Shot at;
    EXPECT_EQ(at(-50, 0), BluePixel);
    EXPECT_EQ(at(-5, 0), RedPixel);
    EXPECT_EQ(at(5, 0), GreenPixel);
    EXPECT_EQ(at(-70, 60), RedPixel);
    EXPECT_EQ(at(-50, 60), BluePixel);
    EXPECT_EQ(at(-65, 54), GreenPixel);
    EXPECT_EQ(at(-50, 54), BluePixel);
    EXPECT_EQ(at(36, 66), RedPixel);
    EXPECT_EQ(at(23, 79), BluePixel);
    EXPECT_EQ(at(21, 51), GreenPixel);
    EXPECT_NEAR(at(-70, -70).b, 127, 1);
}

TEST_F(Pictures, FillSliceAndColour) {
    OpenWindow();
    camera->background = Black;
    // A frame of 4 pixels around a green middle
    Pixels framed(12, 12, RedPixel);
    for (int y = 4; y < 8; ++y) std::fill_n(&framed.At(4, y), 4, GreenPixel);
    auto sliced = Box("sliced", canvas, {-80, 0, 60, 60});
    sliced->sprite = Sprite::Create(New<Texture>(framed));
    sliced->sprite->border = {4, 4, 4, 4};

    auto filled = [&](FillKind kind, Vec2 at) {
        auto image = Box("filled", canvas, {at.x, at.y, 40, 40}, Green);
        image->kind = ImageKind::Filled;
        image->fill = kind;
        image->fillAmount = 0.25f;
        return image;
    };
    filled(FillKind::Horizontal, {0, 0});
    filled(FillKind::Vertical, {0, 50})->fillFromEnd = true;
    filled(FillKind::Radial360, {0, 100});

    auto gray = Box("gray", canvas, {-80, -100, 20, 20}, Red);
    gray->material = New<Material>();
    gray->material->effect = Effect::Gray;
    auto scratched = Box("scratched", canvas, {-40, -100, 20, 20}, Red);
    scratched->material = New<Material>();
    scratched->material->effect = Effect::Masked;
    Pixels mask(2, 1, BlackPixel);
    mask.At(0, 0) = RedPixel;
    scratched->material->textures["_MaskTex"] = New<Texture>(mask);

    const Shot at;
    EXPECT_EQ(at(-78, 2), RedPixel);
    EXPECT_EQ(at(-65, 15), GreenPixel) << "the border keeps its width";
    EXPECT_EQ(at(5, 20), GreenPixel);
    EXPECT_EQ(at(15, 20), BlackPixel);
    EXPECT_EQ(at(20, 85), GreenPixel);
    EXPECT_EQ(at(20, 75), BlackPixel);
    EXPECT_EQ(at(30, 130), GreenPixel) << "from the top to the right";
    EXPECT_EQ(at(10, 130), BlackPixel);
    EXPECT_EQ(at(-70, -90).r, at(-70, -90).g);
    EXPECT_GT(at(-70, -90).r, 0);
    EXPECT_EQ(at(-38, -90), BlackPixel);
    EXPECT_EQ(at(-22, -90), RedPixel);
}

TEST_F(Pictures, PhotoCameraSeesNoWidgetsAndShowsItsTexture) {
    OpenWindow();
    Box("widget", canvas, {-90, -160, 180, 320}, Blue);
    WorldSprite("model", nullptr, Red)->size = {4, 4};
    auto photo = SceneObject::Create("photo")->AddComponent<Camera>();
    photo->target = New<RenderTarget>(40, 40);
    photo->background = Color::Clear();
    photo->seesCanvas = false;
    auto shown = Node("shown", canvas, {-80, 100, 40, 40})->AddComponent<RawImage>();
    shown->texture = photo->target;

    const Shot at;
    EXPECT_EQ(at(-60, 120), RedPixel);
    EXPECT_EQ(at(-78, 102), BluePixel) << "the picture is transparent beside the model";
    EXPECT_EQ(photo->target->Read().At(20, 20), RedPixel);
    EXPECT_EQ(photo->target->Read().At(1, 1), Pixel());
}

TEST_F(Pictures, RepeatATextureAlsoWhenToldLate) {
    OpenWindow();
    auto tiles = Node("tiles", canvas, {-40, 0, 80, 40})->AddComponent<RawImage>();
    Pixels halves(8, 8, RedPixel);
    for (int y = 0; y < 8; ++y) std::fill_n(&halves.At(4, y), 4, GreenPixel);
    tiles->texture = New<Texture>(std::move(halves));
    tiles->uv = {0, 0, 2, 1};
    EXPECT_EQ(Shot()(10, 20), GreenPixel) << "the edge goes on";
    tiles->texture->isRepeated = true;
    EXPECT_EQ(Shot()(10, 20), RedPixel);
}

TEST_F(Pictures, OfOneAtlasGoOutInOneCall) {
    OpenWindow();
    auto atlas = New<Texture>(Pixels(64, 64, RedPixel));
    auto text = Font::Named("text");
    for (int i = 0; i < 20; ++i) {
        auto cell = Box("cell", canvas, {-80.0f + 30 * float(i % 5), -100.0f + 40 * float(i / 5), 28, 30});
        cell->sprite = Sprite::Create(atlas, Rect{2, 2, 28, 28});
        auto label = Node("label", cell->sceneObject, {0, 0, 28, 30})->AddComponent<Text>();
        label->text = std::to_string(i);
        label->fontSize = 12;
    }
    RunFrame(0.1);
    EXPECT_EQ(LastDrawingCosts().calls, 2) << "the cells, then their labels, though they take turns";
}

TEST(PictureFiles, SurviveWritingAndReading) {
    Pixels pixels(20, 10, BluePixel);
    pixels.At(0, 0) = {10, 20, 30, 40};
    const Pixels png = Pixels::Decode(pixels.ToPng());
    EXPECT_EQ(png.data, pixels.data);
    const Pixels jpg = Pixels::Decode(Pixels(16, 16, BluePixel).ToJpg(90));
    EXPECT_EQ(jpg.width, 16);
    EXPECT_GT(jpg.At(8, 8).b, 245);

    uint8_t* bytes = nullptr;
    const auto* upwards = reinterpret_cast<const uint8_t*>(pixels.data.data());
    const size_t size = WebPEncodeLosslessRGBA(upwards, pixels.width, pixels.height, pixels.width * 4, &bytes);
    const std::string drawing(reinterpret_cast<char*>(bytes), size);
    WebPFree(bytes);
    EXPECT_EQ(Pixels::SizeOf(drawing), std::pair(20, 10));
    EXPECT_EQ(Pixels::Decode(drawing).At(0, 9), pixels.At(0, 0)) << "its rows go downwards";

    const std::string file = pixels.ToPng(), photo = pixels.ToJpg(90);
    std::string high = photo, wide = drawing; // a few bytes that ask for all memory
    high.replace(photo.find("\xff\xc0") + 5, 2, "\x10\x01");
    wide.replace(drawing.find("VP8L") + 9, 2, "\xff\xff");
    for (auto& broken : {std::string(), std::string("GIF89a"), file.substr(0, 40), photo.substr(0, 30), high,
                         drawing.substr(0, 13), drawing.substr(0, size - 4), wide}) {
        EXPECT_THROW(Pixels::Decode(broken), std::runtime_error) << broken.size();
    }
}

TEST(PictureFiles, TexturesTakePartsAndKeepTheirColours) {
    Window::Open({.isHeadless = true, .width = 180, .height = 320, .title = "test"});
    Pixels pixels(16, 16, {200, 100, 50, 255});
    auto texture = New<Texture>(pixels);
    ASSERT_NE(texture->Handle(), 0u);
    pixels.At(3, 4) = GreenPixel;
    pixels.At(9, 9) = GreenPixel; // outside the changed part
    texture->Update(pixels, 2, 2, 4, 4);
    EXPECT_EQ(texture->GetPixels().At(3, 4), GreenPixel);
    EXPECT_EQ(texture->GetPixels().At(9, 9), (Pixel{200, 100, 50, 255}));
    EXPECT_THROW(texture->Update(Pixels(8, 8), 0, 0, 8, 8), std::invalid_argument);
}

// Text

TextLayout Lay(const std::string& text, Vec2 box, TextStyle style = {}) {
    return TextLayout::Make(text, style, box, {0.5f, 0.5f});
}

TEST(TextLayouts, BreakWhereTheLanguageAllows) {
    const float wide = Lay("shiny hair", {10000, 100}).size.x;
    EXPECT_EQ(Lay("shiny hair", {wide, 100}).lines, 1);
    EXPECT_EQ(Lay("shiny hair", {wide - 1, 100}).lines, 2);
    EXPECT_EQ(Lay("shiny\nhair\n", {1000, 100}).lines, 3);
    const char* spaceless[] = {"所有的妆都会被洗掉重新开始", "เครื่องสำอางทั้งหมดจะถูกล้างออก"};
    for (auto* text : spaceless) {
        const TextLayout one = Lay(text, {10000, 100}), two = Lay(text, {one.size.x * 0.7f, 100});
        EXPECT_EQ(two.lines, 2) << text;
        EXPECT_LE(two.size.x, one.size.x * 0.7f) << text;
        EXPECT_EQ(two.textures.size(), one.textures.size()) << text << ": no glyph is lost";
    }
    const std::pair<std::string, std::string> spaced[] = {{"반짝반짝하게", "할까요?"}, {"キラキラに", "しようね！"}};
    for (auto& [first, second] : spaced) {
        const float all = Lay(first + " " + second, {10000, 100}).size.x;
        EXPECT_FLOAT_EQ(Lay(first + " " + second, {all - 1, 100}).size.x, Lay(first, {10000, 100}).size.x) << second;
    }
}

TEST(TextLayouts, ShrinkToTheLargestSizeThatFits) {
    TextStyle style;
    style.bestFit = true;
    style.fontSize = 60;
    const TextLayout fitted = Lay("Washing", {120, 60}, style);
    EXPECT_LT(fitted.fontSize, 60);
    EXPECT_EQ(fitted.lines, 1) << "a word isn't torn apart";
    EXPECT_LE(fitted.size.x, 120);
    style.bestFit = false;
    style.fontSize = fitted.fontSize + 1;
    EXPECT_TRUE(Lay("Washing", {120, 60}, style).lines > 1 || Lay("Washing", {120, 60}, style).size.y > 60);
}

TEST(TextLayouts, ReadTagsAndLeaveOtherBracketsAlone) {
    const auto plain = Lay("I am red", {1000, 100});
    const auto tagged = Lay("I <b>am</b> <color=#FF000080>red</color>", {1000, 100});
    ASSERT_EQ(tagged.textures.size(), plain.textures.size());
    EXPECT_EQ(tagged.vertices.back().color, 0x800000ffu);
    EXPECT_EQ(tagged.vertices.front().color, 0xffffffffu);
    EXPECT_EQ(Lay("1 < 2 <3> </b>", {1000, 100}).textures.size(), 10u);
}

TEST(TextLayouts, CountWhatFitsTheBoxInUtf16Units) {
    const auto all = Lay("ab\ncd\nef", {1000, 1000});
    EXPECT_EQ(all.visibleCharacters, 8);
    EXPECT_EQ(Lay("ab\ncd\nef", {1000, all.size.y - 1}).visibleCharacters, 6);
    EXPECT_EQ(Lay("\U0001F600a", {1000, 1000}).visibleCharacters, 3);
    EXPECT_EQ(Lay("", {1000, 1000}).visibleCharacters, 0);
}

TEST(TextLayouts, UseNoFontInWhichTheLanguageCannotBeRead) {
    TextStyle title;
    title.font = Font::Named("title");
    auto isLikeText = [&] { return Lay("đẹp", {1000, 100}, title).size == Lay("đẹp", {1000, 100}).size; };
    EXPECT_FALSE(isLikeText());
    Font::SetLanguage("vi_VN");
    EXPECT_TRUE(isLikeText());
    Font::SetLanguage("en");
}

TEST(TextLayouts, PutArabicFromRightToLeft) {
    // In one word the last letter stands at the left; digits keep their order.
    const auto layout = Lay("ل 12", {1000, 100});
    ASSERT_EQ(layout.textures.size(), 3u);
    EXPECT_GT(layout.vertices[8].position.x, layout.vertices[4].position.x);
    EXPECT_GT(layout.vertices[4].position.x, layout.vertices[0].position.x);
    const auto alone = Lay("ل", {1000, 100}).vertices,
               last = std::vector(layout.vertices.end() - 4, layout.vertices.end());
    EXPECT_NEAR(last[2].position.x - last[0].position.x, alone[2].position.x - alone[0].position.x, 0.01f)
        << "the letter is the rightmost";

    TextStyle style;
    style.align = Align::Left;
    EXPECT_GT(Lay("ل", {1000, 100}, style).vertices[0].position.x, 400) << "a line begins at the right";
    style.wrap = false;
    EXPECT_LT(Lay("ل", {1000, 100}, style).vertices[0].position.x, -400) << "a label stays beside its picture";
}

// The immediate-mode GUI

class Panel : public Component {
public:
    TYPE(Panel, Component)
    int presses = 0;
    void OnGui() override {
        ImGui::SetNextWindowPos({0, 0});
        ImGui::SetNextWindowSize({300, 300});
        ImGui::Begin("panel", nullptr, ImGuiWindowFlags_NoTitleBar);
        if (ImGui::Button("press", {280, 280})) ++presses;
        ImGui::End();
    }
};

TEST_F(Pictures, GuiDrawsOverAllAndTakesTouches) {
    OpenWindow();
    camera->background = Red;
    SceneObject::Create("events")->AddComponent<EventSystem>();
    canvas->AddComponent<Raycaster>();
    auto below = Box("below", canvas, {-90, -160, 180, 320}, Red)->sceneObject->AddComponent<Button>();
    int clicks = 0;
    below->onClick.Add([&] { ++clicks; });
    auto panel = SceneObject::Create("panel")->AddComponent<Panel>();
    Gui::SetScale(1 / 3.0f);
    for (int i = 0; i < 3; ++i) RunFrame(0.1);
    EXPECT_NE(Shot()(-60, 130), RedPixel);
    EXPECT_EQ(Shot()(60, -130), RedPixel);
    for (Vec2 at : {Vec2{30, 290}, Vec2{150, 30}}) {
        Input::FingerDown(0, at);
        RunFrame(0.1);
        Input::FingerUp(0, at);
        RunFrame(0.1);
    }
    EXPECT_EQ(panel->presses, 1);
    EXPECT_EQ(clicks, 1);
    World::Get().Clear();
    Gui::Stop();
    Input::Reset();
}

} // namespace
} // namespace Engine
