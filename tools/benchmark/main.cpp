// Prints what the engine's drawing costs on this machine, as ratios where the machine's own speed matters.

#include "engine/base/frame.h"
#include "engine/device/window.h"
#include "engine/drawing/graphic.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/screen.h"
#include "engine/scene/world.h"

#include <GLES3/gl3.h>

using namespace Engine;

namespace {

constexpr int Width = 1080, Height = 1920;

// The median: other programs use the machine, too.
template <class F> double Milliseconds(F call, int times = 15) {
    std::vector<double> all;
    for (int i = 0; i < times; ++i) {
        const auto start = std::chrono::steady_clock::now();
        call();
        all.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::nth_element(all.begin(), all.begin() + times / 2, all.end());
    return all[size_t(times) / 2];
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

void MeasureLayers() {
    const auto picture = Picture();
    const BareFill bare;
    const auto target = New<RenderTarget>(Width, Height);
    for (int layers : {1, 5, 10}) {
        auto canvas = MakeCanvas();
        for (int i = 0; i < layers; ++i) {
            auto layer = SceneObject::Create("layer", canvas);
            layer->Fill();
            layer->AddComponent<RawImage>()->texture = picture;
        }
        auto frame = [] {
            RunFrame(1.0 / 60);
            Window::Present();
        };
        frame();
        const double least = Milliseconds([&] { bare.Draw(*picture, *target, layers); });
        const double ours = Milliseconds(frame);
        fmt::print(
            "{:2} full-screen layers: {:5.1f} ms a frame, {:5.1f} ms the bare fill: {:.2f} times (at most 1.3)\n",
            layers, ours, least, ours / least);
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
    RunFrame(1.0 / 60);
    const int calls = LastDrawingCosts().calls;
    Screen::SetDrawn(false);
    const double update = Milliseconds([] { RunFrame(1.0 / 60); }, 101);
    Screen::SetDrawn(true);
    std::vector<double> batching;
    Milliseconds(
        [&] {
            RunFrame(1.0 / 60);
            batching.push_back(LastDrawingCosts().collecting * 1000);
        },
        101);
    std::sort(batching.begin(), batching.end());
    const double collecting = batching[batching.size() / 2];
    fmt::print(
        "{} moving sprites: {:.2f} ms = {:.2f} update and layout + {:.2f} batching (at most 1); {} draw call{}\n",
        Count, update + collecting, update, collecting, calls, calls == 1 ? "" : "s");
    World::Get().Clear();
}

} // namespace

int main() {
    Window::Open({.isHeadless = true, .width = Width, .height = Height, .title = "benchmark"});
    MeasureLayers();
    MeasureSprites();
}
