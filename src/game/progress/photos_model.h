#pragma once
// The records of the photos, the oldest first. The pictures themselves lie in files, which PhotoControl keeps.

#include "game/base/saved_model.h"

#include <deque>

namespace Velmira2 {

struct PhotosInfo {
    std::string name; // of its file, which is its identity everywhere
    int modelIndex = 0;
    bool isChritmasUp = false; // sent in to the Christmas activity
    bool isChildrenUp = false; // of a family
    RECORD(PhotosInfo, name, modelIndex, isChritmasUp, isChildrenUp)
};
struct BodyPhotosInfo {
    std::string bodyName;
    RECORD(BodyPhotosInfo, bodyName)
};
struct GameData {
    int photos_Id = 0;
    std::vector<PhotosInfo> _photos_List;
    std::vector<BodyPhotosInfo> _bodyPhotos_List;
    RECORD(GameData, photos_Id, _photos_List, _bodyPhotos_List)
};

class PhotosModel : public SavedModel<GameData> {
public:
    SHARED_TYPE(PhotosModel, DataManagerBase)
    static std::vector<std::any> Attributes() { return SavedAs(ModelOrder::PhotosModel); }

    std::vector<PhotosInfo>& Get_Photos_List() { return record._photos_List; }
    std::vector<BodyPhotosInfo>& Get_Body_Photos_List() { return record._bodyPhotos_List; }
    int Photos_ID() { return record.photos_Id++; } // kept with the next save

    // Each saves.
    void Set_Photos_Dic(const std::string& name, int modelIndex);
    void Set_Child_Photos_Dic(const std::string& name, int modelIndex);
    void Set_Body_Photos_Dic(const std::string& bodyName);
    void SetPhotoIsChristmas(const std::string& name);
    // The first record of each name; names without one are passed over.
    void DeleteOldPhotoData(std::deque<std::string> names);
    void DeleteOldBodyPhotoData(std::deque<std::string> names);
};

} // namespace Velmira2
