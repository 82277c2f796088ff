#include "game/play/game_helper.h"

#include "engine/motion/tween.h"
#include "game/play/game_control.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/audio/ui_audio_manager.h"
#include "presentation/screens/ui_module.h"
#include "presentation/sdk/sdk_extension.h"
#include "sdk/tools/sdk_tool_manager.h"
#include "services/ads_manager.h"

namespace Velmira2 {

using namespace GameFrame;
using VexSDK::AdsManager;

// Switches

bool GameHelper::IsDesignMode() { return !SDKExtension::IsOpen(SDKOpenFunction::DesignMode); }
bool GameHelper::IsVideoReady() { return AdsManager::isVideoReady(); }
bool GameHelper::NoAds() { return AdsManager::Instance->IsOpenRemoveAds_Override(); }

void GameHelper::SetBannerVisibile(bool isVisible) {
    constexpr int BannerAtBottom = 1;
    if (isVisible && !NoAds())
        AdsManager::Instance->ShowBanner(BannerAtBottom, true);
    else
        AdsManager::Instance->HideBanner();
}

void GameHelper::Vibrate(int64_t milliseconds, int amplitude) {
    VexSDK::SDKToolManager::Instance->VibrateStatic_Override(milliseconds, amplitude);
}

void GameHelper::StopAudioGroup(const std::vector<int>& ids) {
    for (int id : ids) UIAudioManager::Instance().StopParallelAudioByGUID(id);
}

// Names of pictures

namespace {

std::string TypeName(int materialType) {
    static const char* const names[] = {"",      "eye",   "eyeshadow", "eyeline", "eyelash",  "eyebrow", "lip",
                                        "hair",  "cloth", "headgear",  "earring", "necklace", "makeup",  "stickers",
                                        "cloth", "pants", "skirt",     "dress",   "shoe",     "bag",     "wings"};
    return materialType > 0 && materialType < int(std::size(names)) ? names[materialType] : "";
}

} // namespace

std::string GameHelper::GetMakeupMaterialIconByType(const MakeupItemConfig& item) {
    return Format("q0{0}_{1}_{2}", item.CharacterModelIndex, TypeName(item.MakeupMaterialType),
                  item.MakeupMaterialLocation);
}

std::string GameHelper::GetMakeupMaterialBigIconByType(const MakeupItemConfig& item) {
    return Format("{0}_{1}_{2}_big", item.CharacterModelIndex, TypeName(item.MakeupMaterialType),
                  item.MakeupMaterialLocation);
}

std::string GameHelper::GetMakeupMaterialFullBodyIconByType(const MakeupItemConfig& item) {
    return Format("com_{0}_{1}", TypeName(item.MakeupMaterialType), item.MakeupMaterialNum);
}

// Materials

MakeupMaterialType GameHelper::GetMakeupMaterialType(int bigProcess, int smallProcess) {
    using Type = MakeupMaterialType;
    static const std::map<std::pair<int, int>, Type> types{
        {{4, 1}, Type::EyeColor}, {{6, 1}, Type::Hair},     {{6, 2}, Type::Cloth},      {{7, 1}, Type::Headgear},
        {{7, 2}, Type::Earring},  {{7, 3}, Type::Necklace}, {{9, 1}, Type::FaceMakeup},
    };
    const auto found = types.find({bigProcess, smallProcess});
    return found == types.end() ? Type::None : found->second;
}

int GameHelper::GetMakeupProcessStep(int number) {
    constexpr int steps[] = {0, 2, 0, 0, 1, 1, 2, 3};
    return number > 0 && number < int(std::size(steps)) ? steps[number] : 0;
}

int GameHelper::GetMakeupMaterialItemIndexByType(MakeupMaterialType type) {
    return type <= MakeupMaterialType::Sticker ? GameControl::I()->look.worn[type] : 0;
}

// The saved look

namespace {

const MakeupMaterialBean* Chosen(MakeupMaterialType type, const MakeupModelProgress& progress) {
    const bool hasList = progress.presentMakeup && progress.presentMakeup->useMakeupMaterialList;
    return hasList ? progress.presentMakeup->useMakeupMaterialList->Find(int(type)) : nullptr;
}

} // namespace

int GameHelper::GetMakeupMaterialIndexByType(MakeupMaterialType type, const MakeupModelProgress& progress) {
    const auto* material = Chosen(type, progress);
    return material ? material->materialIndex : 0;
}

std::vector<StickersMaterialBean> GameHelper::GetMakeupMaterialListByType(MakeupMaterialType type,
                                                                          const MakeupModelProgress& progress) {
    const auto* material = Chosen(type, progress);
    return material && material->stickersMaterialList ? *material->stickersMaterialList
                                                      : std::vector<StickersMaterialBean>();
}

// Places

namespace {
Ptr<UIModule> Screens() { return GameFrameEntry::GetModule<UIModule>(); }
} // namespace

Vec2 GameHelper::ScreenPosToLocalPos(Ref<SceneObject> node, Vec2 screen) {
    return Screens()->UICamera->ScreenToLocal(*node, screen);
}

Vec2 GameHelper::WorldPosToLocalPos(Ref<SceneObject> node, Vec3 world) {
    return ScreenPosToLocalPos(node, Screens()->UICamera->WorldToScreen(world));
}

Vec3 GameHelper::ScreenPosToWorldPos(Vec2 screen) {
    return Screens()->UICamera->ScreenToWorld(screen, Screens()->canvas->Position().z);
}

Vec3 GameHelper::GetRelativePosToTransform(Ref<SceneObject> node, Ref<SceneObject> ancestor, Vec3 position,
                                           float factor) {
    for (auto parent = node->Parent(); parent; parent = parent->Parent()) {
        position = position * parent->LocalScale() + parent->LocalPosition() * factor;
        if (parent == ancestor) break;
    }
    return position;
}

Vec3 GameHelper::GetNodeTotalScale(Ref<SceneObject> node) {
    Vec3 total = Vec3::One();
    for (auto at = node; at; at = at->Parent()) {
        const Vec3 scale = at->LocalScale();
        total = {total.x / scale.x, total.y / scale.y, total.z / scale.z};
    }
    return total;
}

Vec3 GameHelper::CalculateCubicBezierPoint(float t, Vec3 from, Vec3 bend, Vec3 to) {
    const float rest = 1 - t;
    return from * (rest * rest) + bend * (2 * rest * t) + to * (t * t);
}

std::vector<Vec3> GameHelper::CalcBezierPath(Vec3 from, Vec3 to, float angleOffset, int count) {
    const float angle = std::atan2(to.y - from.y, to.x - from.x) + angleOffset;
    const float distance = std::hypot(to.x - from.x, to.y - from.y);
    const Vec3 bend{from.x + distance * std::cos(angle), from.y + distance * std::sin(angle), 0};
    std::vector<Vec3> path{from};
    for (int i = 1; i <= count; ++i)
        path.push_back(CalculateCubicBezierPoint(float(i) / float(count + 1), from, bend, to));
    path.push_back(to);
    return path;
}

bool GameHelper::IsPointInPolygon(Vec2 point, const std::vector<Vec2>& polygon) {
    bool isInside = false;
    for (size_t i = 0; i < polygon.size(); ++i) {
        const Vec2 a = polygon[i], b = polygon[(i + 1) % polygon.size()];
        // A ray to the right crosses the edge.
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y))
            isInside = !isInside;
    }
    return isInside;
}

// Nodes

void GameHelper::SetNodeVisible(Ref<SceneObject> node, bool isVisible, bool self, bool children) {
    if (self) node->SetActive(isVisible);
    for (int i = 0; children && i < node->ChildCount(); ++i) {
        if (const auto child = node->Child(i)) SetNodeVisible(child, isVisible, true, true);
    }
}

void GameHelper::SetNodeTransparency(Ref<SceneObject> node, float factor, bool recursive) {
    for (int i = 0; recursive && i < node->ChildCount(); ++i) {
        if (const auto child = node->Child(i)) SetNodeTransparency(child, factor, true);
    }
    for (auto& graphic : node->GetComponents<Graphic>()) graphic->color.a *= factor;
}

void GameHelper::TransformRoration360(Ref<SceneObject> node, float seconds) {
    Tweens::KillAll(node);
    Tweens::Rotate(node, {0, 0, -360}, seconds, Turn::Beyond360).SetEase(Ease::Linear).SetLoops(-1);
}

// The photo camera

Ref<Camera> GameHelper::PhotoCamera() {
    const auto object = SceneObject::Find("MakeupScreenshot");
    return object ? object->GetComponent<Camera>() : nullptr;
}

void GameHelper::PointPhotoCamera(Vec3 middle, float halfHeight) {
    const auto camera = PhotoCamera();
    if (!camera) return;
    camera->sceneObject->SetPosition(middle);
    camera->size = halfHeight;
}

void GameHelper::BindingPhotoTexture() {
    // All but the edges
    const int width = int(DesignScreenSize.width) * 8 / 10, height = int(DesignScreenSize.height) * 7 / 10;
    const auto camera = PhotoCamera();
    if (!camera) return;
    camera->target = New<RenderTarget>(width, height);
    camera->target->name = "photo";
}

Ptr<Texture> GameHelper::PhotoTextureOutput() {
    Pixels photo = PhotoCamera()->target->Read();
    for (auto& pixel : photo.data) pixel.a = 255;
    BindingPhotoTexture(); // a new one takes no memory before the next photo
    return New<Texture>(std::move(photo));
}

void GameHelper::SetUiCameraTexForFamily(Ref<SceneObject> frame) {
    const Vec3 middle = frame->Position();
    PointPhotoCamera(middle, frame->PointToWorld({0, frame->GetRect().Max().y, 0}).y - middle.y);
}
void GameHelper::SetUiCameraTexZero() { PointPhotoCamera({}); }

} // namespace Velmira2
