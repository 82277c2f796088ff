#pragma once
// Tools of the nail game: switches, its banner, names of its pictures, places on the screen, copies of textures.

#include "game/play/game_helper.h"
#include "game/progress/config_lookups.h"

namespace Velmira2::ManicureGameHelper {

// The same for every game
using GameHelper::DesignScreenSize, GameHelper::ReleasePlatform;
using GameHelper::IsDesignMode, GameHelper::IsVideoReady, GameHelper::NoAds;
using GameHelper::ScreenPosToLocalPos, GameHelper::ScreenPosToWorldPos, GameHelper::WorldPosToLocalPos;
using GameHelper::Vibrate, GameHelper::StopAudioGroup;

inline bool IsSupportPay = false;  // nothing here is sold for money
inline bool IsHaveVideoAds = true; // materials can be unlocked by a video
inline bool IsVideoAds() { return IsHaveVideoAds; }

// The ad, and the strip below it when the ad has a height.
void SetBannerVisibile(bool isVisible);
inline constexpr float BannerGap = 40; // to what stands above it

// What the material's number and ".png" follow; empty for what has no such picture.
std::string GetManicureItemIconName(ManicureType type);
std::string GetManicureItemTextureName(ManicureType type);

// What the camera on that object sees; the hand's photo needs none.
inline Ref<SceneObject> photoCameraObject;
inline void BindingPhotoTexture() {} // whoever sets the camera gives it its target
Ptr<Texture> PhotoTextureOutput();

Ptr<Texture> TextureToTexture2D(const Ptr<Texture>& texture); // a copy that stays as it is
// A piece of that size, so far from the texture's middle; nothing of it is clear.
Ptr<Texture> ScaleTexture2dCutOut(const Ptr<Texture>& texture, int width, int height, int offsetX, int offsetY);

} // namespace Velmira2::ManicureGameHelper
