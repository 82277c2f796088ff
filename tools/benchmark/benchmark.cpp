// benchmark [CONTENT]: prints what drawing costs on this machine; with the packer's output also the game's own screens.
//
// Other programs use the machine, too. So all is processor time, of every thread, and takes turns with the least that
// a driver must do for layers that cover the screen: what slows one slows the other. The ratios come out the same
// within a tenth.

#include "engine/content/bundle.h"
#include "engine/device/agent.h"
#include "engine/device/window.h"
#include "engine/drawing/graphic.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/screen.h"
#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/frame.h"
#include "game/start/start_game.h"

#include <GLES3/gl3.h>
#include <ctime>
#include <iostream>
#include <sstream>

using namespace Engine;

namespace {

constexpr int Width = 1080, Height = 1920;

double Milliseconds(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

template <class F> double Cost(F call, clockid_t clock = CLOCK_PROCESS_CPUTIME_ID) {
    const double before = Milliseconds(clock);
    call();
    return Milliseconds(clock) - before;
}

double Median(std::vector<double> all) {
    const auto middle = all.begin() + ptrdiff_t(all.size() / 2);
    std::nth_element(all.begin(), middle, all.end());
    return *middle;
}

void Frame() {
    RunFrame(1.0 / 60);
    Window::Present();
}

Ptr<Texture> Picture() {
    Pixels pixels(Width, Height);
    for (int y = 0; y < Height; ++y) {
        for (int x = 0; x < Width; ++x) pixels.At(x, y) = {uint8_t(x), uint8_t(y), uint8_t(x + y), 200};
    }
    return New<Texture>(std::move(pixels));
}

// The least that a driver must do for layers that cover the screen: one texture, one blended quad each.
class BareFill {
public:
    BareFill() {
        auto compile = [&](GLenum kind, const char* code) {
            const GLuint shader = glCreateShader(kind);
            glShaderSource(shader, 1, &code, nullptr);
            glCompileShader(shader);
            glAttachShader(program, shader);
        };
        compile(GL_VERTEX_SHADER, "#version 300 es\nout highp vec2 uv;\nvoid main() {"
                                  "uv = vec2(gl_VertexID & 1, gl_VertexID >> 1);"
                                  "gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0); }");
        compile(GL_FRAGMENT_SHADER, "#version 300 es\nprecision mediump float; uniform sampler2D picture;"
                                    "in highp vec2 uv; out vec4 color;\nvoid main() { color = texture(picture, uv); }");
        glLinkProgram(program);
        glGenVertexArrays(1, &array);
    }

    void Draw(const Texture& texture, const RenderTarget& target, int layers) const {
        const GLuint picture = texture.Handle();
        glBindFramebuffer(GL_FRAMEBUFFER, target.Framebuffer());
        glViewport(0, 0, Width, Height);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
        glUseProgram(program);
        glBindVertexArray(array);
        glBindTexture(GL_TEXTURE_2D, picture);
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        for (int i = 0; i < layers; ++i) glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
        glBindVertexArray(0);
        glFinish();
    }

private:
    GLuint program = glCreateProgram(), array = 0;
};

Ref<SceneObject> MakeCanvas() {
    auto canvas = SceneObject::Create("canvas");
    canvas->AddComponent<CanvasScaler>();
    canvas->AddComponent<Canvas>();
    return canvas;
}

// A frame's milliseconds, and how many times the bare fill that is.
struct Compared {
    double frame, times;

    explicit Compared(int layers) {
        static const auto picture = Picture();
        static const BareFill bare;
        static const auto target = New<RenderTarget>(Width, Height);
        constexpr int Turns = 41;
        std::vector<double> frames, ratios;
        for (int i = 0; i < Turns; ++i) {
            const double least = Cost([&] { bare.Draw(*picture, *target, layers); });
            frames.push_back(Cost(Frame));
            ratios.push_back(2 * frames.back() / (least + Cost([&] { bare.Draw(*picture, *target, layers); })));
        }
        frame = Median(frames);
        times = Median(ratios);
    }
};

void MeasureLayers() {
    const auto picture = Picture();
    for (int layers : {1, 5, 10}) {
        auto canvas = MakeCanvas();
        for (int i = 0; i < layers; ++i) {
            auto layer = SceneObject::Create("layer", canvas);
            layer->Fill();
            layer->AddComponent<RawImage>()->texture = picture;
        }
        Frame();
        const Compared cost(layers);
        fmt::print("{:2} full-screen layers: {:5.1f} ms a frame, {:.2f} times the bare fill (at most 1.3)\n", layers,
                   cost.frame, cost.times);
        World::Get().Clear();
    }
}

class Mover : public Component {
public:
    TYPE(Mover, Component)
    void OnUpdate() override {
        const float by = sceneObject->LocalPosition().x > 4 ? -8.0f : 0.01f;
        sceneObject->SetLocalPosition(sceneObject->LocalPosition() + Vec3{by, 0, 0});
        sceneObject->SetLocalEuler({0, 0, sceneObject->LocalEuler().z + 1});
    }
};

void MeasureSprites() {
    constexpr int Count = 2000;
    const auto atlas = New<Texture>(Pixels(1024, 1024, {255, 255, 255, 255}));
    auto canvas = MakeCanvas();
    for (int i = 0; i < Count; ++i) {
        auto object = SceneObject::Create("sprite", canvas);
        object->SetPosition({float(i % 40) * 0.1f - 2, float(i / 40) * 0.1f - 2.5f, 0});
        object->AddComponent<SpriteRenderer>()->sprite =
            Sprite::Create(atlas, {float(i % 32) * 32 + 2, float(i / 32 % 32) * 32 + 2, 28, 28});
        object->AddComponent<Mover>();
    }
    Frame();
    const int calls = LastDrawingCosts().calls;
    std::vector<double> updates, frames;
    for (int i = 0; i < 101; ++i) {
        Screen::SetDrawn(false);
        updates.push_back(Cost([] { RunFrame(1.0 / 60); }, CLOCK_THREAD_CPUTIME_ID));
        Screen::SetDrawn(true);
        RunFrame(1.0 / 60);
        frames.push_back(LastDrawingCosts().collecting * 1000);
    }
    const double update = Median(updates), collecting = Median(frames);
    fmt::print(
        "{} moving sprites: {:.2f} ms = {:.2f} update and layout + {:.2f} batching (at most 1); {} draw call{}\n",
        Count, update + collecting, update, collecting, calls, calls == 1 ? "" : "s");
    World::Get().Clear();
}

// The game's screens, as the agent reaches them. All characters are open.

void Play(const std::string& commands) {
    std::istringstream in(commands);
    std::ostringstream answers;
    RunAgent(in, answers);
    if (answers.str().find("\"ok\":false") != std::string::npos) throw std::runtime_error(answers.str());
}

double TextureMegabytes(bool areReady = true) { // else those that lie packed
    size_t bytes = 0;
    for (auto& asset : Asset::All()) {
        const auto texture = asset.As<Texture>();
        if (texture && texture->IsReady() == areReady) bytes += texture->Bytes();
    }
    return double(bytes) / (1 << 20);
}

void MeasureScreen(const char* name, const std::string& commands, double own) {
    Play(commands);
    Screen::SetDrawn(true);
    for (int i = 0; i < 30 || Assets::IsBusy(); ++i) Frame();
    const Compared cost(5);
    fmt::print("{}: {:.1f} ms a frame, {:.2f} times five bare layers; {:.0f} MiB of textures and {:.0f} packed\n", name,
               cost.frame, cost.times, TextureMegabytes() - own, TextureMegabytes(false));
    Screen::SetDrawn(false);
}

void MeasureGame(const std::string& content) {
    const auto player = std::filesystem::temp_directory_path() / fmt::format("benchmark-{}", getpid());
    std::filesystem::create_directories(player);
    Files::Write(player / "host.json", R"({"answers": {"getDesignModeStatic": 1}})");
    Application::Get().content = content;
    Application::Get().persistentData = player;
    Application::Get().isAgent = true;
    Screen::SetDrawn(false);
    const double own = TextureMegabytes();
    Velmira2::StartGame();
    MeasureScreen("loading screen", "wait ProgressBar", own);
    // So long that what isn't shown any more has gone.
    MeasureScreen("home", "wait BtnStart\nstep 400", own);
    MeasureScreen("choice of a game", "tap BtnStart\nwait BtnMakeup\nstep 400", own);
    World::Get().Quit();
    std::filesystem::remove_all(player);
}

} // namespace

int main(int count, char** arguments) {
    Window::Open({.isHeadless = true, .width = Width, .height = Height, .title = "benchmark"});
    MeasureLayers();
    MeasureSprites();
    if (count > 1) MeasureGame(std::filesystem::absolute(arguments[1]));
}
