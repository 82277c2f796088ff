#include "kernel/tools/utils.h"

#include "engine/base/numbers.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "engine/system/random.h"
#include "engine/widgets/input.h"
#include "kernel/services.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/game_frame_exception.h"

#include <numbers>

namespace GameFrame {

namespace Utils {

Ref<SceneObject> NewSceneObject(Ref<SceneObject> parent, const std::string& name) {
    auto object = SceneObject::Create(name);
    SetParent(parent, object, true);
    return object;
}

Ref<SceneObject> AddChildByGUI(Ref<SceneObject> parent, const Ptr<Template>& layout) {
    auto object = layout ? layout->Instantiate() : nullptr;
    SetParent(parent, object, true);
    return object;
}

void SetParent(Ref<SceneObject> parent, Ref<SceneObject> child, bool reset) {
    if (!parent || !child) return;
    child->SetParent(parent);
    if (!reset) return;
    child->SetLocalPosition({});
    child->SetLocalRotation({});
    child->SetLocalScale(Vec3::One());
    child->layer = parent->layer;
}

Ref<SceneObject> Child(Ref<SceneObject> object, std::string_view path) { return object->ChildAt(path); }
Ref<SceneObject> Peer(Ref<SceneObject> object, std::string_view name) { return object->Parent()->ChildAt(name); }

void ClearChild(Ref<SceneObject> object) {
    if (!object) return;
    for (int i = object->ChildCount() - 1; i >= 0; --i) SceneObject::Destroy(object->Child(i));
}

bool IsClickOnUI() {
    return !Input::Touches().empty() && Services::Presentation().IsPointerOverUI(Input::Touches()[0].position);
}

float Random(float min, float max) { return Engine::Random::Range(min, max); }
int Random(int min, int maxExcluded) { return Engine::Random::Range(min, maxExcluded); }

int RandomId(int min, int maxExcluded, const std::vector<int>& excluded) {
    int id;
    do id = Random(min, maxExcluded);
    while (std::find(excluded.begin(), excluded.end(), id) != excluded.end());
    return id;
}

namespace {
template <class T> T Parsed(const std::string& text) {
    if (const auto number = ToNumber<T>(text)) return *number;
    throw GameFrameException("This isn't a whole number: " + text);
}
} // namespace

int Int(double value) { return int(std::nearbyint(value)); }
int Int(const std::string& text) { return Parsed<int>(text); }
int64_t Long(double value) { return int64_t(std::nearbyint(value)); }
int64_t Long(const std::string& text) { return Parsed<int64_t>(text); }
float Float(double value) { return float(std::nearbyint(value * 100) / 100); }
std::string Uid(const std::string& text) { return text.substr(text.rfind('_') + 1); }
void LogForMat(std::string_view format, const std::vector<std::string>& arguments) {
    CLog::FrameworkLog(FormatText(format, arguments));
}

} // namespace Utils

namespace ExtensionMethods {

void ResetTransformation(Ref<SceneObject> object) {
    object->SetPosition({});
    object->SetLocalRotation({});
    object->SetLocalScale(Vec3::One());
}

void SetVisible(Ref<SceneObject> object, bool isVisible) {
    Tweens::KillScale(object);
    object->SetActive(true);
    object->SetLocalScale(isVisible ? Vec3::One() : Vec3());
}

bool IsVisible(Ref<SceneObject> object) { return object->LocalScale() != Vec3(); }

} // namespace ExtensionMethods

namespace EngineExtension {

Ref<Component> GetOrAddComponent(Ref<SceneObject> object, const Type& type) {
    for (auto& component : object->GetComponents<Component>()) {
        if (component->GetType().Is(type)) return component;
    }
    return object->AddComponent(type);
}

void LookAt2D(Ref<SceneObject> object, Vec2 point) {
    const Vec2 ahead = point - ToVector2(object->Position());
    if (ahead == Vec2()) return;
    object->SetRotation(Quat::AngleAxis(std::atan2(ahead.x, ahead.y) * 180 / std::numbers::pi_v<float>, {0, 1, 0}));
}

void SetLayerRecursively(Ref<SceneObject> object, int layer) {
    object->Visit([&](SceneObject& below) {
        below.layer = layer;
        return true;
    });
}

} // namespace EngineExtension

namespace Utility::Converter {

namespace {
float Dpi() {
    if (ScreenDpi <= 0) throw GameFrameException("You must set screen DPI first.");
    return ScreenDpi;
}
} // namespace

float GetInchesFromPixels(float pixels) { return pixels / Dpi(); }
float GetCentimetersFromPixels(float pixels) { return 2.54f * pixels / Dpi(); }
float GetPixelsFromInches(float inches) { return inches * Dpi(); }
float GetPixelsFromCentimeters(float centimeters) { return centimeters * Dpi() / 2.54f; }

std::string GetStringFromBytes(const std::optional<std::string>& bytes) {
    if (!bytes) throw GameFrameException("Bytes is invalid.");
    return *bytes;
}

} // namespace Utility::Converter

} // namespace GameFrame
