#pragma once
// Names of the nail game's pictures, and its banner.

#include "game/progress/config_lookups.h"

namespace Velmira2::ManicureGameHelper {

inline bool IsHaveVideoAds = true; // materials can be unlocked by a video
bool IsDesignMode();               // under review: nothing is locked

// The ad, and the strip below it when the ad has a height.
void SetBannerVisibile(bool isVisible);

// What the material's number and ".png" follow; empty for what has no such picture.
std::string GetManicureItemIconName(ManicureType type);
std::string GetManicureItemTextureName(ManicureType type);

} // namespace Velmira2::ManicureGameHelper
