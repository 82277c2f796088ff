#include "host/surfaces.h"

#include "engine/base/enum_name.h"
#include "engine/content/bundle.h"
#include "engine/drawing/canvas.h"
#include "engine/scene/template.h"
#include "engine/system/application.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "engine/text/text.h"
#include "engine/widgets/pointer.h"
#include "engine/widgets/widgets.h"
#include "presentation/lang/game_frame_lang.h"
#include "presentation/lang/lang_module.h"

#include <cmath>

namespace Host::Surfaces {

using namespace Engine;
using namespace GameFrame;

namespace {

Ref<SceneObject> banner, toast;

// Every surface is seen whole, however the window is shaped.
Task<void> Fit(Ref<CanvasScaler> scaler) {
    while (scaler) {
        const Vec2 window = Application::ScreenSize(), design = scaler->reference;
        scaler->match = window.x * design.y > window.y * design.x;
        co_await NextFrame();
    }
}

// The canvas of all surfaces, as long as the program runs.
Ref<SceneObject> Screen() {
    static Ref<SceneObject> screen;
    if (screen) return screen;
    screen = SceneObject::CreateHeld("HostScreen");
    screen->UseRect();
    const auto canvas = screen->AddComponent<Canvas>();
    canvas->isOverlay = true;
    canvas->sortingLayer = SortingLayers::All().back();
    canvas->sortingOrder = 1000;
    Fit(screen->AddComponent<CanvasScaler>());
    screen->AddComponent<Raycaster>();
    screen->SurviveSceneLoads();
    screen->Release();
    return screen;
}

// Absent when the built-in archive lacks the layout.
Ref<SceneObject> Open(const std::string& layout) {
    const auto found = Assets::BuiltIn<Template>("UI/" + layout);
    if (!found) {
        Log::Error("the host can't show " + layout);
        return nullptr;
    }
    return found->Instantiate(Screen());
}

Ref<SceneObject> Part(Ref<SceneObject> surface, const std::string& name) {
    Ref<SceneObject> part;
    surface->Visit([&](SceneObject& object) {
        if (!part && object.name == name) part = &object;
        return !part;
    });
    return part;
}

// For a notice that must be seen even without the built-in archive.
Ref<SceneObject> OpenPlain(const std::string& text) {
    const auto surface = SceneObject::Create("PlainToast", Screen());
    surface->Fill();
    surface->AddComponent<Engine::Text>()->text = text;
    return surface;
}

void Write(Ref<SceneObject> surface, const std::string& name, const std::string& text) {
    if (const auto label = Part(surface, name)->GetComponentBelow<Engine::Text>(true)) label->text = text;
}

void OnClick(Ref<SceneObject> surface, const std::string& name, Action action) {
    Part(surface, name)->GetComponent<Button>()->onClick.Add(std::move(action));
}

// By unscaled time: the game may stand still meanwhile.
Task<void> CloseAfter(Ref<SceneObject> surface, double seconds) {
    const double end = Time::Unscaled() + seconds;
    co_await Until([=] { return !surface || Time::Unscaled() >= end; });
    if (surface) SceneObject::Destroy(surface);
}

Task<void> RunAd(Ref<SceneObject> surface, int seconds, std::function<void(bool)> ended) {
    const double end = Time::Unscaled() + seconds;
    while (surface && Time::Unscaled() < end) {
        Write(surface, "Seconds", std::to_string(int(std::ceil(end - Time::Unscaled()))));
        co_await NextFrame();
    }
    const bool isWatched = bool(surface);
    if (surface) SceneObject::Destroy(surface);
    ended(isWatched);
}

} // namespace

std::string In(Text text) {
    static const auto& texts = *new auto(ReadBuiltInTable<LangData>("HostTexts"));
    const std::string key = EnumText(text);
    const auto found = texts.find(key);
    return found == texts.end() ? key : *found->second.Find(LangModule::LangTypeStatic);
}

void Toast(const std::string& text) {
    constexpr double Seconds = 2.5;
    if (toast) SceneObject::Destroy(toast);
    toast = Open("HostToast");
    if (toast)
        Write(toast, "Label", text);
    else
        toast = OpenPlain(text);
    CloseAfter(toast, Seconds);
}

// Who still taps as before the question gives no answer to it: only a tap after a moment's rest does.
Ref<SceneObject> Ask(const std::string& question, std::function<void(bool)> answered) {
    constexpr double Rest = 0.5;
    const auto surface = Open("HostQuestion");
    if (!surface) {
        answered(false);
        return nullptr;
    }
    Write(surface, "Question", question);
    Write(surface, "BtnYes", In(Text::Yes));
    Write(surface, "BtnNo", In(Text::No));
    const auto lastTap = std::make_shared<double>(Time::Unscaled());
    for (const bool isYes : {true, false}) {
        OnClick(surface, isYes ? "BtnYes" : "BtnNo", [=] {
            if (Time::Unscaled() - std::exchange(*lastTap, Time::Unscaled()) < Rest) return;
            SceneObject::Destroy(surface);
            answered(isYes);
        });
    }
    return surface;
}

void ShowPage(const std::string& title, const std::string& text) {
    const auto surface = Open("HostPage");
    if (!surface) return;
    Write(surface, "Title", title);
    Write(surface, "Body", text);
    for (auto* way : {"BtnClose", "Mask"}) OnClick(surface, way, [=] { SceneObject::Destroy(surface); });
}

void PlayAd(const std::string& text, int seconds, std::function<void(bool)> ended) {
    const auto surface = Open("HostAd");
    if (!surface) return ended(false);
    Write(surface, "Label", text);
    OnClick(surface, "BtnClose", [=] { SceneObject::Destroy(surface); });
    RunAd(surface, seconds, std::move(ended));
}

void ShowBanner(float height) {
    if (banner || height <= 0) return;
    banner = Open("HostBanner");
    if (!banner) return;
    banner->SetAnchors({0, 0}, {1, height});
    banner->SetOffsets({0, 0}, {0, 0});
    Write(banner, "Label", In(Text::Advertisement));
}

void HideBanner() {
    if (banner) SceneObject::Destroy(banner);
}

} // namespace Host::Surfaces
