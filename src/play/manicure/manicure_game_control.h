#pragma once
// The nail game: which finger is painted, what becomes of a finished nail, copies and rings.

#include "engine/drawing/texture.h"
#include "engine/scene/routine.h"
#include "kernel/modules/control_base.h"
#include "play/manicure/manicure_game_event.h"
#include "play/manicure/manicure_model.h"

namespace Velmira2 {

namespace ManicureDefalutData {
inline constexpr int NailPaintLayerNum = 31; // of the nail's collider
inline constexpr Rect DrawRenderTextSize{0, 0, 432, 996};
inline constexpr int ManicureStickersMaxCount = 5; // pieces on a nail
} // namespace ManicureDefalutData
namespace ManicureAltasName {
inline constexpr const char* ManicureCommom = "ManicureCommom";
}
struct ManicureAudioParams {}; // none of its own: its sounds stand in AudioParams

class ManicureGameControl : public GameFrame::ControlBase<ManicureGameControl> {
public:
    SHARED_TYPE(ManicureGameControl, GameFrame::IControl)
    void OnInit() override;
    void OnDispose() override { ForgetInstance(); }

    // Behind the curtains, from wherever the child is, with the character in play
    void StartManicure();
    void GotoManicureMain();
    void GotoManicureDraw();

    int CurManicureFingerIndex = 0, CurSelectNailForm = 1; // what is painted
    void SetManicureFingerIndex(int finger);               // with the form that it has

    int GetSkinIndex() const;             // of the hand's and the nails' pictures
    std::string BareNail(int form) const; // the picture of an unpainted nail on that skin
    std::vector<ManicureFingerDataParams>& GetManicureFingerAllData() {
        return manicureModel->GetManicureFingerAllData();
    }
    ManicureFingerDataParams& GetManicureFingerData(int finger) { return manicureModel->GetManicureFingerData(finger); }
    // Absent for a finger without a finished nail, and for one whose picture is gone: both look and act unpainted.
    Ptr<Texture> GetManicureFingerNailTexture(int finger);
    bool HasNail(int finger) { return bool(GetManicureFingerNailTexture(finger)); }
    bool IsFirstPlay() const; // true once

    // Keeps a nail: its picture, then the record that names it.
    void FinishManicure(int finger, Ptr<Texture> painted, const std::vector<ManicureStickersDataParams>& pieces);
    void CopyManicureFingerData(int from, int to);
    void CopyAllManicureFingerData(int source); // one finger a frame

    // A piece on the nail that is painted; nothing when it has none of that name.
    const ManicureStickersDataParams* GetPaintStickersData(const std::string& name) {
        return manicureModel->GetPaintStickersData(CurManicureFingerIndex, name);
    }

    void CreatePaintRingData(int finger, const std::string& path) { manicureModel->CreatePaintRingData(finger, path); }
    void DeletePaintRingData(int finger) { manicureModel->DeletePaintRingData(finger); }
    void ClearTargetModelManicureData(int modelIndex) { manicureModel->ResetTargetHandData(modelIndex); }
    void CreateNewModelData();

private:
    std::string FreshNailName(int finger);
    static Routine PrepareNailsRoutine();
    static Routine CopyNailToAllFingersRoutine(int source);
    Ptr<ManicureModel> manicureModel;
};

} // namespace Velmira2
