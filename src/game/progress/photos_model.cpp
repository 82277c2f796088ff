#include "game/progress/photos_model.h"

#include <algorithm>

namespace Velmira2 {

DEFINE_TYPE(PhotosModel)

namespace {

template <class Info>
void DeleteFirst(std::vector<Info>& list, std::string Info::*key, const std::deque<std::string>& names) {
    for (auto& name : names) {
        const auto found = std::ranges::find(list, name, key);
        if (found != list.end()) list.erase(found);
    }
}

} // namespace

void PhotosModel::Set_Photos_Dic(const std::string& name, int modelIndex) {
    record._photos_List.push_back({name, modelIndex});
    OnSave();
}

void PhotosModel::Set_Child_Photos_Dic(const std::string& name, int modelIndex) {
    record._photos_List.push_back({name, modelIndex, false, true});
    OnSave();
}

void PhotosModel::Set_Body_Photos_Dic(const std::string& bodyName) {
    record._bodyPhotos_List.push_back({bodyName});
    OnSave();
}

void PhotosModel::SetPhotoIsChristmas(const std::string& name) {
    bool isKnown = false;
    for (auto& photo : record._photos_List) {
        if (photo.name == name) isKnown = photo.isChritmasUp = true;
    }
    if (isKnown) OnSave();
}

void PhotosModel::DeleteOldPhotoData(std::deque<std::string> names) {
    DeleteFirst(record._photos_List, &PhotosInfo::name, names);
    OnSave();
}

void PhotosModel::DeleteOldBodyPhotoData(std::deque<std::string> names) {
    DeleteFirst(record._bodyPhotos_List, &BodyPhotosInfo::bodyName, names);
    OnSave();
}

} // namespace Velmira2
