#include "host/surfaces.h"

#include "engine/base/application.h"
#include "engine/base/log.h"
#include "engine/base/time.h"
#include "engine/content/bundle.h"
#include "engine/drawing/canvas.h"
#include "engine/scene/template.h"
#include "engine/text/text.h"
#include "engine/widgets/pointer.h"
#include "engine/widgets/widgets.h"

#include <cmath>

namespace Host::Surfaces {

using namespace Engine;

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
    struct Languages {
        const char *english, *chinese;
    };
    static constexpr Languages texts[] = {
        {"Yes", "是"},
        {"No", "否"},
        {"Stop playing?", "要退出游戏吗？"},
        {"Play shop: do you want it?\nIt costs nothing.", "模拟商店：想要吗？\n不花一分钱。"},
        {"Pretend ad: nothing to buy", "模拟广告：这里不卖东西"},
        {"A little break, without an ad.\nAt 0 it's yours!", "休息一下，没有广告。\n数到0就是你的了！"},
        {"Privacy", "隐私政策"},
        {"Everything you make stays on this device.\n\nThe game has no accounts. It shows no real ads and sends "
         "nothing about you or your child to anybody.\n\nA file named “events.txt” among the game's saved data "
         "notes what was played. You may read it and delete it.",
         "你做的一切都保存在这台设备上。\n\n游戏没有账号，没有真正的广告，也不会把你或孩子的信息发送给任何人。\n\n游戏"
         "文件夹中的“events.txt”"
         "记录了玩过的内容，可以随时查看和删除。"},
        {"Terms of Use", "用户协议"},
        {"This game is for playing at home.\n\nIts shop is a play shop: nothing costs money.\n\nThe pictures that "
         "you make are yours.",
         "这个游戏供家庭娱乐使用。\n\n商店只是演示，绝不会收费。\n\n你做的图片属于你自己。"},
        {"Saved among your pictures", "已保存到图片文件夹"},
    };
    const auto& found = texts[int(text)];
    return Application::Get().language.starts_with("zh") ? found.chinese : found.english;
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
void Ask(const std::string& question, std::function<void(bool)> answered) {
    constexpr double Rest = 0.5;
    const auto surface = Open("HostQuestion");
    if (!surface) return answered(false);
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
}

void ShowPage(const std::string& title, const std::string& text) {
    const auto surface = Open("HostPage");
    if (!surface) return;
    Write(surface, "Title", title);
    Write(surface, "Body", text);
    OnClick(surface, "BtnClose", [=] { SceneObject::Destroy(surface); });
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
