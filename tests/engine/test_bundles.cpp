#include "engine/content/bundle.h"
#include "engine/content/scenes.h"
#include "engine/drawing/graphic.h"
#include "engine/motion/animation.h"
#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "frames.h"
#include "zip_file.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

enum class Mood { Calm, VeryHappy };
struct Stop {
    float at = 0;
    std::vector<int> marks;
    RECORD(Stop, at, marks)
};

class Carousel : public Component {
public:
    TYPE(Carousel, Component, Stops, mood, tint, range, place, target, image, names, count, isOpen)
    std::vector<Stop> Stops{{7, {}}};
    Mood mood = Mood::Calm;
    Color tint;
    Vec2 range;
    Vec3 place;
    Ref<SceneObject> target;
    Ref<Image> image;
    std::vector<std::string> names;
    int count = 5;
    bool isOpen = false;
    int created = 0;
    void OnCreate() override { created = int(Stops.size()); }
};

std::map<std::string, std::string> Atlas(const std::string& name) {
    const std::string json = R"({"pages":["_NAME_0.png"],"sprites":{"star":{"page":0,"rect":[2,3,4,5],)"
                             R"("border":[1,1,1,1],"pivot":[0.5,0],"unit":50}}})";
    std::string own = json;
    own.replace(own.find("NAME"), 4, name);
    return {{name + ".spriteatlas", own}, {"_" + name + "_0.png", Pixels(16, 8, {255, 0, 0, 255}).ToPng()}};
}

class Bundles : public testing::Test {
protected:
    void SetUp() override {
        folder = std::filesystem::temp_directory_path() / fmt::format("bundles_{}", getpid());
        std::filesystem::create_directories(folder);
        listener = Log::Listen([this](std::string_view text, std::string_view, LogType type) {
            if (type != LogType::Log) log.emplace_back(text);
        });
    }
    void TearDown() override {
        Log::StopListening(listener);
        World::Get().Clear();
        Time::Reset();
        Bundle::UnloadAll(true);
        DeleteNow();
        Assets::atlasWanted.Clear();
        std::filesystem::remove_all(folder);
        Application::Get() = {};
    }

    std::string File(const std::string& name, const std::string& bytes) {
        EXPECT_TRUE(Files::Write(folder / name, bytes));
        return (folder / name).string();
    }
    static void Finish(const Request& request) {
        ASSERT_TRUE(RunFramesUntil([&] { return request.IsDone(); }));
    }
    std::vector<std::string> Logged() { return std::exchange(log, {}); }

    std::filesystem::path folder;
    std::vector<std::string> log;
    int listener = 0;
};

Template Layout(const std::string& xml) {
    return Template(xml, [](const Type&, const std::string&) { return nullptr; });
}

TEST_F(Bundles, LayoutBuildsNodesAndFillsTheFieldsOfTheirComponents) {
    const auto layout = Layout(R"(<node name="Screen" fill="10,20,30,40" tag="ui" layer="5">
        <Carousel Stops="1" mood="veryhappy" tint="#FF800080" range="1.5, -2" place="1,2,3" target="#1" image="#2"
            names="a,b" count="-3" isOpen="true"><Stops at="1" marks="4,5"/><Stops at="2"><marks value="6"/></Stops></Carousel>
        <node name="Title" id="1" at="5,6" size="70,80" anchors="0,1" pivot="0,1" scale="2" turn="90" active="false"/>
        <node name="Picture" id="2" pivot="0,0"><Image enabled="false" color="#00FF00"/></node>
        <node name="Point" at="1,2,3" scale="1,2,3"/></node>)");
    auto root = layout.Instantiate();
    EXPECT_THAT(Logged(), ElementsAre(HasSubstr("Carousel.Stops"))); // a list of records has no text form
    EXPECT_EQ(root->OffsetMin(), (Vec2{10, 20}));
    EXPECT_EQ(root->OffsetMax(), (Vec2{-30, -40}));
    EXPECT_EQ(root->tag, "ui");

    auto carousel = root->GetComponent<Carousel>();
    ASSERT_EQ(carousel->Stops.size(), 2u); // in place of its own
    EXPECT_EQ(carousel->created, 2);
    EXPECT_EQ(carousel->Stops[1].at, 2);
    EXPECT_THAT(carousel->Stops[0].marks, ElementsAre(4, 5));
    EXPECT_THAT(carousel->Stops[1].marks, ElementsAre(6));
    EXPECT_EQ(carousel->mood, Mood::VeryHappy);
    EXPECT_EQ(carousel->tint, (Color{1, 128 / 255.f, 0, 128 / 255.f}));
    EXPECT_EQ(carousel->range, (Vec2{1.5f, -2}));
    EXPECT_EQ(carousel->place, Vec3(1, 2, 3));
    EXPECT_THAT(carousel->names, ElementsAre("a", "b"));
    EXPECT_EQ(carousel->count, -3);
    EXPECT_TRUE(carousel->isOpen);

    auto title = root->ChildAt("Title"), picture = root->ChildAt("Picture"), point = root->ChildAt("Point");
    EXPECT_EQ(carousel->target, title);
    EXPECT_EQ(carousel->image, picture->GetComponent<Image>());
    EXPECT_FALSE(title->IsActive());
    EXPECT_EQ(title->layer, 5);
    EXPECT_EQ(title->AnchoredPosition(), (Vec2{5, 6}));
    EXPECT_EQ(title->GetRect(), (Rect{0, -80, 70, 80}));
    EXPECT_EQ(title->LocalScale(), Vec3(2, 2, 2));
    EXPECT_EQ(title->LocalEuler(), Vec3(0, 0, 90));
    EXPECT_EQ(picture->GetRect().Size(), (Vec2{100, 100}));
    EXPECT_FALSE(picture->GetComponent<Image>()->IsActiveAndEnabled());
    EXPECT_FALSE(point->HasRect());
    EXPECT_EQ(point->LocalPosition(), Vec3(1, 2, 3));

    EXPECT_FALSE(layout.Instantiate(root, true)->IsActiveInTree()); // held
}

TEST_F(Bundles, FaultInALayoutCostsOnlyWhatItStandsIn) {
    auto layout = Layout(R"(<node name="Shop" at="1"><Unknown/><Carousel count="7" mood="sad" colour="1" target="#9"/>
        <node name="Icon" size="1,2" wide="1"><Image sprite="common/star" color="red"/></node></node>)");
    layout.name = "ShopUI";
    auto root = layout.Instantiate();
    EXPECT_THAT(Logged(),
                ElementsAre(R"(layout "ShopUI", node "Shop", at: "1" is no list of 2 or 3 numbers)",
                            R"(layout "ShopUI", node "Shop", Unknown: there is no component "Unknown")",
                            R"(layout "ShopUI", node "Shop/Icon", wide: a node has no "wide")",
                            R"(layout "ShopUI", node "Shop", Carousel.mood: "sad" is no one of Calm, VeryHappy)",
                            R"(layout "ShopUI", node "Shop", Carousel.colour: Carousel has no such field)",
                            R"(layout "ShopUI", node "Shop", Carousel.target: "#9" is no node of this layout)",
                            R"(layout "ShopUI", node "Shop/Icon", Image.sprite: there is no Sprite "common/star")",
                            HasSubstr("colour")));
    EXPECT_EQ(root->GetComponent<Carousel>()->count, 7);
    EXPECT_EQ(root->ChildAt("Icon")->SizeDelta(), (Vec2{1, 2}));
    EXPECT_THROW(Layout("<node>\n<node></node>"), std::runtime_error);
}

TEST_F(Bundles, BundleGivesItsAssetsByNameAndKind) {
    auto entries = Atlas("common");
    entries["Words.json"] = "{}";
    entries["star.png"] = Pixels(3, 4).ToPng();
    entries["Shop.prefab"] = R"(<node name="Shop"/>)";
    const std::string zip = Zip(entries);
    auto later = Bundle::OpenFile(File("shop.bundle", "512 bytes or so" + zip), 15);
    EXPECT_FALSE(later->IsDone());
    Finish(*later);
    size_t at = 0;
    auto stream = Bundle::OpenStream([&](void* to, size_t count) {
        count = zip.copy(static_cast<char*>(to), count, at);
        at += count;
        return count;
    });
    for (auto& bundle : {later->bundle, Bundle::OpenBytes(zip), stream}) {
        EXPECT_THAT(bundle->AssetNames(), ElementsAre("Shop", "common", "star", "Words"));
        EXPECT_EQ(bundle->Load<TextAsset>("Words")->text, "{}");
        EXPECT_FALSE(bundle->Load("words"));
        EXPECT_FALSE(bundle->Load<SpriteAtlas>("Words"));
        EXPECT_EQ(bundle->Load("star").As<Texture>()->Height(), 4);
        EXPECT_EQ(bundle->Load<Sprite>("star")->rect, (Rect{0, 0, 3, 4}));
        EXPECT_EQ(bundle->Load<Template>("Shop")->Instantiate()->name, "Shop");
        auto star = bundle->Load<SpriteAtlas>("common")->GetSprite("star");
        EXPECT_EQ(star->rect, (Rect{2, 3, 4, 5}));
        EXPECT_EQ(star->texture->Width(), 16);
        EXPECT_EQ(star->unit, 50);

        auto asset = bundle->LoadLater("common", SpriteAtlas::TypeInfo());
        EXPECT_FALSE(asset->IsDone());
        Finish(*asset);
        EXPECT_EQ(asset->asset.As<SpriteAtlas>()->GetSprite("star"), star);

        bundle->Unload(true);
        EXPECT_FALSE(bundle->Contains("Shop"));
        EXPECT_EQ(star->texture->Width(), 16); // somebody still shows it
    }
    EXPECT_TRUE(Bundle::All().empty());
    EXPECT_THAT(Logged(), ElementsAre());
}

TEST_F(Bundles, DamageIsToldOnceAndReadsAsAbsent) {
    std::string zip = Zip({{"a.json", std::string(5000, 'x')}, {"b.json", "y"}});
    const std::string cut = zip.substr(0, zip.size() / 2);
    zip[2000] = 'z'; // the checksum of a.json no longer fits
    const std::vector<std::string> paths{(folder / "missing").string(), File("cut", cut), File("changed", zip),
                                         File("empty", "")};
    for (auto& path : paths) {
        auto request = Bundle::OpenFile(path);
        Finish(*request);
        EXPECT_FALSE(request->bundle);
        EXPECT_THAT(Logged(), ElementsAre(HasSubstr(path)));
    }
    EXPECT_FALSE(Bundle::OpenBytes("no bundle"));
    Logged();

    std::string deep;
    for (int i = 0; i < 60000; ++i) deep += "<node>";
    for (int i = 0; i < 60000; ++i) deep += "</node>";
    auto request = Bundle::OpenFile(File("parts", Zip({{"a.png", "no picture"},
                                                       {"b.prefab", "<node>"},
                                                       {"c.txt", "c"},
                                                       {"d.prefab", std::string("<\0n\0o\0d\0e\0", 10)},
                                                       {"e.prefab", deep}})));
    Finish(*request);
    for (auto name : {"a", "b", "d", "e"}) {
        EXPECT_FALSE(request->bundle->Load(name));
        EXPECT_FALSE(request->bundle->Load(name));
        EXPECT_THAT(Logged(), ElementsAre(testing::AllOf(HasSubstr(std::string(name) + "."), HasSubstr("parts"))));
    }
    EXPECT_TRUE(request->bundle->Load("c"));
}

TEST_F(Bundles, SpriteAppearsWhenItsAtlasComes) {
    auto entries = Atlas("_parts");
    entries["Shop.prefab"] = R"(<node name="Shop"><Image sprite="Common/star"/><node name="Own"><Image sprite="./star"/>
        </node><node name="Again"><Image sprite="common/star"/></node></node>)";
    entries["blink.anim"] = R"(<clips><clip><track property="sprite" keys="0:common/star"/></clip></clips>)";
    auto layouts = Bundle::OpenBytes(Zip(entries));
    std::vector<std::string> wanted;
    Assets::atlasWanted.Add([&](const std::string& tag, auto answer) {
        wanted.push_back(tag);
        answer(nullptr);
    });
    auto shop = layouts->Load<Template>("Shop")->Instantiate();
    auto copy = SceneObject::Copy(shop);
    auto blink = layouts->Load<AnimationSet>("blink");
    EXPECT_THAT(wanted, ElementsAre("Common"));
    EXPECT_THAT(Logged(), ElementsAre(HasSubstr("\"Common\", which isn't there")));
    EXPECT_EQ(shop->ChildAt("Own")->GetComponent<Image>()->sprite->texture->Width(), 16);
    EXPECT_EQ(copy->GetComponent<Image>()->sprite->texture->GetPixels().data, std::vector<Pixel>{{}}); // transparent

    auto atlases = Bundle::OpenBytes(Zip(Atlas("common")));
    auto star = atlases->Load<SpriteAtlas>("common")->GetSprite("star");
    EXPECT_EQ(copy->GetComponent<Image>()->sprite, star);
    EXPECT_EQ(shop->ChildAt("Again")->GetComponent<Image>()->sprite, star);
    EXPECT_EQ(blink->clips[0].tracks[0].keys[0].sprite, star);
    EXPECT_EQ(star->texture->Width(), 16);

    // What is shown is kept, and what only the bundle holds goes.
    auto atlas = Ref<Asset>(atlases->Load("common")), layout = Ref<Asset>(layouts->Load("Shop"));
    Assets::UnloadUnused();
    EXPECT_TRUE(atlas);
    EXPECT_FALSE(layout);
}

TEST_F(Bundles, ScenesReplaceWhatDoesNotSurvive) {
    Application::Get().content = folder;
    File("builtin.zip", Zip({{"scenes/Start.scene",
                              R"(<scene><node name="A"><Carousel target="#1"/></node><node name="B" id="1"/></scene>)"},
                             {"Config/Words.json", "{}"},
                             {"Materials/Grey.mat", R"({"shader":"gray","_Bright":1.5})"}}));
    EXPECT_EQ(Assets::BuiltIn<TextAsset>("Config/Words")->text, "{}");
    EXPECT_EQ(Assets::BuiltIn<Material>("Materials/Grey")->effect, Effect::Gray);
    EXPECT_FALSE(Assets::BuiltIn("Nothing"));
    EXPECT_THROW(Scenes::LoadNow("Nothing"), std::runtime_error);
    Scenes::LoadNow("Start");
    auto a = SceneObject::Find("A"), b = SceneObject::Find("B");
    EXPECT_EQ(a->GetComponent<Carousel>()->target, b);
    b->SurviveSceneLoads();
    auto own = SceneObject::Create("own"), below = SceneObject::Create("below", b),
         left = SceneObject::Create("left", a);
    below->SetParent(nullptr);

    auto bundle = Bundle::OpenBytes(Zip({{"Next.scene", R"(<scene><node name="C"/></scene>)"}}));
    auto added = Scenes::Load("Next", true);
    Finish(*added);
    EXPECT_EQ(Scenes::ActiveName(), "Start");
    auto c = SceneObject::Find("C");
    EXPECT_TRUE(a && c);

    auto next = Scenes::Load("Next");
    next->mayActivate = false;
    for (int i = 0; i < 3; ++i) RunFrame(0.1);
    EXPECT_FALSE(next->IsDone());
    EXPECT_LT(next->Progress(), 1);
    next->mayActivate = true;
    Finish(*next);
    EXPECT_EQ(Scenes::ActiveName(), "Next");
    EXPECT_FALSE(a || c || own || left);
    EXPECT_TRUE(b && below && SceneObject::Find("C"));

    auto missing = Scenes::Load("Missing");
    Finish(*missing);
    EXPECT_TRUE(missing->hasFailed);
    EXPECT_EQ(Scenes::ActiveName(), "Next");
}

// Each callback of a load is called, whatever another one does.
TEST_F(Bundles, ErrorInACallbackReachesNobodyElse) {
    auto request = Bundle::OpenFile(File("a", Zip({{"a.txt", "a"}})));
    int called = 0;
    request->WhenDone([&] { throw std::runtime_error("first"); });
    request->WhenDone([&] { ++called; });
    Finish(*request);
    request->WhenDone([&] { ++called; });
    EXPECT_EQ(called, 2);
    EXPECT_THAT(Logged(), ElementsAre(HasSubstr("first")));
}

} // namespace
} // namespace Engine
