#include "screens/looks/make_up_recommend_ui.h"

#include "game/base/button_clicks.h"
#include "game/base/game_consts.h"
#include "game/base/game_event.h"
#include "game/base/video_button.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "game/progress/config_lookups.h"
#include "kernel/events/msg_dispatcher.h"
#include "kernel/events/update_manager.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/text/text_form.h"
#include "presentation/lang/lang_module.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(MakeUpRecommendUI)
DEFINE_TYPE(Recommend_Item)

// One look

void Recommend_Item::InitializeLater() {
    ClickedItem::InitializeLater();
    UIExtension::AddClick(Get<Button>("Lock_Btn"), [this] {
        MsgDispatcher::SendMessage(GameEvent::Recommend_Lock_Start, {Ptr<Recommend_Item>(this)});
    });
    UIExtension::AddClick(Get<Button>("MaskImg"), [this] {
        PlayClickSound();
        MsgDispatcher::SendMessage(GameEvent::Recommend_Open, {photoName});
    });
}

void Recommend_Item::SetData(const CharacterModelConfig& row) {
    modelIndex = row.ModelIndex;
    photoName = "makeup_" + std::to_string(modelIndex);
    Get<Text>("Day_Txt")->text = Format(GameFrameEntry::GetModule<LangModule>()->Get("Main.Day"), row.ID);
    UIExtension::SetSprite(Get<Image>("Photo_S"), photoName, UIAtlasName::UIAtlas_RecommendMakeup);
    UpdateManager::Instance()->StartRoutine(SizePhoto());
    const bool isOpen =
        GameControl::I()->makeupModel->IsCharacterPreviewUnlock(modelIndex) || GameHelper::IsDesignMode();
    ShowLock(!isOpen && GameHelper::IsHaveVideoAds);
}

Routine Recommend_Item::SizePhoto() {
    co_await EndOfFrame();
    if (!IsDisposed()) Get<Image>("Photo_S")->SetNativeSize();
}

void Recommend_Item::SetImagePhoto() {
    UIExtension::SetSprite(Get<Image>("Photo_S"), photoName, UIAtlasName::UIAtlas_RecommendMakeup, true);
}

void Recommend_Item::CloseLockImg() {
    GameControl::I()->makeupModel->SetCharacterPreviewUnlock(modelIndex);
    ShowLock(false);
}

void Recommend_Item::ShowLock(bool isShown) {
    for (const char* part : {"Lock_Btn", "maoboli"}) Get(part)->SetActive(isShown);
}

// The gallery

MakeUpRecommendUI::MakeUpRecommendUI() {
    OpenAnim = EUIAnim::ScaleIn;
    CloseAnim = EUIAnim::ScaleOut;
}

void MakeUpRecommendUI::InitializeLater() {
    using Screen = MakeUpRecommendUI;
    static constexpr Click<Screen> clicks[] = {
        {"BtnClose", &Screen::Close},
        {"VideoBtnClose", &Screen::HideVideo},
        {"VideoBtnNo", &Screen::HideVideo},
        {"Mask_Btn", &Screen::HidePhoto},
        {"detailed_CloseBtn", &Screen::HidePhoto},
        {"Photo_Btn", &Screen::ShowFaces, false},
        {"BodyPhoto_Btn", &Screen::ShowBodies, false},
    };
    BindClicks(this, clicks);
    const auto video = Get<Tools::UIVideoBtn>("BtnVideo");
    video->AddVideoPlayCallBack([this](bool isWatched) { OnVideoPlayed(isWatched); });
    UIExtension::AddClick(video, PlayClickSound);
    MsgDispatcher::AddEventListener(GameEvent::Recommend_Lock_Start, On<&Screen::OnLockStart>(this));
    MsgDispatcher::AddEventListener(GameEvent::Recommend_Open, On<&Screen::OnOpenPhoto>(this));

    for (const auto& row : CharacterModelConfigManager::Instance().GetCharacterModelList(true)) {
        const auto item = New<Recommend_Item>();
        item->Instantiate(Get<UIOutlet>("Recommend_Item"), Get("Content"));
        item->SetData(*row);
        items.push_back(item);
    }
    const auto view = Get("ScrollView");
    view->SetOffsets(view->OffsetMin(), {view->OffsetMax().x, -375});
}

void MakeUpRecommendUI::Close() {
    Get("ImgMask")->SetActive(false);
    CloseSelf();
}

void MakeUpRecommendUI::ShowTab(bool isBody) {
    static constexpr Color chosen{118 / 255.0f, 166 / 255.0f, 249 / 255.0f, 1};
    static constexpr Color other{143 / 255.0f, 131 / 255.0f, 171 / 255.0f, 1};
    UIExtension::SetSprite(Get<Image>("PhotoBtnParent"), isBody ? "Photo_Btn_2" : "Photo_Btn_1",
                           UIAtlasName::UIAtlas_Photo);
    Get<Text>("Photo_Btn_Txt")->color = isBody ? other : chosen;
    Get<Text>("BodyPhoto_Btn_Txt")->color = isBody ? chosen : other;
}

void MakeUpRecommendUI::OnLockStart(const Args& arguments) {
    if (arguments.size() > 0) selectedItem = arguments.Get<Ptr<Recommend_Item>>(0);
    Get("Video_Parent")->SetActive(true);
}

void MakeUpRecommendUI::OnOpenPhoto(const Args& arguments) {
    if (arguments.size() == 0) return;
    UIExtension::SetSprite(Get<Image>("detailed_photo"), arguments.Get<std::string>(0),
                           UIAtlasName::UIAtlas_RecommendMakeup, true);
    Get("Mask_Btn")->SetActive(true);
}

void MakeUpRecommendUI::OnVideoPlayed(bool isWatched) {
    if (!isWatched) return;
    HideVideo();
    if (!selectedItem) return;
    selectedItem->SetImagePhoto();
    selectedItem->CloseLockImg();
}

void MakeUpRecommendUI::Dispose() {
    MsgDispatcher::RemoveEventListener(GameEvent::Recommend_Lock_Start, On<&MakeUpRecommendUI::OnLockStart>(this));
    MsgDispatcher::RemoveEventListener(GameEvent::Recommend_Open, On<&MakeUpRecommendUI::OnOpenPhoto>(this));
    selectedItem = nullptr;
    UIExtension::Dispose(items);
    BaseUI::Dispose();
}

} // namespace Velmira2::UI::MainMenu
