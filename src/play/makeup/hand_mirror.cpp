#include "play/makeup/hand_mirror.h"

#include "engine/drawing/camera.h"
#include "game/play/game_control.h"
#include "play/makeup/main_ui.h"

namespace Velmira2::UI::MainMenu {

namespace {

// What the glass shows of her, in the units of a figure from the middle of her face: no more than the window does, as
// the room ends there.
struct View {
    int bigProcess;
    Vec2 middle;
    float reach; // to the edge
    Vec2 change; // where it sparkles
};

constexpr View Views[] = {
    {1, {0, -1}, 4.9f, {-3, -2}},         // clean skin
    {8, {0, 0}, 6.3f, {-3.6f, 3.6f}},     // hair that was cut and washed
    {2, {0, -1}, 4.9f, {3, -2}},          // blush
    {3, {0, -1.7f}, 3.7f, {0.5f, -1.2f}}, // nose
    {4, {0, -0.9f}, 4.9f, {3, 0.8f}},     // eyes
    {5, {0, -2.2f}, 4, {1.3f, -2.9f}},    // lips
    {6, {0, 0}, 6.3f, {3.6f, 3.6f}},      // a new style
    {7, {0, 2}, 6.3f, {2.4f, 6}},         // headgear
    {9, {0, -1}, 4.9f, {-3, -2}},         // face paint
};

const View* ViewNow() {
    const auto step = GameControl::I()->BigStep;
    const auto* view = std::ranges::find(Views, step ? step->bigProcess : 0, &View::bigProcess);
    return view == std::end(Views) ? nullptr : view;
}

// Begins to load what isn't there yet.
bool IsThere(SceneObject& figure) {
    bool isThere = true;
    for (auto& part : figure.GetComponentsBelow<SpriteRenderer>()) {
        auto* picture = part->Picture();
        if (!picture) continue;
        picture->Prepare();
        isThere = isThere && picture->IsReady();
    }
    return isThere;
}

} // namespace

void HandMirror::Bind() {
    screen.Get<Animator>("Mirror")->onEvent.Add([this](const std::string&) { Reflect(); });
}

void HandMirror::Reflect() {
    constexpr float Soon = 0.1f;
    const auto model = screen.customer.model;
    if (!ViewNow() || !model) return;
    if (!IsThere(*model)) return screen.DoStartCoroutine(Soon, [this] { Reflect(); }); // no frame waits for her
    Draw();
}

// Once, and from then on it is a picture like any other.
void HandMirror::Draw() {
    constexpr int Across = 320;
    const View& view = *ViewNow();
    if (!picture) {
        picture = New<RenderTarget>(Across, Across);
        screen.Get<Image>("Reflection")->sprite = Sprite::Create(picture);
    }
    const auto face = screen.customer.Part("face_center");
    const auto eye = screen.Get<Camera>("MirrorEye");
    eye->sceneObject->SetPosition(face->PointToWorld(view.middle));
    eye->size = view.reach * face->LossyScale().y;
    eye->target = picture;

    // The screen may be on its way in, and a tool in her face.
    const auto fade = screen.gameObject->GetComponent<CanvasGroup>();
    const auto tool = screen.tool.makeupMaterialObj;
    const float faded = std::exchange(fade->alpha, 1.f);
    const Vec3 size = tool ? tool->LocalScale() : Vec3();
    if (tool) tool->SetLocalScale({});
    screen.customer.EndBlink();
    eye->Render();
    if (tool) tool->SetLocalScale(size);
    fade->alpha = faded;
    picture->Seal();
}

void HandMirror::Show(bool isShown) {
    const auto* view = isShown && picture ? ViewNow() : nullptr;
    screen.Get("Mirror")->SetActive(view);
    if (!view) return;
    const float radius = screen.Get("Reflection")->GetRect().height / 2;
    screen.Get("MirrorSparkle")->SetAnchoredPosition((view->change - view->middle) * (radius / view->reach));
}

} // namespace Velmira2::UI::MainMenu
