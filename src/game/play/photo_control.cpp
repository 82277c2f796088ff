#include "game/play/photo_control.h"

#include "engine/system/log.h"
#include "engine/system/time.h"
#include "engine/system/worker.h"
#include "engine/widgets/pointer.h"
#include "game/base/game_consts.h"
#include "game/play/game_control.h"
#include "game/play/game_helper.h"
#include "kernel/saving/file_manager.h"
#include "kernel/time/time_helper.h"

#include <algorithm>
#include <filesystem>

namespace Velmira2 {

using namespace GameFrame;

DEFINE_TYPE(PhotoControl)

namespace {

constexpr size_t KeptPhotos = 21;
constexpr int JpgQuality = 75;

// Only digits and ".jpg" is a photo; whatever else lies in the folder is none of ours.
bool IsPhoto(const std::string& name) {
    const size_t digits = name.find_first_not_of("0123456789");
    return digits != 0 && digits != std::string::npos && name.substr(digits) == ".jpg";
}

std::vector<std::string> PhotoFiles() {
    std::vector<std::string> names;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(PhotoConst::PhotoPath(), error)) {
        if (const std::string name = entry.path().filename().string(); IsPhoto(name)) names.push_back(name);
    }
    return names;
}

Pixels Half(const Pixels& whole) {
    Pixels half(whole.width / 2, whole.height / 2);
    for (int y = 0; y < half.height; ++y) {
        for (int x = 0; x < half.width; ++x) {
            const Pixel four[] = {whole.At(2 * x, 2 * y), whole.At(2 * x + 1, 2 * y), whole.At(2 * x, 2 * y + 1),
                                  whole.At(2 * x + 1, 2 * y + 1)};
            const auto mean = [&](uint8_t Pixel::*channel) {
                return uint8_t((four[0].*channel + four[1].*channel + four[2].*channel + four[3].*channel + 2) / 4);
            };
            half.At(x, y) = {mean(&Pixel::r), mean(&Pixel::g), mean(&Pixel::b), 255};
        }
    }
    return half;
}

// Made on a worker; a picture that can't be made is logged there, and absent.
Task<Ptr<Sprite>> MakeSprite(std::function<Pixels()> make) {
    const auto pixels = std::make_shared<Pixels>();
    const auto isDone = std::make_shared<bool>(false);
    Workers::Run([make, pixels] { *pixels = make(); }, [isDone] { return *isDone = true; });
    co_await Until([isDone] { return *isDone; });
    co_return pixels->width ? Sprite::Create(New<Texture>(std::move(*pixels))) : nullptr;
}

Pixels ReadPhoto(const std::string& name) {
    const auto bytes = FileManager::Instance().ReadFileBytes(PhotoConst::PhotoPath() + name);
    if (!bytes) throw std::runtime_error("the photo " + name + " can't be read");
    return Pixels::Decode(*bytes);
}

// As in the window, but without what the host shows above the game: an ad, or a question.
Pixels GamePicture(Camera& camera) {
    const Vec2 size = camera.PixelSize();
    const struct Window {
        Camera& camera;
        ~Window() { camera.target = nullptr; } // also when the picture can't be made
    } again{camera};
    camera.target = New<RenderTarget>(int(size.x), int(size.y));
    return camera.target->Read();
}

// What lies between the marks. A window that is smaller gives what it has.
Pixels CutOut(const Ref<SceneObject>& marks) {
    const auto camera = PointerCamera(*marks);
    const Pixels whole = GamePicture(*camera);
    const auto mark = [&](int index) { return camera->WorldToScreen(marks->Child(index)->Position()); };
    const Vec2 corner = mark(0), right = mark(1), low = mark(2);
    const int width = std::clamp(int(right.x - corner.x), 1, whole.width);
    const int height = std::clamp(int(corner.y - low.y), 1, whole.height);
    Pixels cut(width, height);
    const auto from = [](float middle, int size, int all) {
        return std::clamp(int(std::lround(middle)) - size / 2, 0, all - size);
    };
    const int left = from((corner.x + right.x) / 2, width, whole.width),
              bottom = from((corner.y + low.y) / 2, height, whole.height);
    for (int y = 0; y < height; ++y) std::copy_n(&whole.At(left, bottom + y), width, &cut.At(0, y));
    return cut;
}

// What the photo camera sees; absent, with a line in the log, when there is none.
Ptr<Texture> CameraPicture() {
    Ptr<Texture> picture;
    Guard("photo", [&] { picture = GameHelper::PhotoTextureOutput(); });
    return picture;
}

} // namespace

void PhotoControl::OnInit() {
    photosModel = DataManagerPool::Instance().GetModel<PhotosModel>();
    Guard("photos of earlier games", [&] {
        FileManager::Instance().CheckDirection(PhotoConst::PhotoPath());
        FileManager::Instance().CheckDirection(PhotoConst::NailPath());
        DeleteOldPhotos();
    });
}

// The oldest go: first those that no record knows, by the time in their names, then the others as their records stand.
void PhotoControl::DeleteOldPhotos() {
    const auto& records = photosModel->Get_Photos_List();
    const auto age = [&](const std::string& name) {
        const auto place = std::ranges::find(records, name, &PhotosInfo::name) - records.begin();
        const bool isKnown = place < std::ssize(records);
        return std::tuple(isKnown, isKnown ? place : 0, name.size(), name);
    };
    auto files = PhotoFiles();
    std::ranges::sort(files, {}, age);
    const std::deque<std::string> old(files.begin(), files.end() - std::min(files.size(), KeptPhotos));
    photosModel->DeleteOldPhotoData(old);
    for (auto& file : old) FileManager::Instance().DelFile(PhotoConst::PhotoPath() + file); // may be refused
}

Task<Ptr<Sprite>> PhotoControl::LoadSmallPhoto(std::string name) {
    const Ptr<PhotoControl> self(this);
    if (const auto known = _spriteDic.find(name); known != _spriteDic.end()) co_return known->second;
    const auto photo = co_await MakeSprite([name] { return Half(ReadPhoto(name)); });
    if (photo) _spriteDic.emplace(name, photo);
    if (_spriteDic.size() > KeptPhotos) _spriteDic.erase(_spriteDic.begin()->first);
    co_return photo;
}

Task<Ptr<Sprite>> PhotoControl::LoadWholePhoto(const std::string& name) const {
    return MakeSprite([name] { return ReadPhoto(name); });
}

// Lists

namespace {

std::vector<PhotosInfo> Where(const std::vector<PhotosInfo>& photos, bool PhotosInfo::*mark, bool isSet) {
    std::vector<PhotosInfo> found;
    std::ranges::copy_if(photos, std::back_inserter(found), [&](auto& photo) {
        return photo.*mark == isSet && FileManager::Instance().IsFileExists(PhotoConst::PhotoPath() + photo.name);
    });
    return found;
}

} // namespace

std::vector<PhotosInfo> PhotoControl::GetPhotoList() const {
    return Where(photosModel->Get_Photos_List(), &PhotosInfo::isChildrenUp, false);
}
std::vector<PhotosInfo> PhotoControl::GetChildrenPhotoList() const {
    return Where(photosModel->Get_Photos_List(), &PhotosInfo::isChildrenUp, true);
}
std::vector<PhotosInfo> PhotoControl::GetChristmasPhotoList() const {
    return Where(photosModel->Get_Photos_List(), &PhotosInfo::isChritmasUp, true);
}

// Taking a photo

Routine PhotoControl::ScreenShotTextureToGameOverUI(Action callback) {
    co_await EndOfFrame();
    if (callback) Guard("photo", callback);
    if (const auto picture = CameraPicture()) CurSprite = Sprite::Create(picture);
}

Routine PhotoControl::CaptureByRect(Action callback, bool isChild) {
    co_await EndOfFrame();
    if (callback) Guard("photo", callback);
    latest.clear(); // nobody saves or shares the one before
    if (const auto picture = CameraPicture()) Keep(picture->GetPixels(), isChild);
}

// Named by the clock, which starts anew on a device with a flat battery: the next number that is free.
std::string PhotoControl::NewName() const {
    const auto& records = photosModel->Get_Photos_List();
    for (int64_t time = TimeHelper::ToTimestampLong(Time::Local());; ++time) {
        const std::string name = std::to_string(time) + ".jpg";
        if (std::ranges::find(records, name, &PhotosInfo::name) == records.end() &&
            !FileManager::Instance().IsFileExists(PhotoConst::PhotoPath() + name))
            return name;
    }
}

std::string PhotoControl::NowMakeupPhotoPath() const { return latest.empty() ? "" : PhotoConst::PhotoPath() + latest; }

void PhotoControl::Keep(const Pixels& photo, bool isChild) {
    const std::string name = NewName();
    // The picture before the record that names it.
    if (!FileManager::Instance().SaveFileBytes(PhotoConst::PhotoPath() + name, photo.ToJpg(JpgQuality))) return;
    const int model = GameControl::I()->ModelIndex;
    if (isChild)
        photosModel->Set_Child_Photos_Dic(name, model);
    else
        photosModel->Set_Photos_Dic(name, model);
    latest = name;
}

Routine PhotoControl::CaptureByRect(Ref<SceneObject> marks, Action callback) {
    co_await EndOfFrame();
    latest.clear();
    Guard("photo of a hand", [&] {
        const Pixels photo = CutOut(marks);
        CurSprite = Sprite::Create(New<Texture>(photo));
        Keep(photo, false);
    });
    co_await Seconds(0.5);
    if (callback) callback();
}

// Nails

namespace {
std::string NailFile(const std::string& name) { return PhotoConst::NailPath() + name + ".png"; }
} // namespace

// A new texture of the same pixels: the painted one goes on changing.
bool PhotoControl::SaveManicureNailTexture2dToPng(const Ptr<Texture>& nail, const std::string& name) {
    const Pixels& pixels = nail->GetPixels();
    if (!FileManager::Instance().SaveFileBytes(NailFile(name), pixels.ToPng())) return false;
    _manicureNailTexture2DDic[name] = New<Texture>(pixels);
    return true;
}

bool PhotoControl::CopyManicureNail(const std::string& from, const std::string& to) {
    const auto nail = GetManicureNailTexture2D(from);
    const auto bytes = FileManager::Instance().ReadFileBytes(NailFile(from));
    if (!nail || !bytes) return nail && SaveManicureNailTexture2dToPng(nail, to);
    if (!FileManager::Instance().SaveFileBytes(NailFile(to), *bytes)) return false;
    _manicureNailTexture2DDic[to] = nail;
    return true;
}

Ptr<Texture> PhotoControl::GetManicureNailTexture2D(const std::string& name) {
    if (const auto known = _manicureNailTexture2DDic.find(name); known != _manicureNailTexture2DDic.end())
        return known->second;
    auto& nail = _manicureNailTexture2DDic[name];
    const auto bytes = FileManager::Instance().ReadFileBytes(NailFile(name));
    if (bytes) Guard("painted nail", [&] { nail = New<Texture>(Pixels::Decode(*bytes)); });
    return nail;
}

} // namespace Velmira2
