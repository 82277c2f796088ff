#pragma once
// Small operations on scene objects and numbers that the framework and the game use everywhere.

#include "engine/scene/scene_object.h"

namespace Engine {
class Template;
}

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
int64_t Long(double value);
int64_t Long(const std::string& text);
float Float(double value);                // to hundredths
std::string Uid(const std::string& text); // behind the last "_"
void LogForMat(std::string_view format, const std::vector<std::string>& arguments);
inline void ResetShader(Ref<Object>) {} // a hook: called for every object made from an asset

} // namespace Utils

namespace ExtensionMethods {

void ResetTransformation(Ref<SceneObject> object);
// By scale: a hidden object stays active and keeps its room. Ends scale tweens on it.
void SetVisible(Ref<SceneObject> object, bool isVisible);
bool IsVisible(Ref<SceneObject> object);

} // namespace ExtensionMethods

namespace EngineExtension {

// SetPositionX, AddPositionX and so on: one coordinate, the others stay.
#define GF_COORDINATE(Place, Axis, axis)                                                                               \
    inline void Set##Place##Axis(Ref<SceneObject> object, float value) {                                               \
        Vec3 all = object->Place();                                                                                    \
        all.axis = value;                                                                                              \
        object->Set##Place(all);                                                                                       \
    }                                                                                                                  \
    inline void Add##Place##Axis(Ref<SceneObject> object, float delta) {                                               \
        Set##Place##Axis(object, object->Place().axis + delta);                                                        \
    }
#define GF_COORDINATES(Place) GF_COORDINATE(Place, X, x) GF_COORDINATE(Place, Y, y) GF_COORDINATE(Place, Z, z)
GF_COORDINATES(Position)
GF_COORDINATES(LocalPosition)
GF_COORDINATES(LocalScale)
#undef GF_COORDINATES
#undef GF_COORDINATE

Ref<Component> GetOrAddComponent(Ref<SceneObject> object, const Type& type);
inline bool InScene(Ref<SceneObject> object) { return !object->SceneName().empty(); }
// The ground plane's points
inline Vec2 ToVector2(Vec3 point) { return {point.x, point.z}; }
inline Vec3 ToVector3(Vec2 point, float height = 0) { return {point.x, height, point.y}; }
void LookAt2D(Ref<SceneObject> object, Vec2 point); // turned about the vertical axis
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
// Texts are UTF-8 already.
std::string GetStringFromBytes(const std::optional<std::string>& bytes); // throws without any
inline std::string GetBytesFromString(std::string text) { return text; }

} // namespace Utility::Converter

} // namespace GameFrame
