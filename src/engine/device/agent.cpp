#include "engine/device/agent.h"

#include "engine/base/enum_name.h"
#include "engine/base/numbers.h"
#include "engine/content/bundle.h"
#include "engine/device/sight.h"
#include "engine/device/window.h"
#include "engine/drawing/screen.h"
#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/text/text.h"
#include "engine/widgets/gui.h"
#include "engine/widgets/input.h"
#include "engine/widgets/widgets.h"

#include <fmt/format.h>
#include <istream>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <thread>

namespace Engine {

namespace {

using Json = nlohmann::ordered_json;
using Seconds = std::chrono::duration<double>;

constexpr double FrameTime = 1.0 / 60;

template <class... A> [[noreturn]] void Refuse(fmt::format_string<A...> text, A&&... arguments) {
    throw std::runtime_error(fmt::format(text, std::forward<A>(arguments)...));
}

// What others add

struct Busy {
    std::function<bool()> isBusy;
    double patience = 0, waited = 0;
};

struct Added {
    std::vector<Busy> busy{{Assets::IsBusy, 60}};
    std::function<void(const std::string&, const std::string&)> host;
    std::mutex lock; // logs come from any thread
    bool isRunning = false;
    std::map<std::string, std::vector<Json>> notes; // since the last question, by command
};

Added& Shared() {
    static auto& added = *new Added;
    return added;
}

void Keep(const std::string& command, Json note) {
    std::lock_guard hold(Shared().lock);
    if (Shared().isRunning) Shared().notes[command].push_back(std::move(note));
}

// Reading commands

class Words {
public:
    explicit Words(std::string line) : line(std::move(line)) {}
    bool HasMore() {
        at = std::min(line.find_first_not_of(" \t\r", at), line.size());
        return at < line.size();
    }
    // Quotes hold together what has spaces, also in a part of a word.
    std::string Next(const char* what) {
        if (!HasMore()) Refuse("{} is missing", what);
        std::string word;
        bool isQuoted = false;
        for (; at < line.size() && (isQuoted || !std::strchr(" \t\r", line[at])); ++at) {
            if (line[at] == '"') {
                isQuoted = !isQuoted;
            } else {
                word += line[at];
            }
        }
        if (isQuoted) Refuse("a quote isn't closed");
        return word;
    }
    int CountUpTo(int most) const {
        Words rest = *this;
        int count = 0;
        for (; count < most && rest.HasMore(); ++count) rest.Next("");
        return count;
    }
    std::string Rest() {
        if (!HasMore()) return "";
        std::string rest = line.substr(std::exchange(at, line.size()));
        rest.erase(rest.find_last_not_of(" \t\r") + 1);
        return rest;
    }

private:
    std::string line;
    size_t at = 0;
};

std::optional<double> Number(std::string_view text) {
    const auto number = ToNumber<double>(text);
    return number && std::isfinite(*number) ? number : std::nullopt;
}

double NumberOr(Words& words, double otherwise, const char* what) {
    if (!words.HasMore()) return otherwise;
    const std::string text = words.Next(what);
    const auto number = Number(text);
    if (!number || *number < 0) Refuse("{} can't be \"{}\"", what, text);
    return *number;
}

std::optional<Vec2> Point(std::string_view text) {
    const auto comma = text.find(',');
    if (comma == text.npos) return std::nullopt;
    const auto x = Number(text.substr(0, comma)), y = Number(text.substr(comma + 1));
    return x && y ? std::optional(Vec2{float(*x), float(*y)}) : std::nullopt;
}

Vec2 NextPoint(Words& words) {
    const std::string text = words.Next("a point \"X,Y\"");
    const auto point = Point(text);
    if (!point) Refuse("\"{}\" is no point \"X,Y\"", text);
    return *point;
}

// Describing objects

std::string PictureName(const SceneObject& object) {
    if (const auto image = object.GetComponent<Image>()) return image->sprite ? image->sprite->name : "";
    if (const auto raw = object.GetComponent<RawImage>()) return raw->texture ? raw->texture->name : "";
    const auto sprite = object.GetComponent<SpriteRenderer>();
    return sprite && sprite->sprite ? sprite->sprite->name : "";
}

Json Describe(const Sight& sight) {
    SceneObject& object = *sight.object;
    const Rect area = ScreenArea(object);
    const auto selectable = object.GetComponent<Selectable>();
    const auto label = selectable ? object.GetComponentBelow<Text>() : object.GetComponent<Text>();
    const auto tapped = TappedAt(area.Center());
    Json about{{"name", object.name}, {"shown", sight.IsShown()}};
    if (!sight.IsShown()) about["hidden"] = sight.hidden;
    about["enabled"] =
        selectable ? selectable->IsActiveAndEnabled() && selectable->IsInteractable() : object.IsActiveInTree();
    about["rect"] = {std::lround(area.x), std::lround(area.y), std::lround(area.width), std::lround(area.height)};
    if (label) about["text"] = label->text;
    if (auto picture = PictureName(object); !picture.empty()) about["sprite"] = picture;
    about["reached"] = tapped && tapped->IsBelow(object);
    return about;
}

Json DescribeTree(SceneObject& object, int depth) {
    Json about = Describe(Sight::Of(object));
    if (depth <= 0 || !object.IsActive()) return about;
    for (int i = 0; i < object.ChildCount(); ++i) {
        if (auto child = object.Child(i)) about["children"].push_back(DescribeTree(*child, depth - 1));
    }
    return about;
}

Sight FindOrRefuse(const std::string& name) {
    const Sight sight = Sight::Find(name);
    if (!sight.object) Refuse("there is no \"{}\"", name);
    return sight;
}

// Running frames

class Session {
public:
    void Answer(const std::string& line, Json& answer) {
        Words words(line);
        const std::string name = words.Next("a command");
        const auto command = Commands().find(name);
        if (command == Commands().end()) Refuse("there is no command \"{}\"", name);
        const int most = command->second.most;
        if (most != AnyText && words.CountUpTo(most + 1) > most) Refuse("\"{}\" takes fewer words", name);
        (this->*command->second.run)(words, answer);
    }

private:
    struct Command {
        int most; // words behind its name
        void (Session::*run)(Words&, Json&);
    };
    static const std::map<std::string, Command>& Commands() {
        static const std::map<std::string, Command> commands{
            {"step", {1, &Session::Step}},     {"wait", {2, &Session::Wait}},       {"gone", {2, &Session::Gone}},
            {"find", {1, &Session::Find}},     {"tree", {2, &Session::Tree}},       {"tap", {1, &Session::Tap}},
            {"press", {2, &Session::Press}},   {"move", {2, &Session::Move}},       {"release", {1, &Session::Release}},
            {"drag", {3, &Session::Drag}},     {"key", {1, &Session::Key}},         {"focus", {1, &Session::Focus}},
            {"shot", {1, &Session::Shot}},     {"events", {0, &Session::Notes<0>}}, {"calls", {0, &Session::Notes<1>}},
            {"logs", {0, &Session::Notes<2>}}, {"host", {AnyText, &Session::Host}}, {"quit", {0, &Session::Quit}},
        };
        return commands;
    }
    static constexpr int AnyText = -1; // read as it stands

    static void WaitForLoads() {
        for (auto& busy : Shared().busy) {
            const auto since = std::chrono::steady_clock::now();
            const double before = busy.waited;
            while (busy.isBusy() && busy.waited < busy.patience) {
                std::this_thread::sleep_for(std::chrono::microseconds(200));
                busy.waited = before + Seconds(std::chrono::steady_clock::now() - since).count();
            }
            if (!busy.isBusy()) busy.waited = 0;
        }
    }

    void Frame() {
        if (isPaused) Refuse("the application is paused until \"focus on\"");
        if (Application::IsQuitting()) Refuse("the game has ended");
        WaitForLoads();
        RunFrame(FrameTime);
        if (!Screen::IsOpen()) return;
        Window::Present();
        if (!Window::Poll()) Application::Quit();
    }

    void Step(Words& words, Json&) {
        for (auto left = int64_t(NumberOr(words, 1, "the number of frames")); left > 0; --left) Frame();
    }

    // Steps until the object is shown, or isn't any more.
    Sight Until(Words& words, bool isShown) {
        const std::string name = words.Next("a name");
        const double seconds = NumberOr(words, 30, "the time");
        Sight sight = Sight::Find(name);
        for (double waited = 0; sight.IsShown() != isShown; waited += FrameTime) {
            if (waited >= seconds) {
                if (isShown && !sight.object) Refuse("there is no \"{}\" after {} s", name, seconds);
                Refuse("\"{}\" {} after {} s", name, isShown ? sight.hidden : "is still shown", seconds);
            }
            Frame();
            sight = Sight::Find(name);
        }
        return sight;
    }
    void Wait(Words& words, Json& answer) { answer.update(Describe(Until(words, true))); }
    void Gone(Words& words, Json&) { Until(words, false); }

    void Find(Words& words, Json& answer) { answer.update(Describe(FindOrRefuse(words.Next("a name")))); }

    void Tree(Words& words, Json& answer) {
        std::string name = words.HasMore() ? words.Next("a name") : "";
        double depth = 1000;
        if (!words.HasMore() && Number(name)) {
            depth = *Number(std::exchange(name, ""));
        } else {
            depth = NumberOr(words, depth, "the depth");
        }
        auto& trees = answer["tree"] = Json::array();
        if (!name.empty()) return trees.push_back(DescribeTree(*FindOrRefuse(name).object, int(depth)));
        for (auto& root : World::Get().Roots()) {
            if (root) trees.push_back(DescribeTree(*root, int(depth)));
        }
    }

    // Fingers

    void Touch(Vec2 at, int finger = 0) {
        if (!fingers.emplace(finger, at).second) Refuse("the finger is down already");
        Input::FingerDown(finger, at);
        Frame();
    }
    void Lift(int finger = 0) {
        const Vec2 at = PlaceOf(finger);
        fingers.erase(finger);
        Input::FingerUp(finger, at);
        Frame();
    }
    Vec2& PlaceOf(int finger) {
        const auto found = fingers.find(finger);
        if (found == fingers.end()) Refuse("no finger is down");
        return found->second;
    }

    void Tap(Words& words, Json& answer) {
        const std::string where = words.Next("a name or a point");
        auto at = Point(where);
        if (!at) {
            const Sight sight = FindOrRefuse(where);
            if (!sight.IsShown()) Refuse("\"{}\" {}", where, sight.hidden);
            at = ScreenArea(*sight.object).Center();
        }
        const auto tapped = TappedAt(*at);
        const bool isOverGui = Gui::Covers(*at); // a diagnostic window
        if (!tapped && !isOverGui) Refuse("nothing takes a touch at {},{}", std::lround(at->x), std::lround(at->y));
        answer["tapped"] = isOverGui ? "GUI" : tapped->name;
        Touch(*at);
        Frame();
        Lift();
    }

    // The first finger, unless another one's number follows.
    static int NextFinger(Words& words) { return int(NumberOr(words, 0, "the finger")); }
    void Press(Words& words, Json&) {
        const Vec2 at = NextPoint(words);
        Touch(at, NextFinger(words));
    }
    void Release(Words& words, Json&) { Lift(NextFinger(words)); }
    void Move(Words& words, Json&) {
        const Vec2 at = NextPoint(words);
        MoveTo(at, NextFinger(words));
    }
    void MoveTo(Vec2 at, int finger = 0) {
        PlaceOf(finger) = at;
        Input::FingerMove(finger, at);
        Frame();
    }

    void Drag(Words& words, Json&) {
        const Vec2 from = NextPoint(words), to = NextPoint(words);
        const int frames = std::max(1, int(std::lround(NumberOr(words, 0.5, "the time") / FrameTime)));
        Touch(from);
        for (int i = 1; i <= frames; ++i) MoveTo(Lerp(from, to, float(i) / float(frames)));
        Lift();
    }

    void Key(Words& words, Json&) {
        const std::string name = words.Next("a key");
        int code = name.size() == 1 && std::isalnum(uint8_t(name[0])) ? std::toupper(uint8_t(name[0])) : 0;
        for (auto& [value, known] : NamesOf<KeyCode>()) {
            if (value != 0 && strcasecmp(name.c_str(), std::string(known).c_str()) == 0) code = value;
        }
        if (code == 0) Refuse("there is no key \"{}\"", name);
        Input::Key(code, true);
        Frame();
        Input::Key(code, false);
        Frame();
    }

    // The rest

    void Focus(Words& words, Json&) {
        const std::string state = words.Next("\"on\" or \"off\"");
        if (state != "on" && state != "off") Refuse("the focus is \"on\" or \"off\", not \"{}\"", state);
        if (isPaused == (state == "off")) return;
        isPaused = !isPaused;
        fingers.clear();
        Input::CancelFingers();
        World::Get().Focus(!isPaused);
        World::Get().Pause(isPaused);
    }

    void Shot(Words& words, Json& answer) {
        const std::string file = words.Next("a file");
        const Pixels picture = Window::Screenshot();
        if (!Files::Write(file, picture.ToPng())) Refuse("\"{}\" can't be written", file);
        answer["size"] = {picture.width, picture.height};
    }

    template <int Which> void Notes(Words&, Json& answer) {
        constexpr const char* names[] = {"events", "calls", "logs"};
        std::lock_guard hold(Shared().lock);
        answer[names[Which]] = std::exchange(Shared().notes[names[Which]], {});
    }

    void Host(Words& words, Json&) {
        if (!Shared().host) Refuse("there is no native host");
        const std::string name = words.Next("a message");
        Shared().host(name, words.Rest());
    }

    void Quit(Words&, Json&) { Application::Quit(); }

    bool isPaused = false;
    std::map<int, Vec2> fingers; // that are down, and where
};

} // namespace

void Agent::AddBusy(std::function<bool()> isBusy, double seconds) {
    Shared().busy.push_back({std::move(isBusy), seconds});
}

void Agent::Note(const std::string& command, std::string text) { Keep(command, std::move(text)); }

void Agent::SetHost(std::function<void(const std::string&, const std::string&)> deliver) {
    Shared().host = std::move(deliver);
}

void RunAgent(std::istream& commands, std::ostream& answers) {
    Shared().isRunning = true;
    const int listener = Log::Listen([](std::string_view text, std::string_view, LogType type) {
        Keep("logs", {{"type", EnumText(type)}, {"text", text}});
    });
    Session session;
    for (std::string line; !Application::IsQuitting() && std::getline(commands, line);) {
        if (line.find_first_not_of(" \t\r") == line.npos) continue;
        Json answer{{"ok", true}};
        try {
            session.Answer(line, answer);
        } catch (const std::exception& error) { answer = {{"ok", false}, {"error", error.what()}}; }
        answers << answer.dump(-1, ' ', false, Json::error_handler_t::replace) << std::endl;
    }
    Log::StopListening(listener);
    Shared().isRunning = false;
}

} // namespace Engine
