#include "engine/system/application.h"
#include "engine/system/random.h"
#include "engine/system/time.h"
#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "kernel/modules/game_frame_entry.h"
#include "play/common/figure.h"
#include "play/common/person_colors.h"
#include "play/common/photo_backdrop.h"
#include "play/common/picture.h"
#include "play/makeup/main_ui.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

namespace {

constexpr const char* Sides[] = {"_l", "_r"};
constexpr const char *Head = "head_center", *Body = "fullbody_center";
constexpr float BodyAside = -92; // makes room for the kinds of clothes
constexpr int MoodLayer = -1;    // of her animator, below those of her clips
constexpr float Over = 1;        // the end of a clip

Vec2 CanvasSize() { return GameFrameEntry::GetModule<UIModule>()->canvas->GetRect().Size(); }
float BodyFactor() { return CanvasSize().y / GameHelper::DesignScreenSize.height; }
// On a long phone the cheeks stay in sight.
float FaceFactor() { return std::min(BodyFactor(), CanvasSize().x / GameHelper::DesignScreenSize.width); }

std::string Eye(const char* side) {
    return "eye/eye_" + std::to_string(GameControl::I()->look.worn[MakeupMaterialType::EyeColor]) + side;
}

} // namespace

// Her model

void Customer::LoadCharacterModel() {
    const auto root = screen.Get("ModelRoot");
    for (int i = root->ChildCount() - 1; i >= 0; --i) SceneObject::Destroy(root->Child(i));
    const std::string& name = GameControl::I()->CurCharacterModelBean->characterModelConfig->ModelName;
    LoadFigure(name, root, {}, 1, [this, self = Ptr<MainUI>(&screen)](Ref<SceneObject> figure) { Install(figure); });
}

void Customer::Install(Ref<SceneObject> figure) {
    model = figure;
    const auto game = GameControl::I();
    if (game->IsFullBodyStep()) ShowPart("facebase", false);
    EyePositionReset();
    game->init(Ref<MainUI>(&screen));
    PlaceAtFirst();
    const auto animator = model->GetComponent<Animator>();
    PlayEvents(animator, animator);
    if (const auto backdrop = screen.Get<PhotoBackdrop>("ScratchBackground")) backdrop->person = model;
    screen.DoStartCoroutine(Live());
    game->StartGame();
}

Ref<SceneObject> Customer::Part(const std::string& path) const { return Look::GetBodyPart(path, model); }

void Customer::ShowPart(const std::string& path, bool isShown) const { Look::SetBodyPartVisible(path, isShown, model); }

void Customer::HideChildren(const std::string& group) const {
    Look::SetBodyAttachedPartVisible(group, false, model, false);
}

void Customer::SetBodyPartOpacity(const std::string& path, float alpha) const {
    const auto part = Part(path);
    if (const auto picture = part ? part->GetComponent<SpriteRenderer>() : nullptr) picture->color = {1, 1, 1, alpha};
}

// Her place

// Brings that part of her to the middle.
Customer::Stand Customer::StandFor(Ref<SceneObject> part, float scale) const {
    const Vec3 place =
        GameHelper::GetRelativePosToTransform(part, screen.Get("ModelRoot"), part->LocalPosition() * scale, scale);
    return {place * -1, scale};
}

Customer::Stand Customer::StandFor(const MakeupStepParamConfig& step) const {
    if (step.BigStep != BigStepStruct::FullBodyClothes) return StandFor(Part(Head), step.ModelScale * FaceFactor());
    // Her wings stay in the picture, her soles as far below the middle as the window is high.
    constexpr float Soles = 467;
    Stand stand = StandFor(Part(Body), step.ModelScale * FaceFactor());
    stand.place.x = BodyAside;
    stand.place.y -= Soles * (BodyFactor() - FaceFactor());
    stand.place.y += screen.controls.banner; // her shoes stay in sight
    return stand;
}

void Customer::PlaceAtFirst() {
    const auto* step = GameControl::I()->CurMakeupStepParamConfig();
    const bool isWholeBody = step && step->BigStep == BigStepStruct::FullBodyClothes;
    const Stand stand = isWholeBody ? StandFor(*step) : StandFor(Part(Head), GameConsts::ShowHeadModelScale);
    const auto root = screen.Get("CharacterRoot");
    root->SetLocalScale({stand.scale, stand.scale, 0});
    root->SetLocalPosition(stand.place);
    canvasSize = CanvasSize();
}

void Customer::UpdateCharacterPosition(Then then) {
    const auto* step = GameControl::I()->CurMakeupStepParamConfig();
    if (!step || !model) return then ? then() : void();
    Go([this, step] { return StandFor(*step); }, step->ModelScaleDuration, std::move(then));
}

void Customer::UpdateCharacterFocus(Ref<SceneObject> part, Then then) {
    constexpr float NearEnough = 20;
    const auto* step = GameControl::I()->CurMakeupStepParamConfig();
    if (step && step->Focus && part) {
        const View where = [this, part, step] { return StandFor(part, step->ModelScale * FaceFactor()); };
        const Vec3 way = where().place - screen.Get("CharacterRoot")->LocalPosition();
        if (std::abs(way.x) > NearEnough || std::abs(way.y) > NearEnough)
            return Go(where, step->FocusDuration, std::move(then));
    }
    if (then) then();
}

void Customer::UpdateCharacterBodyCenterPosition(Then then) {
    const auto* step = GameControl::I()->CurMakeupStepParamConfig();
    if (!step || !model) return then ? then() : void();
    // She fills the photo, with room for wings and headgear.
    const View where = [this] {
        constexpr float Scale = 44, Height = 185;
        Stand stand = StandFor(Part(Body), Scale * BodyFactor());
        stand.place.y = Height * BodyFactor();
        return stand;
    };
    Go(where, step->ModelScaleDuration, std::move(then));
}

void Customer::CharacterPositionReset(Then then) {
    constexpr float Seconds = 1.5f;
    if (!screen.Get("CharacterRoot")) return;
    const Stand whole{{0, -260, 0}, GameConsts::ShowHalfBodyModelScale};
    const Then greet = [this, then] {
        Wave();
        if (then) then();
    };
    Go([=] { return whole; }, Seconds, greet);
}

// What an earlier move would have led to belongs to a step that is over.
void Customer::Go(View where, float seconds, Then then) {
    move.Kill();
    zoom.Kill();
    view = std::move(where);
    const auto root = screen.Get("CharacterRoot");
    const Stand stand = view();
    if (root->LocalPosition() == stand.place) return then ? then() : void();
    zoom = Tweens::Scale(root, stand.scale, seconds);
    move = Tweens::MoveLocal(root, stand.place, seconds);
    if (then) move.OnComplete(std::move(then));
}

void Customer::FollowWindow() {
    const Vec2 size = CanvasSize();
    if (std::exchange(canvasSize, size) == size || !view) return;
    const Stand stand = view();
    const Vec3 scale{stand.scale, stand.scale, stand.scale};
    if (move.IsActive()) {
        move.ChangeEndValue(stand.place);
        zoom.ChangeEndValue(scale);
        return;
    }
    const auto root = screen.Get("CharacterRoot");
    root->SetLocalPosition(stand.place);
    root->SetLocalScale(scale);
}

// Her life

Routine Customer::Live() {
    nextBlink = 0;
    while (model) {
        FollowWindow();
        if (Time::Now() >= nextBlink) {
            if (nextBlink > 0 && MayBlink()) co_await Blink();
            nextBlink = Time::Now() + Random::Range(2.f, 5.f);
        }
        co_await NextFrame();
    }
}

// The clip knows no shadow. What she does meanwhile may have changed the lids.
Routine Customer::Blink() {
    PlayClip(model->GetComponent<Animator>(), "blink");
    co_await Seconds(0.05);
    if (!model || !MayBlink()) co_return;
    ShadeLids(true);
    co_await Seconds(0.08);
    if (model && !IsEyeClosed()) ShadeLids(false); // also when a step has begun meanwhile
}

void Customer::ShadeLids(bool areClosed) {
    const int shadow = GameControl::I()->look.worn[MakeupMaterialType::EyeShadow];
    if (shadow <= 0) return;
    for (const char* side : Sides) {
        ShowPart("eyeshadow/eyeshadow_close_" + std::to_string(shadow) + side, areClosed);
        ShowPart("eyeshadow/eyeshadow_open_" + std::to_string(shadow) + side, !areClosed);
    }
}

bool Customer::IsEyeClosed() const {
    return std::ranges::any_of(Sides, [this](const char* side) {
        const auto lid = Part(std::string("eyeclose/eyeclose") + side);
        return lid && lid->IsActive();
    });
}

bool Customer::MayBlink() const { return !isStill && !IsEyeClosed() && !GameControl::I()->CanScratch; }

void Customer::Wave() {
    if (!isStill && model) PlayClip(model->GetComponent<Animator>(), "wave");
}

void Customer::Feel(const char* mood) {
    if (!isStill && model) model->GetComponent<Animator>()->Play(mood, MoodLayer);
}

void Customer::PutOn(const std::string& group) {
    if (isStill || !model) return;
    PlayClip(model->GetComponent<Animator>(), group.substr(group.rfind('/') + 1));
    nextBlink = std::max(nextBlink, Time::Now() + 2); // not into her smile
}

void Customer::SeeHerself() {
    Feel("open");
    Feel("wow");
}

void Customer::KeepStill() {
    isStill = true;
    if (!model) return;
    EndBlink();
    for (const char* clip : {"wave", "look_up", "look_down", "glad"})
        PlayClip(model->GetComponent<Animator>(), clip, Over);
}

void Customer::EndBlink() {
    ShadeLids(false);
    PlayClip(model->GetComponent<Animator>(), "blink", Over);
}

void Customer::PlayBlinkAnimation() { screen.DoStartCoroutine(EyeBlinkRoutine()); }

Routine Customer::EyeBlinkRoutine() {
    for (bool isClosed : {true, false}) {
        co_await Seconds(0.5);
        ShadeLids(isClosed);
        for (const char* side : Sides) ShowPart(std::string("eyeclose/eyeclose") + side, isClosed);
        ShowPart("eyeline", !isClosed);
        ShowPart("eyelash", !isClosed);
    }
}

void Customer::EyesFollowFinger(float screenX) {
    const float way = std::clamp(screenX / Application::ScreenSize().x, 0.f, 1.f);
    for (const char* side : Sides) {
        const std::string anchors = std::string("eye/eye_pos") + side;
        const auto start = Part(anchors + "/start"), end = Part(anchors + "/end"), look = Part(anchors + "/eye" + side),
                   eye = Part(Eye(side));
        if (!start || !end || !look || !eye) continue;
        Vec3 place = look->LocalPosition();
        place.x = Lerp(start->LocalPosition().x, end->LocalPosition().x, way);
        look->SetLocalPosition(place);
        eye->SetPosition(look->Position());
    }
}

void Customer::EyePositionReset() {
    for (const char* side : Sides) {
        const auto eye = Part(Eye(side)), anchor = Part(std::string("eye/eye_pos") + side);
        if (eye && anchor) eye->SetLocalPosition(anchor->LocalPosition());
    }
}

// The picture behind her

void Customer::LoadPhotoBackground(const std::string& name) {
    const auto picture = screen.Get("ScratchBackground");
    Picture::Show(picture, "PhotoBackground/" + name + ".png",
                  [picture, color = BackgroundColor(name)] { picture->GetComponent<SpriteRenderer>()->color = color; });
}

// The neutral one takes the colour opposite to her hair, a little paler than her card on the home screen.
Color Customer::BackgroundColor(const std::string& name) const {
    const auto colors = screen.gameObject->GetComponentBelow<PersonColors>();
    const bool isNeutral = name == "background_default_1";
    return isNeutral && colors ? Lerp(colors->Person().ground, Color::White(), 0.2f) : Color::White();
}

void Customer::LoadDefaultPhotoBackground() {
    const auto theme = GameControl::I()->MakeupThemeIndex;
    const bool isDressup = GameControl::I()->IsFullBodyStep();
    if (theme) return LoadPhotoBackground(GameConsts::MakeupThemeBg.at(size_t(*theme)));
    if (ABTest::Get(&ABTestConfig::HalloweenDefaultBgOpen) == 1) return LoadPhotoBackground("background_default_3");
    if (ABTest::IsOpenCristmasActivity() && !isDressup) return LoadPhotoBackground("background_default_4");
    LoadPhotoBackground(isDressup ? "background_default_2" : "background_default_1");
}

} // namespace Velmira2::UI::MainMenu
