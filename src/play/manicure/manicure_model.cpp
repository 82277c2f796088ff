#include "play/manicure/manicure_model.h"

#include "game/progress/makeup_model.h"

#include <algorithm>

namespace Velmira2 {

DEFINE_TYPE(ManicureModel)

ManicureModelHandDataParams& ManicureModel::Hand(int modelIndex) {
    auto& hands = record.ManicureModelDataList;
    const size_t place = size_t(std::max(modelIndex, 1) - 1);
    if (hands.size() <= place) hands.resize(place + 1);
    auto& fingers = hands[place].manicureHandDataList;
    if (fingers.size() < Fingers) fingers.resize(Fingers);
    return hands[place];
}

void ManicureModel::AddMissingHands() {
    for (int modelIndex = 1; modelIndex <= Hands; ++modelIndex) Hand(modelIndex);
    OnSave();
}

void ManicureModel::OnInit() {
    SavedModel::OnInit();
    AddMissingHands();
}

void ManicureModel::CreateNewModelData() {
    record = {};
    AddMissingHands();
}

void ManicureModel::ResetTargetHandData(int modelIndex) {
    Hand(modelIndex).manicureHandDataList.assign(Fingers, {});
    OnSave();
}

std::vector<ManicureFingerDataParams>& ManicureModel::GetManicureFingerAllData() {
    return Hand(MakeupModel::ModelIndex).manicureHandDataList;
}

ManicureFingerDataParams& ManicureModel::GetManicureFingerData(int finger) {
    return GetManicureFingerAllData().at(size_t(finger));
}

const ManicureStickersDataParams* ManicureModel::GetPaintStickersData(int finger, const std::string& name) {
    const auto& pieces = GetManicureFingerData(finger).stickersDataList;
    const auto found = std::ranges::find(pieces, name, &ManicureStickersDataParams::stickerName);
    return found == pieces.end() ? nullptr : &*found;
}

void ManicureModel::CreatePaintRingData(int finger, const std::string& texturePath) {
    GetManicureFingerData(finger).ringData.texturePath = texturePath;
    OnSave();
}

void ManicureModel::SaveManicureNailData(int finger, const std::string& nailName, int nailForm,
                                         const std::vector<ManicureStickersDataParams>& pieces) {
    auto& data = GetManicureFingerData(finger);
    data.ManicureFingerNailName = nailName;
    data.NailFoamIndex = nailForm;
    data.stickersDataList = pieces;
    OnSave();
}

} // namespace Velmira2
