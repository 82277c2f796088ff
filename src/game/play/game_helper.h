#pragma once
// Tools that the game's screens share: switches, names of pictures, places on the screen, the photo camera.

#include "engine/drawing/camera.h"
#include "engine/motion/animation.h"
#include "game/base/app_info.h"
#include "game/progress/makeup_model.h"
#include "game/tables/channel_model.h"

namespace Velmira2::GameHelper {

inline constexpr Rect DesignScreenSize{0, 0, 1080, 1920};
inline constexpr auto ReleasePlatform = GameFrame::APPInfo::releasePlatform;

// Switches
inline bool IsSupportPay = true;   // things can be bought
inline bool IsHaveVideoAds = true; // things can be unlocked by a video
inline bool IsVideoAds() { return IsHaveVideoAds; }
bool IsDesignMode(); // under review: nothing is locked
bool IsVideoReady();
bool NoAds(); // the player has bought them away
void SetBannerVisibile(bool isVisible);
using ABTest::GetABPackageKeyIndex;
void Vibrate(int64_t milliseconds, int amplitude);
void StopAudioGroup(const std::vector<int>& ids); // of looping sounds, as UIAudioManager gave them

// Names of an item's pictures
std::string GetMakeupMaterialIconByType(const MakeupItemConfig& item);
std::string GetMakeupMaterialBigIconByType(const MakeupItemConfig& item);
std::string GetMakeupMaterialFullBodyIconByType(const MakeupItemConfig& item);

// Known here for seven small steps; for all of them it stands in their MakeupStepParamConfig.
MakeupMaterialType GetMakeupMaterialType(int bigProcess, int smallProcess);
int GetMakeupProcessStep(int number); // 0 beyond 1 to 7
// What the character in play wears in that slot; clothes for the whole body count as none.
int GetMakeupMaterialItemIndexByType(MakeupMaterialType type);
// What was chosen in a character's saved look: 0, or no stickers, when nothing was
int GetMakeupMaterialIndexByType(MakeupMaterialType type, const MakeupModelProgress& progress);
std::vector<StickersMaterialBean> GetMakeupMaterialListByType(MakeupMaterialType type,
                                                              const MakeupModelProgress& progress);

// Appends the second to the first, which may be the same.
template <class T> std::vector<T>& ConcatList(std::vector<T>& first, std::vector<T> second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// Places on the screen, seen through the camera of the screens
Vec2 ScreenPosToLocalPos(Ref<SceneObject> node, Vec2 screen);
Vec2 WorldPosToLocalPos(Ref<SceneObject> node, Vec3 world);
Vec3 ScreenPosToWorldPos(Vec2 screen);
// A position in a node's parent, as seen from an ancestor. The factor scales the parents' own places.
Vec3 GetRelativePosToTransform(Ref<SceneObject> node, Ref<SceneObject> ancestor, Vec3 position, float factor);
Vec3 GetNodeTotalScale(Ref<SceneObject> node); // what undoes the scales of the node and all above
Vec3 CalculateCubicBezierPoint(float t, Vec3 from, Vec3 bend, Vec3 to); // t from 0 to 1
// A bow from one point to another over that many points between; the angle says how far it bends.
std::vector<Vec3> CalcBezierPath(Vec3 from, Vec3 to, float angleOffset, int count);
bool IsPointInPolygon(Vec2 point, const std::vector<Vec2>& polygon);

// Nodes
void SetNodeVisible(Ref<SceneObject> node, bool isVisible, bool self, bool children);
void SetNodeTransparency(Ref<SceneObject> node, float factor, bool recursive);
void TransformRoration360(Ref<SceneObject> node, float seconds); // round and round, until its tweens are killed
inline float GetAnimatorDurationByName(Ref<Animator> animator, const std::string& clip) {
    return animator->Length(clip);
}

// The camera of the photo sees the character and the background, never the screens. A scene may be without one.
Ref<Camera> PhotoCamera();
void PointPhotoCamera(Vec3 middle, float halfHeight = 5);
void BindingPhotoTexture();
Ptr<Texture> PhotoTextureOutput();
void SetUiCameraTexForFamily(Ref<SceneObject> frame); // the photo is what it holds
void SetUiCameraTexZero();

} // namespace Velmira2::GameHelper
