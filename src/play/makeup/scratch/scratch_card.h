#pragma once
// A picture under a mask that the finger rubs: away in one mode, into view in the other. And how far the player is.

#include "engine/base/delegate.h"
#include "engine/drawing/graphic.h"
#include "game/play/scratch_surface.h"
#include "play/makeup/scratch/scratch_mask.h"

namespace Velmira2 {

class ScratchCard : public Component {
public:
    enum class Quality { High = 1, Medium = 2, Low = 4 }; // pixels that share a texel of the mask, in each direction
    SHARED_TYPE(ScratchCard, Component, Surface, RenderTextureQuality, BrushScale)
    Ref<Drawable> Surface; // what is masked
    Quality RenderTextureQuality = Quality::Medium;
    Vec2 BrushScale{1, 1};
    Ptr<Texture> Brush;
    ScratchMode Mode = ScratchMode::Erase;

    void init(const Sprite& shown, float cutOff); // a new mask; what is less opaque doesn't count
    void ClearInstantly() { mask.Fill(false); }   // all is seen
    void FillInstantly() { mask.Fill(true); }
    void Fade(float amount) { mask.Fade(int(std::lround(255 * (Mode == ScratchMode::Erase ? amount : -amount)))); }
    void AutoScratch(Vec3 world); // the next point of a stroke; the tip's offset is added
    bool IsScratching() const { return isScratching; }
    Vec3 NearestOnPicture(Vec3 world) const; // from where the brush paints
    Vec3 NearestLeft(Vec3 world) const;      // where something is still to be painted
    const Ptr<Texture>& RenderTexture() { return mask.Picture(); }
    float Hidden() const { return mask.Coverage(); }

    void OnUpdate() override;
    void OnLateUpdate() override { mask.Picture(); }

private:
    void SetPointerPosition(Vec3 world);
    Vec2 BrushSize() const { return Vec2{float(Brush->Width()), float(Brush->Height())} * BrushScale; }
    Vec2 ToPicture(Vec3 world) const; // the picture's pixels
    Vec3 ToWorld(Vec2 pixel) const;

    ScratchMask mask;
    Vec2 textureSize, lineStart, lineEnd; // in the picture's pixels
    bool isStartNext = true;              // the end of the stroke that the next point moves
    bool isScratching = false, isAutomatic = false;
};

class EraseProgress : public Component {
public:
    SHARED_TYPE(EraseProgress, Component, Card)
    Ref<ScratchCard> Card;
    Listeners<float, bool> OnProgress, OnCompleted; // how much is hidden; silent: nobody has rubbed

    void ResetProgress() { isCompleted = false; } // it may complete again
    void UpdateProgress(bool isSilent);
    void SetCompleteRatio(float ratio) { completeRatio = ratio; }
    float CompleteRatio() const { return completeRatio; }
    float GetProgress() const { return progress; }
    void OnUpdate() override;

private:
    float progress = 0, completeRatio = 0.85f;
    bool isCompleted = false;
};

} // namespace Velmira2
