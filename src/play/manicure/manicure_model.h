#pragma once
// What the nail game keeps of each character's hand: for each finger the name of its nail's picture, the form, the ring
// and the pieces on it.

#include "game/base/saved_model.h"

namespace Velmira2 {

// Saved records: the names are their JSON keys.
struct ManicureRingDataParams {
    std::string texturePath; // empty: no ring
    RECORD(ManicureRingDataParams, texturePath)
};
struct ManicureStickersDataParams {
    int type = 0;                   // ManicureStickersType
    int colorOfConfigSortIndex = 1; // of an own shape
    std::string texturePath, stickerName;
    float posX = 0, posY = 0, localScale = 0.5f;
    float localEulerAnglesZ = 0; // as the slider has it: 0 to 1, upright at 0.5
    RECORD(ManicureStickersDataParams, type, colorOfConfigSortIndex, texturePath, stickerName, posX, posY, localScale,
           localEulerAnglesZ)
};
struct ManicureFingerDataParams {
    std::string ManicureFingerNailName; // empty: never finished
    int NailFoamIndex = 1;
    ManicureRingDataParams ringData;
    std::vector<ManicureStickersDataParams> stickersDataList;
    RECORD(ManicureFingerDataParams, ManicureFingerNailName, NailFoamIndex, ringData, stickersDataList)
};
struct ManicureModelHandDataParams {
    std::vector<ManicureFingerDataParams> manicureHandDataList; // by ManicureFingerIndex
    RECORD(ManicureModelHandDataParams, manicureHandDataList)
};
struct ManicureModelDataParams {
    std::vector<ManicureModelHandDataParams> ManicureModelDataList; // of ModelIndex 1, 2, …
    RECORD(ManicureModelDataParams, ManicureModelDataList)
};

class ManicureModel : public SavedModel<ManicureModelDataParams> {
public:
    SHARED_TYPE(ManicureModel, DataManagerBase)
    static std::vector<std::any> Attributes() { return SavedAs(ModelOrder::ManicureModel); }
    static constexpr size_t Fingers = 5;
    static constexpr int Hands = 5; // of the characters; a further one gets hers when she is asked for

    void OnInit() override;
    void CreateNewModelData();                // forgets every hand
    void ResetTargetHandData(int modelIndex); // and this one
    // Of the character in play. A hand or finger that a stored record lacks is a new one.
    std::vector<ManicureFingerDataParams>& GetManicureFingerAllData();
    ManicureFingerDataParams& GetManicureFingerData(int finger);
    const ManicureStickersDataParams* GetPaintStickersData(int finger, const std::string& name);

    void CreatePaintRingData(int finger, const std::string& texturePath);
    void DeletePaintRingData(int finger) { CreatePaintRingData(finger, ""); }
    void SaveManicureNailData(int finger, const std::string& nailName, int nailForm,
                              const std::vector<ManicureStickersDataParams>& pieces);

private:
    void AddMissingHands();
    ManicureModelHandDataParams& Hand(int modelIndex);
};

} // namespace Velmira2
