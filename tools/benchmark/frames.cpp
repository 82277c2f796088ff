// frames CONTENT DATA: plays the agent's commands from standard input at 540x960 with every frame drawn, and tells
// what the frames of each stretch cost. A line "# NAME" begins a stretch; "# (NAME)" one that is only passed through,
// without drawing.
//
// Processor time counts every thread; "slowest" is how long a player waits for one frame. What isn't drawn yet when a
// frame ends is waited for.

#include "engine/base/enum_name.h"
#include "engine/device/agent.h"
#include "engine/device/window.h"
#include "engine/drawing/screen.h"
#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/frame.h"
#include "game/start/start_game.h"

#include <GLES3/gl3.h>
#include <iostream>

using namespace Engine;

namespace {

double Milliseconds(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

struct Moment {
    double processor = Milliseconds(CLOCK_PROCESS_CPUTIME_ID), wall = Milliseconds(CLOCK_MONOTONIC);
};

// What one frame took, phase by phase.
using Phases = std::array<double, size_t(Phase::Count)>;

struct Stretch {
    int frames = 0;
    double processor = 0, wall = 0;
    struct {
        double wall = 0;
        int frame = 0;
        Phases phases{};
    } slowest;
};

Stretch stretch;

void Watch() {
    static Moment begin;
    static double last;
    static Phases phases;
    InPhase(Phase::Input, [] {
        begin = {};
        last = begin.wall;
    });
    for (size_t i = 0; i < phases.size(); ++i) {
        InPhase(Phase(i), [i] {
            if (Phase(i) == Phase::Draw) glFinish();
            const double now = Milliseconds(CLOCK_MONOTONIC);
            phases[i] = now - std::exchange(last, now);
        });
    }
    InPhase(Phase::Destruction, [] {
        const Moment end;
        const double wall = end.wall - begin.wall;
        ++stretch.frames;
        stretch.processor += end.processor - begin.processor;
        stretch.wall += wall;
        if (wall > stretch.slowest.wall) stretch.slowest = {wall, stretch.frames, phases};
    });
}

void Print(const std::string& name) {
    const Stretch done = std::exchange(stretch, {});
    if (done.frames == 0 || !Screen::IsDrawn()) return;
    const auto& [wall, frame, phases] = done.slowest;
    fmt::print(stderr,
               "{:24} {:4} frames of {:5.1f} ms, {:5.1f} ms of processor time; slowest {:5.1f} ms, the {}th:", name,
               done.frames, done.wall / done.frames, done.processor / done.frames, wall, frame);
    for (size_t i = 0; i < phases.size(); ++i) {
        if (phases[i] > 1) fmt::print(stderr, " {} {:.0f}", EnumText(Phase(i)), phases[i]);
    }
    fmt::print(stderr, "\n");
}

// Hands the commands on, and keeps the lines that begin a stretch.
class Commands : public std::streambuf {
    int_type underflow() override {
        while (std::getline(std::cin, line)) {
            if (!line.starts_with("# ")) {
                line += '\n';
                setg(line.data(), line.data(), line.data() + line.size());
                return traits_type::to_int_type(line[0]);
            }
            Print(std::exchange(name, line.substr(2)));
            Screen::SetDrawn(!name.starts_with('('));
        }
        Print(name);
        return traits_type::eof();
    }
    std::string line, name = "start";
};

} // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        fmt::print(stderr, "frames CONTENT DATA <COMMANDS\n");
        return 2;
    }
    Window::Open({.isHeadless = true, .width = 540, .height = 960, .title = "frames"});
    auto& settings = Application::Get();
    settings.content = std::filesystem::absolute(arguments[1]);
    settings.persistentData = std::filesystem::absolute(arguments[2]);
    std::filesystem::create_directories(settings.persistentData);
    Files::BeginRun(settings.persistentData); // as in the game, saving doesn't wait for the disk
    settings.language = "en";
    Watch();
    Velmira2::StartGame();
    Commands commands;
    std::istream in(&commands);
    RunAgent(in, std::cout);
    World::Get().Quit();
}
