// A whole make-up from outside, by a child who does what the screen shows, whatever comes next.

#include "flow.h"

#include <fmt/format.h>
#include <sys/stat.h>

namespace {

class MakeUp : public Flow {
protected:
    void SetUp() override {
        Flow::SetUp();
        ASSERT_EQ(mkfifo((folder / "answers").c_str(), 0600), 0);
    }
    void TearDown() override {
        End();
        Flow::TearDown();
    }
    void Begin(const std::string& size) {
        End();
        game = popen(Run("--data player --size " + size).c_str(), "w");
        answers.open(folder / "answers");
    }
    void End() {
        if (game) pclose(std::exchange(game, nullptr)); // no more commands: it ends
        answers = {};
    }

    Json Ask(const std::string& command) {
        std::fprintf(game, "%s\n", command.c_str());
        std::fflush(game);
        std::string answer;
        if (!std::getline(answers, answer)) throw std::runtime_error(command + " ended the game: " + Read("log"));
        return Json::parse(answer);
    }
    void Do(const std::string& command) {
        const Json answer = Ask(command);
        if (!answer["ok"]) throw std::runtime_error(command + ": " + answer.dump());
    }
    void TapOnceThere(const std::string& button) {
        Do("wait " + button);
        Do("step 60"); // it has arrived
        Do("tap " + button);
    }

    // Left, bottom, width and height, if it is in sight.
    std::optional<std::array<float, 4>> Seen(const std::string& name) {
        const Json found = Ask("find " + name);
        if (!found["ok"] || !found["shown"] || !found["enabled"]) return std::nullopt;
        return found["rect"].get<std::array<float, 4>>();
    }
    bool Rub(const std::string& name, int rows, float seconds, float fingerX = 0, float fingerY = 0) {
        const auto place = Seen(name);
        if (!place) return false;
        const auto [left, bottom, width, height] = *place;
        for (int row = 0; row < rows; ++row) {
            const float y = bottom + height * (1 - (float(row) + 0.5f) / float(rows)) + fingerY;
            Do(fmt::format("drag {},{} {},{} {}", std::max(1.f, left + 1 + fingerX), y, // its edge may cut a pixel
                           std::min(539.f, left + width + fingerX), y, seconds));
        }
        return true;
    }
    // The tip of a tool lies above the finger.
    bool RubWithTool(const std::string& name, int rows, float seconds) { return Rub(name, rows, seconds, 15, -60); }

    // The next place that waits for a tool, "FaceAcne/acne_1": a ring turns around it.
    std::string Ring() {
        const auto below = [](const Json& node) { return node.value("children", Json::array()); };
        const Json groups = Ask("tree TouchList 3");
        for (auto& group : below(groups.at("tree").at(0))) {
            for (auto& place : below(group)) {
                for (auto& part : below(place)) {
                    if (part["shown"] && part.value("sprite", "") == "point")
                        return group["name"].get<std::string>() + "/" + place["name"].get<std::string>();
                }
            }
        }
        return "none";
    }

    void DoWhatIsShown() {
        if (Rub("ScratchArea", 7, 0.4f)) return;  // a finger on the very thing
        if (RubWithTool(Ring(), 1, 0.3f)) return; // which lifts right in it
        constexpr float UntilItFoams = 5;
        if (Rub("FoundationTrowelling", 1, UntilItFoams) || Rub("FaceMask/Page14", 1, 0.4f) || Rub("WashHair", 4, 0.5f))
            return;
        if (Seen("MakeupMaterialRoot/HairCut")) {
            for (auto* besideHerHair : {"180,700", "360,700"}) {
                Do(std::string("press ") + besideHerHair);
                Do("release");
            }
        }
        const std::string cell = "MakeupItem/MakeupIcon#2";
        if (Seen(cell) && !Seen("MakeupItemSelect")) return Do("tap " + cell);
        for (std::string button : {"BtnSave", "BtnOldSave", "BackgroundNextStep", "BtnNextStep"}) {
            if (Seen(button)) return Do("tap " + button);
        }
    }

    void GoToHer() {
        TapOnceThere("BtnStart");
        TapOnceThere("BtnMakeup");
        TapOnceThere("OK_Btn"); // of her letter
        Do("wait FaceAcne/acne_1");
        Do("step 60");
    }
    void PlayTo(const std::string& button) {
        GoToHer();
        for (int i = 0; i < 300 && !Seen(button); ++i) {
            DoWhatIsShown();
            Do("step 20");
        }
    }

    void TouchOnePlaceUntil(const std::string& next, const std::string& place = "30,300") {
        for (int i = 0; i < 300 && !Seen(next); ++i) {
            for (std::string button : {"BtnSave", "BtnNextStep"}) {
                if (Seen(button)) Do("tap " + button);
            }
            for (auto& touch : {"press " + place, std::string("release"), std::string("step 20")}) Do(touch);
        }
        ASSERT_TRUE(Seen(next)) << next;
    }

    FILE* game = nullptr;
    std::ifstream answers;
};

TEST_F(MakeUp, LeadsFromTheFirstPimpleOverThePhotoToTheNextGuest) {
    Begin("540x960");
    PlayTo("BtnShutter");
    TapOnceThere("BtnShutter");
    Do("wait LikesNums");
    TapOnceThere("BtnNext");
    TapOnceThere("BtnSelectNewModel");
    TapOnceThere("BtnStart");
    TapOnceThere("BtnMakeup");
    TapOnceThere("OK_Btn"); // of her letter
    Do("wait Character_002");
    ExpectNoErrors(Ask("logs"));
}

TEST_F(MakeUp, EachTouchSqueezesAPimpleOrPaintsAlsoBesideHer) {
    Begin("1366x728");
    GoToHer();
    const auto tap = [this](const char* place) {
        Do(std::string("press ") + place);
        Do("release");
        Do("step 100");
    };
    tap("754,364");
    EXPECT_FALSE(Seen("FaceAcne/acne_4")) << "the tap was right above it";
    for (auto* place : {"690,420", "100,300", "1300,500", "1300,500"}) tap(place);
    for (auto* ring : {"acne_1", "acne_2", "acne_3", "acne_4", "acne_5"})
        EXPECT_FALSE(Seen(std::string("FaceAcne/") + ring)) << ring;
    for (int i = 0; i < 30 && !Seen("FaceMask/Page14"); ++i) tap("100,300"); // the cotton, then the brush
    EXPECT_TRUE(Seen("FaceMask/Page14")) << "the mask is on";
}

TEST_F(MakeUp, WhoCarriesTheToolToAPimpleSqueezesThatOneOnlyAlsoWhileAHandHoldsTheTablet) {
    Begin("540x960");
    GoToHer();
    const auto expectGone = [&](const std::string& gone) {
        for (std::string ring : {"acne_1", "acne_2", "acne_3", "acne_4", "acne_5"})
            EXPECT_EQ(!Seen("FaceAcne/" + ring), gone.find(ring) != std::string::npos) << ring;
    };
    for (auto* way : {"press 295,280", "step 10", "move 440,300", "step 5", "move 440,560", "step 5", "move 289,552",
                      "step 100", "release", "step 100"})
        Do(way);
    expectGone("acne_1");
    for (auto* way : {"press 520,450 1", "step 130", "press 184,434", "step 6", "release", "step 100"}) Do(way);
    for (auto* way : {"press 270,700", "step 5", "focus off", "focus on", "step 100"}) Do(way);
    expectGone("acne_1 acne_3");
}

TEST_F(MakeUp, IsDoneByTouchesOfOnePlaceAndToolsStayWhereTheyAreHeld) {
    Begin("540x960");
    GoToHer();
    TouchOnePlaceUntil("MakeupMaterialRoot/FacialMask");
    Do("step 60"); // it has arrived
    for (auto& [x, y] : {std::pair(150, 450), {300, 600}, {350, 500}}) {
        Do(fmt::format("press {},{}", x, y));
        Do("step 10");
        EXPECT_NEAR(Seen("FacialMask/Tool")->at(1), y + 60, 30) << "above the finger, in sight";
        Do("release");
    }
    TouchOnePlaceUntil("MakeupMaterialRoot/HairCut");
    Do("step 60");
    for (auto* finger : {"press 270,470", "move 300,520", "move 330,560", "step 10"}) Do(finger);
    EXPECT_NEAR(Seen("HairCut/Tool")->at(0), 330, 30);
    Do("release");
    TouchOnePlaceUntil("WashHair");
    TouchOnePlaceUntil("MakeupMaterialRoot/FoundationPowder", "270,790"); // on top of her head
}

TEST_F(MakeUp, WhoGoesHomeAfterAStepKeepsItAndItsDiamondsOnce) {
    fs::create_directory(folder / "player");
    std::ofstream(folder / "player/host.json") << R"({"messages": {"afterVideo": null}})"; // a slow video
    Begin("540x960");
    GoToHer();
    TouchOnePlaceUntil("BtnSave");
    EXPECT_EQ(Ask("find DiamondTxt")["text"], "200");
    TapOnceThere("BtnDoubleGetReward");
    Do("step 90");
    Do("tap BtnHome");
    Do(R"(host afterVideo {"videoFlag":"0","result":"0"})");
    TapOnceThere("BtnMakeup");
    Do("wait MakeupMaterialRoot/HairCut");
    EXPECT_EQ(Ask("find DiamondTxt")["text"], "220");
}

TEST_F(MakeUp, WhoStopsPlayingAfterAStepHasItsDiamonds) {
    Begin("540x960");
    GoToHer();
    TouchOnePlaceUntil("BtnSave");
    Begin("540x960");
    TapOnceThere("BtnStart");
    TapOnceThere("BtnMakeup");
    Do("wait MakeupMaterialRoot/HairCut");
    EXPECT_EQ(Ask("find DiamondTxt")["text"], "220");
}

TEST_F(MakeUp, TheToolIsSeenToTravel) {
    Begin("540x960");
    GoToHer();
    const auto height = [this] { return Seen("FaceAcneTool/Tool")->at(1); };
    const float start = height();
    float now = start, longest = 0;
    for (auto* frame : {"press 60,300", "release", "step", "step", "step", "step", "step", "step", "step", "step"}) {
        Do(frame);
        longest = std::max(longest, height() - now);
        now = height();
    }
    EXPECT_GT(now - start, 50);
    EXPECT_LT(longest, (now - start) / 2);
}

TEST_F(MakeUp, GoesOnToThePhotoAfterAKillAndStandsOnTheHomeCard) {
    Begin("540x1200");
    PlayTo("BackgroundNextStep");
    kill(std::stoi(Read("pid")), SIGKILL);
    Begin("540x1200");
    TapOnceThere("BtnStart");
    TapOnceThere("BtnMakeup");
    TapOnceThere("BackgroundNextStep");
    TapOnceThere("BtnShutter");
    Do("wait LikesNums");
    Do("step 60");
    ExpectNoErrors(Ask("logs"));
    Begin("540x1200");
    Do("wait BtnStart");
    Do("step 60");
    for (auto* part : {"lip/lip_2", "hair/hair_2", "makeup/makeup_1"}) EXPECT_TRUE(Seen(part)) << part;
}

} // namespace
