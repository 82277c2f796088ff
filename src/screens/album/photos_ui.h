#pragma once
// The album: the guests' photos on one tab, the families' on the other, the newest first; a tap shows one large.

#include "presentation/screens/base_ui.h"

namespace Velmira2 {
struct PhotosInfo;
}

namespace Velmira2::UI::MainMenu {

// A photo in the list. A tap sends "OPENPHOTO_DETAILED".
class Photo_Item : public GameFrame::BaseItem {
public:
    SHARED_TYPE(Photo_Item, GameFrame::BaseItem)
    void InitializeLater() override;
    void SetData(const std::string& photo);
    void StickIn(int place); // by hand: each a little askew, one after the other

private:
    void OnClick();
    std::string name;
};

class PhotosUI : public GameFrame::BaseUI {
public:
    SHARED_TYPE(PhotosUI, GameFrame::BaseUI)
    PhotosUI();
    void InitializeLater() override;
    void Dispose() override;

    std::vector<Ptr<Photo_Item>> Photo_Item_List; // of both tabs

private:
    void BuildList(const std::vector<PhotosInfo>& photos, const std::string& parent);
    void GrowFansAndLikes();
    void ShowTab(bool isFamily);
    void ShowFamily();
    void ShowLooks() { ShowTab(false); }
    void PointAtPhoto(bool isWanted);

    void OnOpenPhotoDetailed(const Args& arguments);
    void CloseDetail() { Get("Mask_Btn")->SetActive(false); }
    void Share();
    void Save();
    void GoHome();
    std::string DetailPath() const;

    std::string detailPhotoName;
    bool childrenListBuilt = false;
};

} // namespace Velmira2::UI::MainMenu
