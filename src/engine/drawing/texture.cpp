#include "engine/drawing/texture.h"

#include "engine/drawing/bound_framebuffer.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"

#include <atomic>
#include <fmt/format.h>
#include <map>

namespace Engine {

namespace {

// On the card colours are multiplied by their alpha: so a smoothed edge takes nothing from the transparent pixels
// beside it.
Pixel Multiplied(Pixel p) {
    auto by = [&](uint8_t c) { return uint8_t((c * p.a + 127) / 255); };
    return p.a == 255 ? p : Pixel{by(p.r), by(p.g), by(p.b), p.a};
}

Pixel Divided(Pixel p) {
    auto by = [&](uint8_t c) { return uint8_t(std::min(255, (c * 255 + p.a / 2) / p.a)); };
    return p.a == 255 || p.a == 0 ? p : Pixel{by(p.r), by(p.g), by(p.b), p.a};
}

// Smaller copies for what is drawn smaller. More would mix neighbours in an atlas.
constexpr int MostCopies = 2;

// Each pixel the mean of four.
std::vector<Pixel> Halved(const std::vector<Pixel>& from, int width, int height) {
    std::vector<Pixel> half;
    half.reserve(size_t(width / 2) * size_t(height / 2));
    for (int y = 0; y + 1 < height; y += 2) {
        const Pixel *low = &from[size_t(y) * width], *high = low + width;
        for (int x = 0; x + 1 < width; x += 2) {
            auto mean = [&](auto channel) {
                return uint8_t((low[x].*channel + low[x + 1].*channel + high[x].*channel + high[x + 1].*channel + 2) /
                               4);
            };
            half.push_back({mean(&Pixel::r), mean(&Pixel::g), mean(&Pixel::b), mean(&Pixel::a)});
        }
    }
    return half;
}

} // namespace

Texture::~Texture() { LetGo(); }

void Texture::LetGo() const {
    if (handle && Screen::IsOpen()) glDeleteTextures(1, &handle);
    handle = 0;
    pixels = {};
    pendingRows = 0;
}

uint64_t Texture::NewVersion() {
    static std::atomic<uint64_t> last = 0;
    return ++last;
}

void Texture::SetPixels(Pixels from) {
    version = NewVersion();
    if (from.width != width || from.height != height) LetGo();
    width = from.width;
    height = from.height;
    pixels = std::move(from);
    pendingRows = height;
}

void Texture::Update(const Pixels& whole, int x, int y, int w, int h) {
    if (whole.width != width || whole.height != height) {
        throw std::invalid_argument(fmt::format("a picture of {} x {} can't update a texture of {} x {}", whole.width,
                                                whole.height, width, height));
    }
    const int right = std::min(x + w, width), top = std::min(y + h, height);
    x = std::max(x, 0);
    y = std::max(y, 0);
    if (x >= right || y >= top) return;
    version = NewVersion();
    if (!pixels.data.empty()) {
        for (int row = y; row < top; ++row) std::copy_n(&whole.At(x, row), right - x, &pixels.At(x, row));
    } else if (!handle) {
        pixels = whole;
        pendingRows = height;
    }
    if (pendingRows > 0) pendingRows = height; // what is uploaded already may have changed
    if (!handle || pendingRows > 0) return;
    Upload(whole, x, y, right - x, top - y, 0);
    // Making the copies anew would cost more than a stroke: what is painted goes without.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
}

void Texture::Upload(const Pixels& from, int x, int y, int w, int h, int copies) const {
    glBindTexture(GL_TEXTURE_2D, handle);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // A few rows at a time: fresh memory for a whole picture costs more than all the rest. Four rows make one of the
    // smallest copy.
    const int step = std::max(1, (1 << 14) / w) * 4;
    for (int row = y; row < y + h; row += step) {
        int rows = std::min(step, y + h - row);
        if (isCoverage) {
            std::vector<uint8_t> part;
            for (int i = row; i < row + rows; ++i) {
                std::transform(&from.At(x, i), &from.At(x, i) + w, std::back_inserter(part),
                               [](Pixel p) { return p.r; });
            }
            glTexSubImage2D(GL_TEXTURE_2D, 0, x, row, w, rows, GL_RED, GL_UNSIGNED_BYTE, part.data());
            continue;
        }
        std::vector<Pixel> part(size_t(w) * rows);
        for (int i = 0; i < rows; ++i) {
            std::transform(&from.At(x, row + i), &from.At(x, row + i) + w, &part[size_t(i) * w], Multiplied);
        }
        for (int level = 0, width = w;; ++level) {
            if (width > 0 && rows > 0) {
                glTexSubImage2D(GL_TEXTURE_2D, level, x, row >> level, width, rows, GL_RGBA, GL_UNSIGNED_BYTE,
                                part.data());
            }
            if (level == copies) break;
            part = Halved(part, width, rows);
            width /= 2;
            rows /= 2;
        }
    }
}

size_t Texture::Bytes() const {
    size_t bytes = pixels.data.size() * sizeof(Pixel);
    for (int copy = 0; handle && copy <= Copies(); ++copy) {
        bytes += size_t(width >> copy) * size_t(height >> copy) * (isCoverage ? 1 : sizeof(Pixel));
    }
    return bytes;
}

int Texture::Copies() const { return isCoverage || isPlain || std::min(width, height) < 4 ? 0 : MostCopies; }

void Texture::Make() const {
    glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexStorage2D(GL_TEXTURE_2D, 1 + Copies(), isCoverage ? GL_R8 : GL_RGBA8, width, height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, Copies() ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    for (int channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
        if (isCoverage) glTexParameteri(GL_TEXTURE_2D, GLenum(channel), GL_RED);
    }
    isRepeatedNow = true; // as a new texture is
}

uint32_t Texture::Handle() const {
    if (!Screen::IsOpen() || width <= 0 || height <= 0) return 0;
    Unpack();
    while (UploadSome()) {}
    if (std::exchange(isRepeatedNow, isRepeated) != isRepeated) {
        glBindTexture(GL_TEXTURE_2D, handle);
        for (int axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) {
            glTexParameteri(GL_TEXTURE_2D, GLenum(axis), isRepeated ? GL_REPEAT : GL_CLAMP_TO_EDGE);
        }
    }
    return handle;
}

bool Texture::UploadSome() const {
    if (!Screen::IsOpen() || width <= 0 || height <= 0) return false;
    if (!handle) Make();
    if (pendingRows == 0) return false;
    constexpr int Some = 1 << 18;                                              // pixels
    const int rows = std::min(pendingRows, std::max(1, Some / width / 4) * 4); // whole ones of the smallest copy
    Upload(pixels, 0, height - pendingRows, width, rows, Copies());
    pendingRows -= rows;
    if (pendingRows == 0) pixels = {};
    return pendingRows > 0;
}

const Pixels& Texture::GetPixels() const {
    Unpack();
    if (pixels.data.empty()) pixels = ReadBack(0, 0, width, height);
    return pixels;
}

Pixels Texture::ReadRect(int x, int y, int w, int h) const {
    Pixels result(w, h);
    const int left = std::max(x, 0), low = std::max(y, 0), right = std::min(x + w, width),
              top = std::min(y + h, height);
    if (left >= right || low >= top) return result;
    Unpack();
    const bool isHere = !pixels.data.empty();
    const Pixels read = isHere ? Pixels() : ReadBack(left, low, right - left, top - low);
    for (int row = low; row < top; ++row) {
        const Pixel* from = isHere ? &pixels.At(left, row) : &read.At(0, row - low);
        std::copy_n(from, right - left, &result.At(left - x, row - y));
    }
    return result;
}

Pixels Texture::ReadBack(int x, int y, int w, int h) const {
    Pixels result(w, h);
    if (!handle || !Screen::IsOpen()) return result;
    GLuint reader = 0;
    glGenFramebuffers(1, &reader);
    const BoundFramebuffer bound(reader);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle, 0);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(x, y, w, h, GL_RGBA, GL_UNSIGNED_BYTE, result.data.data());
    glDeleteFramebuffers(1, &reader);
    std::transform(result.data.begin(), result.data.end(), result.data.begin(), Divided);
    return result;
}

// Render targets

// Whoever draws into a target clears it first, and one is drawn after the other: all of one size share theirs.
struct RenderTarget::Stencil {
    int width, height;
    GLuint buffer = 0;

    Stencil(int w, int h) : width(w), height(h) {
        glGenRenderbuffers(1, &buffer);
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, width, height);
    }
    ~Stencil() {
        if (Screen::IsOpen()) glDeleteRenderbuffers(1, &buffer);
    }
    size_t Bytes() const { return size_t(width) * size_t(height); }

    static std::shared_ptr<const Stencil> Of(int width, int height) {
        static auto& known = *new std::map<std::pair<int, int>, std::weak_ptr<const Stencil>>;
        auto& place = known[{width, height}];
        auto stencil = place.lock();
        if (!stencil) place = stencil = std::make_shared<const Stencil>(width, height);
        return stencil;
    }
};

RenderTarget::RenderTarget(int w, int h) {
    isPlain = true;
    width = w;
    height = h;
}

RenderTarget::~RenderTarget() { Seal(); }

void RenderTarget::Seal() const {
    if (framebuffer && Screen::IsOpen()) {
        glDeleteFramebuffers(1, &framebuffer);
        version = NewVersion();
    }
    framebuffer = 0;
    stencil = nullptr;
}

size_t RenderTarget::Bytes() const {
    return Texture::Bytes() + (stencil ? stencil->Bytes() / size_t(stencil.use_count()) : 0);
}

uint32_t RenderTarget::Framebuffer() const {
    if (framebuffer || !Handle()) return framebuffer;
    stencil = Stencil::Of(width, height);
    glGenFramebuffers(1, &framebuffer);
    const BoundFramebuffer bound(framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil->buffer);
    return framebuffer;
}

Pixels RenderTarget::Read() const {
    Camera::RenderInto(*this, true);
    return ReadBack(0, 0, width, height);
}

// Sprites

Ptr<Sprite> Sprite::Create(Ptr<Texture> texture, Rect rect, Vec2 pivot) {
    auto sprite = New<Sprite>();
    sprite->name = texture->name;
    sprite->texture = texture;
    sprite->rect = rect;
    sprite->pivot = pivot;
    return sprite;
}

Ptr<Sprite> Sprite::Create(Ptr<Texture> texture, Vec2 pivot) {
    const Rect whole{0, 0, float(texture->Width()), float(texture->Height())};
    return Create(std::move(texture), whole, pivot);
}

Rect Sprite::Uv() const {
    if (!texture || texture->Width() <= 0) return {0, 0, 1, 1};
    const float w = float(texture->Width()), h = float(texture->Height());
    return {rect.x / w, rect.y / h, rect.width / w, rect.height / h};
}

size_t SpriteAtlas::Bytes() const {
    size_t bytes = 0;
    for (auto& entry : sprites) bytes += 2 * (sizeof(entry) + entry.first.size()); // the map lists and finds them
    return bytes;
}

bool SpriteAtlas::IsInUse() const {
    return std::ranges::any_of(sprites, [](auto& entry) { return entry.second->IsShared(); });
}

Ptr<Sprite> SpriteAtlas::GetSprite(std::string_view name) const {
    auto found = sprites.find(std::string(name));
    return found == sprites.end() ? nullptr : found->second;
}

} // namespace Engine
