#pragma once
// Takes the photos that end every game, keeps the newest of them as files, and hands out their pictures.
//
//     UpdateManager::Instance()->StartRoutine(PhotoControl::I()->CaptureByRect(nullptr, false));

#include "engine/base/value.h"
#include "engine/drawing/texture.h"
#include "engine/scene/routine.h"
#include "game/progress/photos_model.h"
#include "kernel/modules/control_base.h"

namespace Velmira2 {

class PhotoControl : public GameFrame::ControlBase<PhotoControl> {
public:
    SHARED_TYPE(PhotoControl, GameFrame::IControl)
    void OnInit() override;
    void OnDispose() override { ForgetInstance(); }

    // The latest photo, for the result screens. Its name and path are empty when it couldn't be kept.
    Ptr<Sprite> CurSprite;
    const std::string& NowMakeupPhotoName() const { return latest; }
    std::string NowMakeupPhotoPath() const;
    // A photo's picture, absent when it can't be read: for a cell at half its size, which is a quarter of the memory,
    // and known until as many others as a start keeps have been read; for a large view the file's own.
    Task<Ptr<Sprite>> LoadSmallPhoto(std::string name);
    Task<Ptr<Sprite>> LoadWholePhoto(const std::string& name) const;
    OrderedMap<std::string, Ptr<Sprite>> _spriteDic; // the small ones, by file name

    // The photos whose files are there, the oldest first.
    std::vector<PhotosInfo> GetPhotoList() const; // without the families'
    std::vector<PhotosInfo> GetChildrenPhotoList() const;
    std::vector<PhotosInfo> GetChristmasPhotoList() const;
    std::vector<BodyPhotosInfo>& GetBodyPhotoList() const { return photosModel->Get_Body_Photos_List(); }

    // Painted nails, by the names that the nail game gives them. Each file is read when its nail is first asked for.
    // False when the picture could not be written: then the nail is as it was.
    bool SaveManicureNailTexture2dToPng(const Ptr<Texture>& nail, const std::string& name);
    bool CopyManicureNail(const std::string& from, const std::string& to);
    Ptr<Texture> GetManicureNailTexture2D(const std::string& name); // absent when there is none that can be read
    void ClearManicureNailTexture2DDic() { _manicureNailTexture2DDic.clear(); } // the files stay

    // At the end of the frame: the callback, for a flash, then CurSprite from the photo camera. Nothing is saved.
    Routine ScreenShotTextureToGameOverUI(Action callback);
    // At the end of the frame: the callback, then the camera's picture as a file with its record.
    Routine CaptureByRect(Action callback, bool isChild);
    // The same of a hand: what lies on the screen between the marks (upper left, right edge, lower edge). The callback
    // comes half a second later, whatever became of the picture.
    Routine CaptureByRect(Ref<SceneObject> marks, Action callback);

private:
    void DeleteOldPhotos();
    std::string NewName() const;
    void Keep(const Pixels& photo, bool isChild);

    std::unordered_map<std::string, Ptr<Texture>> _manicureNailTexture2DDic;
    Ptr<PhotosModel> photosModel;
    std::string latest;
};

} // namespace Velmira2
