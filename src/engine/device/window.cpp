#include "engine/device/window.h"

#include "engine/drawing/painter.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/screen.h"
#include "engine/scene/world.h"
#include "engine/sound/audio.h"
#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/frame.h"
#include "engine/system/heap.h"
#include "engine/text/font_faces.h"
#include "engine/text/text.h"
#include "engine/widgets/gui.h"
#include "engine/widgets/input.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <X11/Xlib.h>
#include <csignal>
#include <future>
#include <map>
#include <unistd.h>

namespace Engine::Window {

namespace {

struct State {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool isHeadless = false;
    int drawnFrames = 0;
    bool hasFocus = true, isShown = true; // as the world was told last
    std::vector<SDL_FingerID> fingers;    // by our number; the mouse has one, too
};

State& Shared() {
    static auto& state = *new State;
    return state;
}

constexpr SDL_FingerID Mouse = -2, Free = -1;

[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what + ": " + SDL_GetError()); }

// Only as long as no other thread may look at the environment.
void HideScreen() {
    SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
    // The software renderer everywhere, so that the picture is the same on every machine.
    SDL_setenv("LIBGL_ALWAYS_SOFTWARE", "1", 1);
}

void StartVideo(bool isHeadless) {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // a touch is not also a mouse
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that brings the window to the front counts, too
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        Fail(isHeadless ? "the hidden screen can't be made"
                        : "there is no display (start with --headless to go without)");
    }
    const std::string driver = SDL_GetCurrentVideoDriver();
    if (!isHeadless && (driver == "offscreen" || driver == "dummy")) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error("there is no display (start with --headless to go without)");
    }
}

// A logout hangs up, or takes away the display, whose library then ends the program: what was played is kept first.
void HearLogout() {
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    XSetIOErrorHandler([](::Display*) -> int {
        alarm(10); // seconds: one that hung would keep the next game out
        World::Get().Quit();
        Files::Flush();
        std::_Exit(1);
    });
}

constexpr int Frame = 40; // what the desktop adds to a window's height: a title bar and a border

SDL_Rect Desktop() {
    SDL_Rect desktop{0, 0, 540, 960 + Frame};
    SDL_GetDisplayUsableBounds(0, &desktop);
    return desktop;
}

// The largest 9:16 that fits the desktop with its frame.
std::pair<int, int> LargestSize() {
    const SDL_Rect desktop = Desktop();
    const int height = std::min(desktop.h - Frame, desktop.w * 16 / 9);
    return {height * 9 / 16, height};
}

void TakeSize() {
    auto& state = Shared();
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(state.window, &width, &height);
    if (width > 0 && height > 0) Application::Get().screen = {float(width), float(height)};
}

void DrawFrame() {
    if (!Screen::IsDrawn()) return;
    ++Shared().drawnFrames;
    const auto camera = Camera::Main();
    DrawScene(camera ? &*camera : nullptr, Screen::Framebuffer(), Application::ScreenSize());
}

// With the first picture the driver compiles. That must not hold up a frame.
void WarmUp() {
    Painter painter;
    painter.Begin({{0, 0}, {1, 1}, {4, 4}});
    painter.Quad(Matrix(), {-1, -1, 2, 2}, {0, 0, 1, 1}, {0, 0, 0, 1}, nullptr);
    const auto letter = TextLayout::Make("A", {}, {2, 2}, {0.5f, 0.5f});
    DrawGlyphs(painter, Matrix(), letter.vertices, letter.textures);
    Screen::Bind();
    painter.Finish();
    glFinish();
}

} // namespace

void Open(const Options& options) {
    auto& state = Shared();
    if (state.window) {
        if (options.width > 0 && options.height > 0) Resize(options.width, options.height);
        return;
    }
    Heap::KeepFreed();
    if (options.isHeadless) HideScreen();
    const auto fonts = std::async(std::launch::async, OpenFontFiles); // takes as long as the driver's start
    StartVideo(options.isHeadless);
    state.isHeadless = options.isHeadless;
    auto [width, height] = options.width > 0 && options.height > 0 ? std::pair(options.width, options.height)
                           : options.isHeadless                    ? std::pair(540, 960)
                                                                   : LargestSize();
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    const uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    const SDL_Rect desktop = Desktop(); // in its middle with the frame; SDL's own middle forgets frame and panels
    state.window = SDL_CreateWindow(options.title.c_str(), desktop.x + std::max(0, (desktop.w - width) / 2),
                                    desktop.y + std::max(0, (desktop.h - Frame - height) / 2), width, height, flags);
    if (!state.window) Fail("no window");
    state.context = SDL_GL_CreateContext(state.window);
    if (!state.context) {
        SDL_DestroyWindow(std::exchange(state.window, nullptr));
        Fail("OpenGL ES 3 is missing");
    }
    SDL_GL_SetSwapInterval(1);
    SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(state.window), &Application::Get().dpi, nullptr, nullptr);
    if (state.isHeadless) {
        Resize(width, height);
    } else {
        HearLogout();
        Screen::Open();
        TakeSize();
    }
    fonts.wait();
    WarmUp();
    InPhase(Phase::Draw, DrawFrame);
}

void SetIcon(const Pixels& picture) {
    std::vector<Pixel> fromTop;
    for (int y = picture.height; y-- > 0;) {
        const auto row = picture.data.begin() + ptrdiff_t(y) * picture.width;
        fromTop.insert(fromTop.end(), row, row + picture.width);
    }
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(fromTop.data(), picture.width, picture.height, 32,
                                                           picture.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(Shared().window, icon); // copies it
    SDL_FreeSurface(icon);
}

void Tell(const std::string& title, const std::string& sentence) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), sentence.c_str(), nullptr);
}

void Close() {
    auto& state = Shared();
    if (!state.window) return;
    Screen::Close();
    SDL_GL_DeleteContext(state.context);
    SDL_DestroyWindow(state.window);
    state.window = nullptr;
}

bool IsHeadless() { return Shared().isHeadless; }
int DrawnFrames() { return Shared().drawnFrames; }
bool IsPaused() { return !Shared().isShown; }

void Resize(int width, int height) {
    auto& state = Shared();
    if (!state.window || width <= 0 || height <= 0) return;
    if (!state.isHeadless) {
        SDL_SetWindowSize(state.window, width, height);
        return TakeSize();
    }
    const Vec2 size{float(width), float(height)};
    if (Screen::IsOpen() && size == Application::ScreenSize()) return;
    auto picture = New<RenderTarget>(width, height);
    picture->name = "screen";
    Screen::Open(picture);
    Application::Get().screen = size;
}

void Present() {
    if (!Screen::IsDrawn()) return;
    Shared().isHeadless ? glFinish() : SDL_GL_SwapWindow(Shared().window);
}

Pixels Screenshot() {
    if (!Screen::IsOpen()) throw std::runtime_error("without a window there is no picture of the screen");
    const Vec2 size = Application::ScreenSize();
    auto target = New<RenderTarget>(int(size.x), int(size.y));
    const auto camera = Camera::Main();
    DrawScene(camera ? &*camera : nullptr, *target);
    glBindFramebuffer(GL_FRAMEBUFFER, target->Framebuffer());
    Gui::Paint(size);
    Screen::Bind();
    return target->Read();
}

// Events

namespace {

int Finger(SDL_FingerID id, bool isNew) {
    auto& fingers = Shared().fingers;
    auto found = std::find(fingers.begin(), fingers.end(), id);
    if (found == fingers.end() && isNew) {
        found = std::find(fingers.begin(), fingers.end(), Free);
        if (found == fingers.end()) found = fingers.insert(found, Free);
        *found = id;
    }
    return found == fingers.end() ? -1 : int(found - fingers.begin());
}

// From the window's points with their origin at the top.
Vec2 ToPixels(float x, float y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(Shared().window, &width, &height);
    const Vec2 screen = Application::ScreenSize();
    return {x * screen.x / float(width), screen.y - y * screen.y / float(height)};
}

int KeyOf(SDL_Keycode key) {
    static const std::map<SDL_Keycode, KeyCode> named{
        {SDLK_ESCAPE, KeyCode::Back},         {SDLK_AC_BACK, KeyCode::Back},  {SDLK_RETURN, KeyCode::Enter},
        {SDLK_KP_ENTER, KeyCode::Enter},      {SDLK_SPACE, KeyCode::Space},   {SDLK_TAB, KeyCode::Tab},
        {SDLK_BACKSPACE, KeyCode::Backspace}, {SDLK_DELETE, KeyCode::Delete}, {SDLK_LEFT, KeyCode::Left},
        {SDLK_RIGHT, KeyCode::Right},         {SDLK_UP, KeyCode::Up},         {SDLK_DOWN, KeyCode::Down},
        {SDLK_HOME, KeyCode::Home},           {SDLK_END, KeyCode::End},       {SDLK_F12, KeyCode::F12},
        {SDLK_LCTRL, KeyCode::Control},       {SDLK_RCTRL, KeyCode::Control},
    };
    if (key >= SDLK_a && key <= SDLK_z) return key - SDLK_a + 'A';
    const auto found = named.find(key);
    return found == named.end() ? 0 : int(found->second);
}

void Touched(const SDL_Event& event) {
    const Vec2 screen = Application::ScreenSize();
    const Vec2 at{event.tfinger.x * screen.x, (1 - event.tfinger.y) * screen.y};
    const int finger = Finger(event.tfinger.fingerId, event.type == SDL_FINGERDOWN);
    if (finger < 0) return;
    if (event.type == SDL_FINGERDOWN) Input::FingerDown(finger, at);
    if (event.type == SDL_FINGERMOTION) Input::FingerMove(finger, at);
    if (event.type != SDL_FINGERUP) return;
    Input::FingerUp(finger, at);
    Shared().fingers[size_t(finger)] = Free;
}

void MouseButton(const SDL_MouseButtonEvent& button) {
    if (button.button != SDL_BUTTON_LEFT) return;
    const Vec2 at = ToPixels(float(button.x), float(button.y));
    const int finger = Finger(Mouse, button.state == SDL_PRESSED);
    if (finger < 0) return;
    if (button.state == SDL_PRESSED) return Input::FingerDown(finger, at);
    Input::FingerUp(finger, at);
    Shared().fingers[size_t(finger)] = Free;
}

void MouseMoved(const SDL_MouseMotionEvent& motion) {
    const auto& fingers = Shared().fingers;
    const int finger = Finger(Mouse, false);
    const bool isTouched = std::any_of(fingers.begin(), fingers.end(), [](auto id) { return id != Free; });
    if (finger < 0 && isTouched) return; // another finger's number
    Input::FingerMove(std::max(finger, 0), ToPixels(float(motion.x), float(motion.y)));
}

bool IsAboutLeaving(uint8_t event) {
    return event == SDL_WINDOWEVENT_FOCUS_LOST || event == SDL_WINDOWEVENT_FOCUS_GAINED ||
           event == SDL_WINDOWEVENT_MINIMIZED || event == SDL_WINDOWEVENT_RESTORED || event == SDL_WINDOWEVENT_HIDDEN;
}

// Leaving: focus lost, then paused; coming back in the same order. A window that only loses focus goes on running.
void TellWorld() {
    auto& state = Shared();
    const uint32_t flags = SDL_GetWindowFlags(state.window);
    const bool isShown = !(flags & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
    const bool hasFocus = isShown && flags & SDL_WINDOW_INPUT_FOCUS;
    if (std::exchange(state.hasFocus, hasFocus) != hasFocus) World::Get().Focus(hasFocus);
    if (std::exchange(state.isShown, isShown) == isShown) return;
    if (!isShown) Input::CancelFingers();
    World::Get().Pause(!isShown);
    Audio::Suspend(!isShown);
}

} // namespace

bool Poll() {
    auto& state = Shared();
    if (!state.window) return false;
    bool isOpen = true, mayHaveLeft = false;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
        case SDL_QUIT:
            isOpen = false;
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED && !state.isHeadless) TakeSize();
            mayHaveLeft |= IsAboutLeaving(event.window.event);
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            Touched(event);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            MouseButton(event.button);
            break;
        case SDL_MOUSEMOTION:
            MouseMoved(event.motion);
            break;
        case SDL_MOUSEWHEEL:
            Input::Scroll(event.wheel.preciseY);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            if (const int key = KeyOf(event.key.keysym.sym)) {
                Input::Key(key, event.type == SDL_KEYDOWN, event.key.repeat != 0);
            }
            break;
        case SDL_TEXTINPUT:
            Input::Typed(event.text.text);
            break;
        default:
            break;
        }
    }
    if (mayHaveLeft && !state.isHeadless) TellWorld();
    return isOpen;
}

} // namespace Engine::Window
