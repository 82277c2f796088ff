#include "engine/drawing/page.h"

#include "engine/system/application.h"
#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "engine/system/worker.h"

#include <atomic>

namespace Engine {

namespace {

// The software renderer takes a texture's memory from the heap and clears it. The first touch of fresh memory takes
// most of that time, which would hold up a frame: so a worker touches it, half as much again for the smaller copies,
// and it is given back when the texture is made.
std::shared_ptr<void> TouchedMemory(size_t bytes) {
    auto* block = static_cast<volatile char*>(std::malloc(bytes));
    for (size_t i = 0; block && i < bytes; i += 4096) block[i] = 0;
    return {const_cast<char*>(block), std::free};
}

auto& Pages() {
    static auto& all = *new std::vector<Page*>;
    return all;
}

const bool isPageInFrame = [] {
    InPhase(Phase::EndOfFrame, Page::LetGoUnneeded);
    return true;
}();

} // namespace

UnpackedPicture::UnpackedPicture(std::string_view file)
    : pixels(Pixels::Decode(file)), memory(TouchedMemory(pixels.data.size() * sizeof(Pixel) * 3 / 2)) {}

struct Page::Unpacking {
    std::optional<UnpackedPicture> picture;
    std::string fault;
    std::atomic<bool> isDone = false;

    void Run(const std::string& file) {
        try {
            picture.emplace(file);
        } catch (const std::exception& error) { fault = error.what(); }
        isDone = true;
        isDone.notify_all();
    }
};

Page::Page(std::shared_ptr<const std::string> packed) : file(std::move(packed)) {
    std::tie(width, height) = Pixels::SizeOf(*file);
    Pages().push_back(this);
}

Page::~Page() { std::erase(Pages(), this); }

void Page::Prepare() {
    neededAt = Time::Unscaled();
    if (unpacking || IsReady()) return;
    unpacking = std::make_shared<Unpacking>();
    auto upload = [self = Ref<Page>(this), work = unpacking] {
        if (!self || self->unpacking != work) return true; // gone, or needed at once
        if (self->pendingRows == 0) self->TakePicture();
        // The agent draws few frames: what it draws is uploaded then.
        if (!Application::Get().isAgent && self->UploadSome()) return false;
        self->unpacking = nullptr;
        return true;
    };
    Workers::Run([file = file, work = unpacking] { work->Run(*file); }, std::move(upload));
}

void Page::TakePicture() const {
    if (!unpacking->fault.empty()) Log::Error("page \"" + name + "\": " + unpacking->fault);
    pixels = unpacking->picture ? std::move(unpacking->picture->pixels) : Pixels(width, height);
    unpacking->picture.reset();
    pendingRows = height;
}

void Page::Unpack() const {
    neededAt = Time::Unscaled();
    if (IsReady()) return;
    if (unpacking) {
        unpacking->isDone.wait(false);
    } else {
        unpacking = std::make_shared<Unpacking>();
        unpacking->Run(*file);
    }
    if (pendingRows == 0) TakePicture();
    unpacking = nullptr;
}

bool Page::FinishAll() {
    bool wereAny = false;
    for (auto* page : Pages()) {
        if (!page->unpacking) continue;
        page->Unpack();
        wereAny = true;
    }
    return wereAny;
}

void Page::LetGoUnneeded() {
    for (auto* page : Pages()) {
        if (page->IsReady() && Time::Unscaled() > page->neededAt + KeptFor) page->LetGo();
    }
}

} // namespace Engine
