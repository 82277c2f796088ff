#pragma once
// What the game control asks of the scratch-mask component of the scene.

#include "engine/drawing/graphic.h"

namespace Velmira2 {

enum class ScratchMode { Erase, Restore };

class ScratchSurface {
public:
    virtual ~ScratchSurface() = default;
    static inline Ref<ScratchSurface> Instance; // the scene's, which puts itself there
    virtual void SetBrushSize(float size) = 0;
    virtual void SetBrushCompleteRatio(float ratio) = 0;
    virtual void SetEraseTexture(Ptr<Texture> stamp) = 0;
    virtual void SetScratchMode(ScratchMode mode) = 0;
    virtual void SetScratchSurfaceSprite(Ref<SpriteRenderer> part) = 0;
    virtual void SetScratchSurfaceSpriteVisible(bool isVisible) = 0;
    virtual void SetScratchSurfaceSpriteSortingOrder(int order) = 0;
    virtual void ClearScratchCardSurface(bool isSilent) = 0;
    virtual void FillScratchCardSurface(bool isSilent) = 0;
    virtual bool FinishSurface() = 0; // the part is done: true once for each
};

} // namespace Velmira2
