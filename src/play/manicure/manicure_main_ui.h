#pragma once
// The hand: a tap on a finger opens its nail for painting; finished nails are copied, baked, given rings and
// photographed.

#include "engine/motion/tween.h"
#include "play/manicure/manicure_game_event.h"
#include "play/manicure/manicure_ring_items.h"
#include "presentation/screens/base_ui.h"

namespace Velmira2::UI::MainMenu {

class ManicureMainUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(ManicureMainUI, GameFrame::BaseUI)
    void InitializeLater() override;
    void OpenLater() override;
    void CloseBefore() override;
    void Dispose() override;
    void ShowHand(bool isShown); // nothing of it is drawn below the painting screen

private:
    enum class Phase { Editing, Baking, Baked, Rings, Praise, Photo };
    void Enter(Phase next); // what is to be seen and touched follows from it
    void SetFingersCanTouch(bool can);
    void BindButtons();
    void Listen(bool isListening);
    void LoadNailAndHandTextures();

    // Nails
    void ShowFinishedNail(const Args& arguments);
    void RebuildNailStickers(int finger);
    Ref<SceneObject> Layer(int finger, ManicureStickersType kind) const;
    void RefreshOvenAndCopyButtons();
    void OnClickFinger(const Args& arguments);
    void OnCloneManicureFinger(const Args& arguments);
    void CopyToAllFingers();

    // The oven, and the hand that points at its button
    void StartNailOven();
    Routine OvenCountdownRoutine();
    void ShowNailsOff();
    void RestoreNailEditing();
    void OnCheckFinishManicure(const Args&);
    void PlayOvenGuide();
    void PutOffOvenGuide(); // it begins anew when nothing happens for a while, and nothing lies above the hand
    void StopOvenGuide();

    // Rings
    void ShowRingStep();
    void WearRing(const ManicureItemConfig& row);
    Ref<SceneObject> RingLocation(int finger) const;
    Ref<SceneObject> FindFreeRingLocation() const;
    void RefreshRingStep();
    int FingerOf(Ref<SceneObject> ringLocation) const; // -1 for none
    void OnSelectManicureRing(const Args& arguments);
    void OnUpdateManicureRing(const Args& arguments);
    void FinishRingStep();

    // The photo
    void TakeHandPhoto();
    void CaptureHandPhoto();

    void GoHome();
    void OpenSetting();
    void OpenCopyTips();

    Phase phase = Phase::Editing;
    int lastFinishedFinger = 0, guideTimerId = -1;
    Sequence guideSequence;
    Vec3 ovenBaseHome, ovenHome;
    RoutineHandle ovenRoutine, praiseRoutine;
    std::vector<Ptr<ManicureRingItem>> ringItems;
    std::vector<Ptr<WearRingItem>> wornRings;
};

} // namespace Velmira2::UI::MainMenu
