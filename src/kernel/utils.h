#pragma once
// Small operations on scene objects and numbers that the framework and the game use everywhere.

#include "engine/template.h"
#include "kernel/game_frame_exception.h"
#include "kernel/text_form.h"

namespace GameFrame {

namespace Utils {

Ref<SceneObject> NewSceneObject(Ref<SceneObject> parent, const std::string& name);
Ref<SceneObject> AddChildByGUI(Ref<SceneObject> parent, const Ptr<Template>& layout);
// Keeps the local placement; with reset it stands at the parent's origin, unturned, at scale 1, in the parent's layer.
void SetParent(Ref<SceneObject> parent, Ref<SceneObject> child, bool reset);
Ref<SceneObject> Child(Ref<SceneObject> object, std::string_view path);
Ref<SceneObject> Peer(Ref<SceneObject> object, std::string_view name);
template <class T> Ref<T> FindInParents(Ref<SceneObject> object) {
    return object ? object->GetComponentAbove<T>() : Ref<T>();
}
void ClearChild(Ref<SceneObject> object);
bool IsClickOnUI();                 // of the first touch; false without one
float Random(float min, float max); // both included
int Random(int min, int maxExcluded);
int RandomId(int min, int maxExcluded, const std::vector<int>& excluded);
int Int(double value); // halves to even
int Int(const std::string& text);
float Float(double value);                // to hundredths
std::string Uid(const std::string& text); // behind the last "_"

} // namespace Utils

namespace ExtensionMethods {

void ResetTransformation(Ref<SceneObject> object);
// By scale: a hidden object stays active and keeps its room. Ends scale tweens on it.
void SetVisible(Ref<SceneObject> object, bool isVisible);
bool IsVisible(Ref<SceneObject> object);

} // namespace ExtensionMethods

namespace EngineExtension {

void SetPositionX(Ref<SceneObject> object, float value);
void SetPositionY(Ref<SceneObject> object, float value);
void SetLocalPositionX(Ref<SceneObject> object, float value);
void SetLocalPositionY(Ref<SceneObject> object, float value);
void SetLocalScaleX(Ref<SceneObject> object, float value);
void SetLocalScaleY(Ref<SceneObject> object, float value);
void SetLayerRecursively(Ref<SceneObject> object, int layer);

} // namespace EngineExtension

namespace Helper {
// A new object named like the component that it carries.
template <class T> Ref<T> CreateHelper() {
    return SceneObject::Create(std::string(T::TypeInfo().Name()))->template AddComponent<T>();
}
} // namespace Helper

namespace Utility::Converter {

inline float ScreenDpi = 0;
float GetInchesFromPixels(float pixels);
float GetCentimetersFromPixels(float pixels);
float GetPixelsFromInches(float inches);
float GetPixelsFromCentimeters(float centimeters);

} // namespace Utility::Converter

} // namespace GameFrame
