// Runs the packer on the small content beside this file and reads what it wrote.

#include "engine/drawing/texture.h"
#include "kernel/saving/xxtea.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <sstream>
#include <unistd.h>
#include <zip.h>

namespace fs = std::filesystem;
using GameFrame::XXTEAHelper;
using nlohmann::json;
using testing::HasSubstr;

namespace {

std::string Read(const fs::path& path) {
    std::ostringstream text;
    text << std::ifstream(path, std::ios::binary).rdbuf();
    return text.str();
}

void Write(const fs::path& path, const std::string& text) {
    fs::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary) << text;
}

std::string Entry(const std::string& bundle, const char* name) {
    zip_source_t* source = zip_source_buffer_create(bundle.data(), bundle.size(), 0, nullptr);
    zip_t* zip = zip_open_from_source(source, ZIP_RDONLY, nullptr);
    if (!zip) {
        zip_source_free(source);
        return "no bundle";
    }
    std::string bytes;
    zip_stat_t stat;
    if (zip_stat(zip, name, 0, &stat) == 0) {
        bytes.resize(stat.size);
        zip_file_t* file = zip_fopen(zip, name, 0);
        zip_fread(file, bytes.data(), bytes.size());
        zip_fclose(file);
    }
    zip_discard(zip);
    return bytes;
}

class PackTest : public testing::Test {
protected:
    void SetUp() override {
        fs::create_directories(folder);
        fs::copy("tests/pack/content", content, fs::copy_options::recursive);
    }
    void TearDown() override { fs::remove_all(folder); }

    // What the packer says; nothing when it is content.
    std::string Run(const std::string& options = "") {
        const fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "pack";
        const std::string command = "'" + program.string() + "' " + options + " " + content.string() + " " +
                                    out.string() + " 2>" + (folder / "said").string();
        const int result = std::system(command.c_str());
        const std::string said = Read(folder / "said");
        EXPECT_EQ(result == 0, said.empty()) << said;
        return said;
    }

    std::string Bundle(const std::string& name) { return Read(bundles / (name + ".bundle")); }

    std::vector<std::vector<std::string>> List() { // fields of the lines of the bundle list
        std::istringstream lines(XXTEAHelper::Decrypt(Read(bundles / "ABFiles.txt"), GENERAL_KEY));
        std::vector<std::vector<std::string>> list;
        for (std::string line; std::getline(lines, line);) {
            std::istringstream fields(line);
            list.emplace_back();
            for (std::string field; std::getline(fields, field, '|');) list.back().push_back(field);
        }
        return list;
    }

    const fs::path folder = fs::temp_directory_path() / ("pack-test-" + std::to_string(getpid()));
    const fs::path content = folder / "content", out = folder / "out", bundles = out / "Android/Velmira2";
};

TEST(Xxtea, KnownValues) {
    auto hex = [](const std::string& bytes) {
        std::string text;
        for (unsigned char c : bytes) text += "0123456789abcdef"[c >> 4], text += "0123456789abcdef"[c & 15];
        return text;
    };
    const std::pair<std::string, std::string> known[] = {{"A", "770dfa894fe847ef"},
                                                         {"12345678", "3fcb36bf61758081216c3e15"},
                                                         {"{\"a\":\"你\"}", "a04c5e29daa4fd0b156c90fc6a6b0367"},
                                                         {"", ""}};
    for (const auto& [text, enciphered] : known) {
        EXPECT_EQ(hex(XXTEAHelper::Encrypt(text, "KarmLoft")), enciphered);
        EXPECT_EQ(XXTEAHelper::Decrypt(XXTEAHelper::Encrypt(text, "KarmLoft"), "KarmLoft and more"), text);
    }
    EXPECT_THROW(XXTEAHelper::Decrypt(XXTEAHelper::Encrypt("12345678", "KarmLoft"), "another"), std::runtime_error);
}

TEST_F(PackTest, ListsAndManifestNameWhatIsThere) {
    Write(content / "layouts/Doll.xml", "<node name='Doll'><Image/><Animator animations='wink'/></node>");
    Write(content / "layouts/wink.anim", "<clips><clip><track property='sprite' keys='0:common/star'/></clip></clips>");
    ASSERT_EQ(Run(), "");
    const auto list = List();
    EXPECT_EQ(list[0].size(), 2u); // plain bundles
    std::set<std::string> names;
    for (size_t i = 1; i < list.size(); ++i) {
        names.insert(list[i][0]);
        EXPECT_EQ(std::to_string(fs::file_size(bundles / list[i][1])), list[i][3]) << list[i][0];
    }
    EXPECT_THAT(names, testing::IsSupersetOf({"Velmira2", "data/config.bundle", "audio/once/Tick.ogg",
                                              "audio/once/tick.ogg.bundle", "scene/room.scene.bundle"}));
    const json manifest = json::parse(Entry(Read(bundles / "Velmira2"), "AssetBundleManifest.manifest"));
    EXPECT_EQ(manifest["ui/main/menuui.prefab.bundle"],
              json({"textures/ui/wall.png.bundle", "uiatlas/common.spriteatlas.bundle"}));
    EXPECT_EQ(manifest["doll.prefab.bundle"], json({"uiatlas/common.spriteatlas.bundle"})); // its animation's
    EXPECT_FALSE(manifest.contains("audio/once/Tick.ogg"));
    EXPECT_EQ(Entry(Bundle("audio/once/tick.ogg"), "Tick.ogg"), Read(bundles / "audio/once/Tick.ogg"));
    EXPECT_EQ(Entry(Bundle("data/config"), "BannerMoudleCConfig.json"),
              Entry(Bundle("data/config"), "BannerMoudleAConfig.json"));
    EXPECT_THAT(Entry(Read(out / "builtin.zip"), "UI/ConfirmUI.prefab"), HasSubstr("basic/star"));
}

TEST_F(PackTest, ResolvesPartsReferencesAndOutlets) {
    ASSERT_EQ(Run(), "");
    pugi::xml_document menu;
    menu.load_string(Entry(Bundle("ui/main/menuui.prefab"), "MenuUI.prefab").c_str());
    const auto play = menu.select_node("/node/node[@name='BtnPlay']").node(), shop = play.next_sibling();
    EXPECT_STREQ(play.child("Image").attribute("sprite").value(), "common/star");
    EXPECT_STREQ(shop.child("Image").attribute("sprite").value(), "common/head");
    EXPECT_STREQ(play.child("node").child("Text").attribute("text").value(), "$4");
    EXPECT_TRUE(shop.find_child_by_attribute("name", "Mark"));
    auto to = [](const pugi::xml_node& node) { return "#" + std::string(node.attribute("id").value()); };
    EXPECT_EQ(shop.child("Button").attribute("target").value(), to(shop.child("node"))); // its own Label, not the other

    const auto cell = menu.select_node("/node/node[@name='Cell']").node();
    auto outlet = [](const pugi::xml_node& owner, const char* name) -> std::string {
        return owner.child("UIOutlet").find_child_by_attribute("Name", name).attribute("Object").value();
    };
    EXPECT_EQ(outlet(menu.first_child(), "BtnPlay"), to(play));
    EXPECT_EQ(outlet(cell, "BtnPlay"), to(cell.child("node")));
}

TEST_F(PackTest, OneElementStandsForSeveral) {
    Write(content / "lists.xml", "<lists><dolls><doll look='blue' hat='true'/><doll look=''/></dolls></lists>");
    Write(content / "atlases/dolls.xml",
          "<atlas><sprite each='dolls' name='doll_{number}' drawing='toy' look='{look}' part='belly'/>"
          "<sprite each='hat star' drawing='toy' part='{each}'/></atlas>");
    Write(content / "layouts/parts/doll.xml",
          "<node name='$name'>"
          "<node each='1,2 3,4' name='eye_{number}'><node each='{each}' name='lid' at='{each}'/></node>"
          "<node name='hat' active='$hat|false'/></node>");
    Write(content / "layouts/dolls.xml",
          "<layouts><use each='dolls' part='doll' name='Doll_{number}' hat='{hat?}'/></layouts>");
    ASSERT_EQ(Run(), "");
    std::vector<std::string> sprites;
    const json atlas = json::parse(Entry(Bundle("uiatlas/dolls.spriteatlas"), "dolls.spriteatlas"));
    for (const auto& [name, sprite] : atlas["sprites"].items()) sprites.push_back(name);
    EXPECT_THAT(sprites, testing::ElementsAre("doll_1", "doll_2", "hat", "star"));
    EXPECT_EQ(Entry(Bundle("dolls/doll_2.prefab"), "Doll_2.prefab"),
              R"(<node name="Doll_2"><node name="eye_1"><node name="lid" at="1,2"/></node>)"
              R"(<node name="eye_2"><node name="lid" at="3,4"/></node>)"
              R"(<node name="hat" active="false"/></node>)");
    EXPECT_THAT(Entry(Bundle("dolls/doll_1.prefab"), "Doll_1.prefab"), HasSubstr(R"(active="true")"));
}

TEST_F(PackTest, CutsPartsWhereTheyStand) {
    ASSERT_EQ(Run(), "");
    const std::string bundle = Bundle("prefabs/toy.prefab");
    pugi::xml_document toy;
    toy.load_string(Entry(bundle, "Toy.prefab").c_str());
    const auto head = toy.select_node("//node[@name='head']").node();
    EXPECT_STREQ(head.attribute("at").value(), "0.0000,7.0000");
    // The hat is hidden in the drawing, and its place counts from the head.
    EXPECT_STREQ(head.child("node").attribute("at").value(), "0.0000,10.0000");

    const json sprites = json::parse(Entry(bundle, "_parts.spriteatlas"))["sprites"];
    EXPECT_EQ(sprites["head"]["rect"][2], 80);
    EXPECT_EQ(sprites["head"]["unit"], 10);
    const double width = sprites["wall"]["rect"][2], unit = sprites["wall"]["unit"];
    for (const json& sprite : sprites) { // so the page's smaller copies show it alike, whatever lies beside it
        const int left = sprite["rect"][0], top = int(sprite["rect"][1]) + int(sprite["rect"][3]);
        EXPECT_EQ(std::pair(left % 4, top % 4), std::pair(2, 2));
    }
    EXPECT_LE(width, 1020); // too large for a page, so it is drawn smaller, and as large in the world
    EXPECT_NEAR(width / unit, 400, 1);

    const json star = json::parse(Entry(Bundle("uiatlas/common.spriteatlas"), "common.spriteatlas"))["sprites"]["star"];
    EXPECT_EQ(star["rect"][2], 64);
    EXPECT_EQ(star["border"], json({4, 3, 2, 1}));
}

// Parts are drawn as they lie on the sheet, whatever their order in the layout and although one is hidden there.
TEST_F(PackTest, DrawsSeveralPartsInOneColourThroughAWindow) {
    Write(content / "art/flag.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 90 60'>"
                                    "<style>.tint{fill:currentColor;color:#fff}</style>"
                                    "<rect id='cloth' class='tint' width='90' height='60'/>"
                                    "<rect id='dot' display='none' fill='#00f' x='30' width='30' height='60'/>"
                                    "<rect id='other' width='90' height='60'/></svg>");
    Write(content / "textures/Flag.xml",
          "<texture drawing='flag' look='#FF0000' part='dot cloth' view='-30,0,90,60' size='9,6'/>");
    Write(content / "textures/Flags.xml",
          "<textures><texture name='Small' drawing='flag' part='cloth' size='3,2'/></textures>");
    ASSERT_EQ(Run(), "");
    EXPECT_EQ(Engine::Pixels::SizeOf(Entry(Bundle("textures/flags/small.png"), "Small.webp")), std::pair(3, 2));
    const auto flag = Engine::Pixels::Decode(Entry(Bundle("textures/flag.png"), "Flag.webp"));
    ASSERT_EQ(flag.width, 9);
    EXPECT_EQ(flag.At(1, 3), (Engine::Pixel{}));
    EXPECT_EQ(flag.At(4, 3), (Engine::Pixel{255, 0, 0, 255}));
    EXPECT_EQ(flag.At(7, 3), (Engine::Pixel{0, 0, 255, 255}));
}

// Else a line shows where a picture goes on beside itself.
TEST_F(PackTest, WhatGoesOnBeyondThePictureHasNoEdgeThere) {
    Write(content / "art/floor.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 90 60'>"
                                     "<filter id='soft'><feGaussianBlur stdDeviation='2'/></filter>"
                                     "<rect filter='url(#soft)' x='-30' y='-30' width='150' height='120'/></svg>");
    Write(content / "textures/Floor.xml", "<texture drawing='floor' size='90,60'/>");
    ASSERT_EQ(Run(), "");
    const auto floor = Engine::Pixels::Decode(Entry(Bundle("textures/floor.png"), "Floor.webp"));
    ASSERT_EQ(floor.width, 90);
    EXPECT_EQ(floor.At(0, 30), (Engine::Pixel{0, 0, 0, 255}));
}

TEST_F(PackTest, LaysTogetherWhatIsWornTogether) {
    Write(content / "layouts/wink.anim",
          "<clips><clip><track node='lids' property='active' keys='0:1'/></clip></clips>");
    Write(content / "layouts/Doll.xml", R"(<node name="Doll" drawing="toy" finest="2"><Animator animations="wink"/>
        <node name="belly"><SpriteRenderer part="belly"/></node>
        <node name="lids" active="false"><SpriteRenderer part="cloud"/></node>
        <node name="dress" active="false"><SpriteRenderer part="head" detail="3"/></node>
        <node name="ring" active="false"><SpriteRenderer part="hat"/></node></node>)");
    ASSERT_EQ(Run(), "");
    const json atlas = json::parse(Entry(Bundle("doll.prefab"), "_parts.spriteatlas"));
    EXPECT_EQ(atlas["pages"], json({"_Doll 0.page.webp", "_Doll 1.page.webp", "_Doll 2.page.webp"}));
    auto page = [&](const char* part) { return atlas["sprites"][part]["page"]; };
    EXPECT_EQ(page("belly"), page("cloud")) << "what an animation shows comes without warning";
    EXPECT_NE(page("belly"), page("head"));
    EXPECT_NE(page("belly"), page("hat"));
    EXPECT_NE(page("head"), page("hat")) << "only small choices share a page";
    EXPECT_EQ(atlas["sprites"]["head"]["rect"][2], 160) << "not finer than the whole";
}

// The game draws one pixel more around a sprite, and smaller copies of its page: neither may fade where halves meet.
TEST_F(PackTest, NoLineShowsWherePartsMeet) {
    Write(content / "layouts/Doll.xml", R"(<node name="Doll" drawing="toy">
        <node name="half"><SpriteRenderer part="head" meets="right"/></node></node>)");
    ASSERT_EQ(Run(), "");
    const std::string bundle = Bundle("doll.prefab");
    EXPECT_THAT(Entry(bundle, "Doll.prefab"), HasSubstr(R"(at="0.9970,)")); // to 1.4 and a hair, with that pixel
    const json rect = json::parse(Entry(bundle, "_parts.spriteatlas"))["sprites"]["head"]["rect"];
    const auto page = Engine::Pixels::Decode(Entry(bundle, "_Doll 0.page.webp"));
    const int left = rect[0], right = left + int(rect[2]), row = int(rect[1]) + 9;
    EXPECT_EQ(page.At(left - 1, row).a, 0);
    for (int x = right; x == right || x % 4 != 0; ++x) EXPECT_EQ(page.At(x, row).a, 255);
}

TEST_F(PackTest, SpritesThatLookTheSameLieInOnePlace) {
    Write(content / "atlases/hats.xml", "<atlas name='hats'><sprite name='hers' drawing='toy' part='hat'/>"
                                        "<sprite name='his' drawing='toy' part='hat' border='1,1,1,1'/>"
                                        "<sprite name='wide' drawing='toy' part='hat' size='64,32'/></atlas>");
    ASSERT_EQ(Run(), "");
    const json sprites = json::parse(Entry(Bundle("uiatlas/hats.spriteatlas"), "hats.spriteatlas"))["sprites"];
    EXPECT_EQ(sprites["hers"]["rect"], sprites["his"]["rect"]);
    EXPECT_NE(sprites["hers"]["border"], sprites["his"]["border"]);
    EXPECT_NE(sprites["hers"]["rect"], sprites["wide"]["rect"]);
}

TEST_F(PackTest, FiguresShareWhatLooksTheSame) {
    const std::string figure = R"(<node name="%" drawing="toy" look="^" finest="2"><node name="worn" shared="rack">
        <node name="ring" active="false"><SpriteRenderer part="hat"/></node></node>
        <node name="belly"><SpriteRenderer part="belly"/></node></node>)";
    auto write = [&](const std::string& name, const std::string& look) {
        std::string text = figure;
        text.replace(text.find('%'), 1, name).replace(text.find('^'), 1, look);
        Write(content / ("layouts/" + name + ".xml"), text);
    };
    write("Doll", "");
    write("Twin", "");
    ASSERT_EQ(Run(), "");
    for (const char* name : {"Doll", "Twin"}) {
        const std::string bundle = Bundle(name == std::string("Doll") ? "doll.prefab" : "twin.prefab");
        EXPECT_THAT(Entry(bundle, (std::string(name) + ".prefab").c_str()), HasSubstr("\"rack/hat\""));
        EXPECT_EQ(json::parse(Entry(bundle, "_parts.spriteatlas"))["sprites"].size(), 1u) << "only the belly";
    }
    EXPECT_TRUE(json::parse(Entry(Bundle("uiatlas/rack.spriteatlas"), "rack.spriteatlas"))["sprites"].contains("hat"));
    const json manifest = json::parse(Entry(Read(bundles / "Velmira2"), "AssetBundleManifest.manifest"));
    EXPECT_EQ(manifest["twin.prefab.bundle"], json({"uiatlas/rack.spriteatlas.bundle"}));
    Write(content / "art/looks/bald.css", "#hat{fill:#010203}");
    write("Twin", "bald");
    EXPECT_THAT(Run(), HasSubstr("\"hat\" doesn't look the same on every figure"));
}

TEST_F(PackTest, EnciphersBundles) {
    ASSERT_EQ(Run("--cipher"), "");
    const auto header = List()[0];
    ASSERT_EQ(header.size(), 4u);
    EXPECT_THAT(Entry(XXTEAHelper::Decrypt(Bundle("data/config"), header[3]), "BannerMoudleAConfig.json"),
                HasSubstr("Datas"));
    EXPECT_THAT(Entry(Bundle("scene/room.scene").substr(512), "Room.scene"), HasSubstr("Room"));
    EXPECT_EQ(Read(bundles / "audio/once/Tick.ogg").substr(0, 4), "OggS");
}

TEST_F(PackTest, WritesOnlyWhatChanged) {
    ASSERT_EQ(Run(), "");
    const fs::path menu = bundles / "ui/main/menuui.prefab.bundle", toy = bundles / "prefabs/toy.prefab.bundle",
                   room = bundles / "scene/room.scene.bundle";
    const auto menuTime = fs::last_write_time(menu), toyTime = fs::last_write_time(toy);
    Write(content / "layouts/prefabs/Toy.xml", "<node name=\"Toy\"/>");
    fs::remove(content / "scenes/Room.xml");
    ASSERT_EQ(Run(), "");
    EXPECT_EQ(fs::last_write_time(menu), menuTime);
    EXPECT_NE(fs::last_write_time(toy), toyTime);
    EXPECT_FALSE(fs::exists(room));
    fs::remove(menu); // a lost result comes back, though the content is the same
    ASSERT_EQ(Run(), "");
    EXPECT_TRUE(fs::exists(menu));
}

TEST_F(PackTest, GoesOnWhereThePowerFailed) {
    ASSERT_EQ(Run(), "");
    const std::string sprites = Bundle("uiatlas/common.spriteatlas");
    for (const auto& file : fs::recursive_directory_iterator(out / ".cache"))
        if (file.is_regular_file()) fs::resize_file(file, 0);
    ASSERT_EQ(Run(), "");
    EXPECT_EQ(Bundle("uiatlas/common.spriteatlas"), sprites);
}

TEST_F(PackTest, RefusesWhatTheGameCouldNotUse) {
    const struct {
        const char *file, *text, *said;
    } faults[] = {
        {"layouts/a.xml", "<node name='a'>\n<node name='x' outlet='B'/>\n<node name='x' outlet='B'/></node>",
         "a.xml:3: outlet \"x\" is already at"},
        {"layouts/b.xml", "<node name='b'><Button target='Nobody'/></node>", "b.xml:1: there is no node \"Nobody\""},
        {"layouts/c.xml", "<node name='c'><node name='x'/><node name='x'/>\n<Button target='x'/></node>",
         "c.xml:2: \"x\" may be the node at"},
        {"layouts/d.xml", "<node name='d'><Image sprite='common/moon'/></node>", "there is no sprite \"common/moon\""},
        {"layouts/e.xml", "<node name='e'><RawImage texture='UI/Sea.png'/></node>",
         "there is no texture \"UI/Sea.png\""},
        {"layouts/f.xml", "<node name='f'><Image sprit='common/star'/></node>", "Image has no field \"sprit\""},
        {"layouts/k.xml", "<node name='k'>\n<Image color='blue'/></node>", "k.xml:2: \"blue\" is no colour"},
        {"layouts/l.xml", "<node name='l'><Animator animations='l'/></node>",
         "l.anim: there is no sprite \"common/moon\""},
        {"layouts/l.anim", "<clips><clip><track property='sprite' keys='0:common/moon'/></clip></clips>", "l.anim: "},
        {"layouts/n.xml", "<node name='n'>\n<node name='x' size='9'/></node>",
         "n.xml:2: \"9\" is no list of 2 numbers"},
        {"layouts/o.xml", "<node name='o'>\n<UILangText key='Hello'/></node>", "o.xml:2: there is no text \"Hello\""},
        {"layouts/g.xml", "<node name='g'>\n<use part='button'/></node>", "asks for \"text\""},
        {"layouts/h.xml", "<node name='h'>\n<node></node>", "h.xml:2: "},
        {"layouts/i.xml", "<node name='i' drawing='toy'><SpriteRenderer part='tail'/></node>",
         "drawing \"toy\" has no part \"tail\""},
        {"atlases/j.xml", "<atlas>\n<sprite name='air' drawing='toy' part='air'/></atlas>",
         "j.xml:2: nothing of \"air\""},
        {"atlases/p.xml", "<atlas>\n<sprite each='hat star' drawing='toy' part='{eahc}'/></atlas>",
         "p.xml:2: <each> lacks \"eahc\""},
        {"tables/K.json", "{\"Datas\":[\n{\"ID\":1,\"a\":0},\n{\"ID\":2,\"a\":0},\n{\"ID\":3,\"A\":0}]}",
         "K.json:4: the row lacks \"a\""},
        {"tables/L.json", "{\"Datas\":[\n{\"ID\":1},\n{\"ID\":1}]}", "L.json:3: \"ID\" 1 is there already"},
        {"tables/M.json", "{\"Datas\":[\n{\"ID\":1,}]}", "M.json:2: "},
        {"tables/PropConfig.json", "{\"Datas\":[\n{\"ID\":1}]}", "PropConfig.json:2: no row has \""},
        {"tables/ShopConfig.json", "{\"Datas\":[\n{\"ID\":2002,\"ProductID\":\"Velmira2.product.prop.2002\"}]}",
         "ShopConfig.json:2: plain/ProductConfigs.xml has no such product"},
        {"plain/ProductConfigs.xml", "<Products><Product GameKey='Velmira2.product.prop.2001'/></Products>",
         "ShopConfig.json:2: the atlas \"shop\" has no"},
        {"tables/AudioConfig.json",
         "{\"Datas\":[\n{\"id\":1,\"ResPath\":\"Audio/Once/Tick.ogg\"},\n"
         "{\"id\":2,\"ResPath\":\"Audio/Once/Tock.ogg\"}]}",
         "AudioConfig.json:3: there is no score"},
        {"tables/CharacterModelConfig.json", "{\"Datas\":[\n{\"ID\":1,\"ModelIndex\":1}]}",
         "CharacterModelConfig.json:2: the atlas \"loading\", \"icon\" or \"main\" lacks"},
        {"tables/MakeupStepParamConfig.json", "{\"Datas\":[\n{\"ID\":304,\"BigStep\":3,\"SmallStep\":4}]}",
         "MakeupStepParamConfig.json:2: the game has no such step"},
        {"atlases/q.xml", "<atlas name='main'>\n<sprite name='3_4' drawing='toy' part='hat'/></atlas>",
         "MakeupStepParamConfig.json:2: the atlas \"main\" lacks the signs"},
        {"tables/ManicureStepConfig.json", "{\"Datas\":[\n{\"ID\":2,\"Type\":2}]}", "ManicureStepConfig.json:2: "},
        {"tables/MakeupItemConfig.json",
         "{\"Datas\":[\n{\"ID\":1,\"MakeupMaterialLocation\":1},\n{\"ID\":2,\"MakeupMaterialLocation\":3},\n"
         "{\"ID\":3,\"MakeupMaterialLocation\":2}]}",
         "MakeupItemConfig.json:4: \"MakeupMaterialLocation\" would be 4 here"},
    };
    for (const auto& fault : faults) Write(content / fault.file, fault.text);
    const std::string said = Run();
    for (const auto& fault : faults) EXPECT_THAT(said, HasSubstr(fault.said));
    EXPECT_NE(Bundle("ui/main/menuui.prefab"), ""); // the rest is there
}

} // namespace
