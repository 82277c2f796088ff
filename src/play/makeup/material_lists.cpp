#include "play/makeup/material_lists.h"

#include "engine/system/time.h"
#include "engine/widgets/layout_group.h"
#include "game/play/game_control.h"
#include "game/progress/config_lookups.h"
#include "play/makeup/main_ui.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

namespace {

using Material = MakeupMaterialType;

template <auto steps, auto choose> void To(MainUI& screen, MakeupItem& item) { ((screen.*steps).*choose)(item); }

struct Kind {
    Material type;
    const char* group; // of her parts
    void (*choose)(MainUI&, MakeupItem&);
};

constexpr Kind Kinds[] = {
    {Material::EyeColor, "eye", To<&MainUI::eyes, &EyeSteps::selectEyeColorMaterialItem>},
    {Material::EyeShadow, "eyeshadow", To<&MainUI::eyes, &EyeSteps::selectPaintedMaterialItem>},
    {Material::Eyeline, "eyeline", To<&MainUI::eyes, &EyeSteps::selectPaintedMaterialItem>},
    {Material::Eyelash, "eyelash", To<&MainUI::eyes, &EyeSteps::changeEyelashMaterialItem>},
    {Material::Eyebrow, "eyebrow", To<&MainUI::eyes, &EyeSteps::selectPaintedMaterialItem>},
    {Material::Lip, "lip", To<&MainUI::choices, &ChoiceSteps::selectLipMaterialItem>},
    {Material::Hair, "hair", To<&MainUI::choices, &ChoiceSteps::selectOrnamentMaterialItem>},
    {Material::Cloth, "cloth", To<&MainUI::dressUp, &DressUp::selectClothMaterialItem>},
    {Material::Headgear, "headgear", To<&MainUI::choices, &ChoiceSteps::selectOrnamentMaterialItem>},
    {Material::Earring, "earring", To<&MainUI::choices, &ChoiceSteps::selectOrnamentMaterialItem>},
    {Material::Necklace, "necklace", To<&MainUI::choices, &ChoiceSteps::selectOrnamentMaterialItem>},
    {Material::FaceMakeup, "makeup", To<&MainUI::faceMakeup, &FaceMakeupSteps::selectFaceMakeupMaterialItem>},
    {Material::Sticker, "stickers", To<&MainUI::faceMakeup, &FaceMakeupSteps::selectSticksMaterialItem>},
    {Material::FullBody_Cloth, "cloth_fullbody/cloth", To<&MainUI::dressUp, &DressUp::selectBodyMaterialItem>},
    {Material::FullBody_Pants, "cloth_fullbody/pants", To<&MainUI::dressUp, &DressUp::selectBodyMaterialItem>},
    {Material::FullBody_Kilt, "cloth_fullbody/kilt", To<&MainUI::dressUp, &DressUp::selectBodyMaterialItem>},
    {Material::FullBody_Dress, "cloth_fullbody/dress", To<&MainUI::dressUp, &DressUp::selectBodyMaterialItem>},
    {Material::FullBody_Shoe, "cloth_fullbody/shoe", To<&MainUI::dressUp, &DressUp::selectBodyMaterialItem>},
    {Material::FullBody_Bag, "cloth_fullbody/bag", To<&MainUI::dressUp, &DressUp::selectBodyMaterialItem>},
    {Material::FullBody_Wing, "cloth_fullbody/wing", To<&MainUI::dressUp, &DressUp::selectBodyMaterialItem>},
};

// "hair_3" and "eyelash_up_3_l" are of the material 3.
bool IsOf(std::string_view part, int makeupItemIndex) {
    const std::string number = "_" + std::to_string(makeupItemIndex);
    const size_t end = part.find(number) + number.size();
    return part.find(number) != part.npos && (end == part.size() || part[end] == '_');
}

Material StepMaterial() {
    const auto* row = GameControl::I()->CurMakeupStepParamConfig();
    return row ? Material(row->MakeupMaterialType) : Material::None;
}

bool IsDressingUp() {
    const auto& step = GameControl::I()->BigStep;
    return step && step->bigProcess == BigStepStruct::FullBodyClothes;
}

} // namespace

void MaterialLists::Bind() {
    screen.Get<ScrollView>("MakeupScrollView")->onValueChanged.Add([this](Vec2) {
        if (screen.Get("CellHint")->IsActive()) Invite();
    });
}

// The cells

void MaterialLists::ShowStepMaterialList() {
    HideMaterialCells();
    const auto type = StepMaterial();
    if (type == Material::None) return;
    FillCells(type);
    ScrollToStart();
    SetMakeupScrollViewVisible(true);
    const bool isDeadEnd = !IsDressingUp() && std::ranges::none_of(makeupItemList, &MakeupItem::IsFree);
    screen.controls.next.Show(isDeadEnd || GameControl::I()->CurMakeupStepParamConfig()->CanSkip, true);
    UpdateBtnBackOffVisible();
    ShowFrames(false);
}

void MaterialLists::BuildMaterialList() {
    HideMaterialCells();
    FillCells(StepMaterial());
    if (IsDressingUp()) GameControl::I()->ChangeFullbodyMakeupItemSelect();
}

void MaterialLists::HideMaterialCells() {
    for (auto* list : {&makeupItemList, &makeupNewItemList}) {
        for (auto& item : *list) item->gameObject->SetActive(false);
    }
}

void MaterialLists::FillCells(Material type) {
    const auto game = GameControl::I();
    const auto rows =
        MakeupItemConfigManager::Instance().GetMakeupItemConfigByMaterialType(game->ModelIndex, int(type));
    for (size_t place = 0; place < rows.size(); ++place) {
        if (place == makeupItemList.size()) AddCells();
        makeupItemList[place]->setMakeupItemConfig(*rows[place], type, int(place), false);
        makeupNewItemList[place]->setMakeupItemConfig(*rows[place], type, int(place), true);
    }
    const float width = screen.Get<LayoutGroup>("MakeupItemContent")->PreferredSize().x;
    const bool isLong = width > screen.Get("MakeupScrollView")->GetRect().width;
    for (auto* button : {"BtnScrollUp", "BtnScrollDown"}) screen.Get(button)->SetActive(isLong);
}

void MaterialLists::AddCells() {
    const auto add = [this](std::vector<Ptr<MakeupItem>>& list, const char* content) {
        list.push_back(New<MakeupItem>());
        list.back()->Instantiate(screen.Get("MakeupItem"), screen.Get(content));
        list.back()->onClick = [this](MakeupItem& item) { OnMakeupItemClick(item); };
    };
    add(makeupItemList, "MakeupItemContent");
    add(makeupNewItemList, "MakeupItemNewContent");
}

void MaterialLists::CheckUnlocks() {
    for (auto* list : {&makeupItemList, &makeupNewItemList}) {
        for (auto& item : *list) item->CheckUnlock();
    }
}

void MaterialLists::Dispose() {
    UIExtension::Dispose(makeupItemList);
    UIExtension::Dispose(makeupNewItemList);
}

void MaterialLists::OnMakeupItemClick(MakeupItem& item) {
    // A double tap is one tap: the second must not take off what the first has put on.
    const double pause = Time::Now() - std::exchange(tappedAt, Time::Now());
    if (item.makeupItemConfig == chosen && pause < BaseUI::DoubleTap) return;
    if (IsNewViewShown()) {
        SetMakeupNewScrollViewVisible(false);
        screen.IgnoreDoubleTap(screen.gameObject); // it must not work what slides under the finger
        const auto cell = makeupItemList[size_t(item.touchIndex)]->gameObject;
        screen.DoStartCoroutine(ScrollTo(screen.Get<ScrollView>("MakeupScrollView"), cell));
    }
    const auto game = GameControl::I();
    game->christmas.SetChristmasScore(game->BigStep->bigProcess, game->SmallStep->smallProcess, item.unlockType,
                                      item.isActivity);
    PutFramesOn(item.touchIndex);
    screen.DoStartCoroutine(Choose(Ptr<MakeupItem>(&item)));
}

// What she wears stays on until the pictures of the new one are there. The last tap counts.
Routine MaterialLists::Choose(Ptr<MakeupItem> item) {
    const auto& kind = *std::ranges::find(Kinds, item->makeupMaterialType, &Kind::type);
    const auto* material = chosen = item->makeupItemConfig;
    const int choice = ++choices;
    std::vector<Ref<SceneObject>> parts;
    const auto group = screen.customer.Part(kind.group);
    for (int i = 0; group && i < group->ChildCount(); ++i) {
        if (const auto part = group->Child(i); part && IsOf(part->name, item->makeupItemIndex)) parts.push_back(part);
    }
    for (auto& part : parts) PreparePictures(*part);
    const auto areReady = [parts] {
        return std::ranges::all_of(parts, [](auto& part) { return !part || ArePicturesReady(*part); });
    };
    if (!areReady()) co_await Until(areReady);
    const bool isOffered = item->makeupItemConfig == material && screen.Get("MakeupScrollView")->IsActive();
    if (choice != choices || !isOffered) co_return;
    kind.choose(screen, *item);
    const bool isOn = GameControl::I()->look.worn[kind.type] == item->makeupItemIndex;
    if (isOn) screen.customer.PutOn(kind.group);
    UpdateBtnBodyPreviewVisible();
}

// The frames around what is chosen

void MaterialLists::PutFramesOn(int place) {
    const auto put = [place](Ref<SceneObject> frame, std::vector<Ptr<MakeupItem>>& list) {
        if (place < 0 || place >= int(list.size())) return;
        frame->SetParent(list[size_t(place)]->gameObject);
        frame->SetLocalPosition({0, 5.55f, 0});
        frame->SetSiblingIndex(2); // above the picture, below the locks
    };
    put(screen.Get("MakeupItemSelect"), makeupItemList);
    put(screen.Get("MakeupItemNewSelect"), makeupNewItemList);
    ShowFrames(true);
}

void MaterialLists::ShowFrames(bool isShown) {
    for (auto* frame : {"MakeupItemSelect", "MakeupItemNewSelect"}) screen.Get(frame)->SetActive(isShown);
    Invite();
}

// The glove comes when the player has done nothing for a while: to a cell, and to Next once something is chosen.
void MaterialLists::Invite() {
    if (makeupItemList.size() < 2) return;
    const bool isChosen = screen.Get("MakeupItemSelect")->IsActive(), isSheetOpen = newView && newView->IsShown();
    const auto hint = screen.Get("CellHint");
    hint->SetActive(false);
    screen.controls.next.Invite(isChosen);
    if (isChosen || isSheetOpen) return;
    if (IsDressingUp() && screen.dressUp.Missing() != StepMaterial()) return; // it points at another kind
    hint->SetParent(CellToPointAt());
    hint->SetLocalPosition({});
    hint->SetActive(true);
    constexpr float LookFirst = 0.75f; // the round's last quarter
    hint->GetComponent<Animator>()->Play("ask", 0, LookFirst);
}

// The second one. Once the row was pushed along, what stands there now, or the nearest without a lock.
Ref<SceneObject> MaterialLists::CellToPointAt() const {
    const auto second = makeupItemList[1]->gameObject;
    const float pushed = -screen.Get<ScrollView>("MakeupScrollView")->content->AnchoredPosition().x;
    if (pushed <= 0) return second;
    const auto distance = [place = second->LocalPosition().x + pushed](const Ptr<MakeupItem>& item) {
        return item->IsFree() ? std::abs(item->gameObject->LocalPosition().x - place) : INFINITY;
    };
    return (*std::ranges::min_element(makeupItemList, {}, distance))->gameObject;
}

void MaterialLists::ChangeMakeupItemSelect(int makeupItemIndex, bool isShown) {
    ShowFrames(false);
    if (!isShown || makeupItemIndex <= 0) return;
    for (auto& item : makeupItemList) {
        if (item->gameObject->IsActive() && item->makeupItemIndex == makeupItemIndex) PutFramesOn(item->touchIndex);
    }
}

// The views

void MaterialLists::SetMakeupScrollViewVisible(bool isVisible) {
    screen.Get("MakeupScrollView")->SetActive(isVisible);
    // A tap on Next's glove is one on Next, but here it may lie over a cell.
    screen.Get("BtnNextStep")->ChildAt("Glove/Hand")->GetComponent<Image>()->raycast = !isVisible;
    if (!isVisible && newView) SetMakeupNewScrollViewVisible(false);
}

void MaterialLists::SetMakeupNewScrollViewVisible(bool isVisible) {
    if (!newView) {
        constexpr Pace pace{0.3f, 0.4f, Ease::Linear};
        newView.emplace(screen.Get("MakeupNewScrollView"), SlidingWidget::Edge::Bottom, pace);
    }
    newView->Show(isVisible, true);
    screen.controls.stepButtons.Show(!isVisible, true); // or they would look out from behind it
    Invite();
}

bool MaterialLists::IsNewViewShown() const { return screen.Get("MakeupNewScrollView")->IsActive(); }

void MaterialLists::ScrollToStart() {
    const auto view = screen.Get<ScrollView>("MakeupScrollView");
    view->StopMovement();
    view->content->SetAnchoredPosition({0, view->content->AnchoredPosition().y});
}

// The cell in the middle of the view, as far as the list reaches.
Routine MaterialLists::ScrollTo(Ref<ScrollView> view, Ref<SceneObject> cell) {
    co_await EndOfFrame(); // the cells are in their places by then
    const float width = view->sceneObject->GetRect().width;
    const float furthest = std::max(0.0f, view->content->GetRect().width - width);
    const float middle = cell->LocalPosition().x;
    view->content->SetAnchoredPosition(
        {-std::clamp(middle - width / 2, 0.0f, furthest), view->content->AnchoredPosition().y});
}

// Buttons that follow from the lists

// Back leads to a choice only.
void MaterialLists::UpdateBtnBackOffVisible() {
    const auto& step = *GameControl::I()->BigStep;
    const auto* previous = step.GetPreviousSmallStep();
    const auto* row = previous ? MakeupStepParamConfigManager::Instance().GetMakeupStepParamConfigByStep(
                                     step.bigProcess, previous->smallProcess)
                               : nullptr;
    screen.controls.back.Show(row && row->MakeupMaterialType > 0, true);
}

void MaterialLists::UpdateBtnBodyPreviewVisible() {
    if (!IsDressingUp()) return;
    screen.controls.bodyPreview.Show(screen.dressUp.Missing() == Material::None, true);
    screen.dressUp.PointAtMissing();
}

} // namespace Velmira2::UI::MainMenu
