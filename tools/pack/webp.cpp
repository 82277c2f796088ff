#include "webp.h"

#include <cstring>
#include <stdexcept>
#include <webp/encode.h>

namespace Pack {
namespace {

// A fiftieth of the bytes less would take more than twice as long.
constexpr int Effort = 2;
constexpr float Patience = 50;

// The colour as files hold it: not multiplied by its alpha.
uint32_t Plain(const char* pixel) {
    uint32_t argb;
    std::memcpy(&argb, pixel, sizeof argb);
    const uint32_t alpha = argb >> 24;
    if (alpha == 0) return 0;
    auto by = [&](int shift) { return ((argb >> shift & 255) * 255 + alpha / 2) / alpha << shift; };
    return alpha << 24 | by(16) | by(8) | by(0);
}

} // namespace

std::string ToWebP(const Picture& picture) {
    WebPConfig config;
    WebPConfigInit(&config);
    config.lossless = config.exact = 1;
    config.method = Effort;
    config.quality = Patience;
    WebPMemoryWriter writer;
    WebPMemoryWriterInit(&writer);
    WebPPicture image;
    WebPPictureInit(&image);
    image.use_argb = 1;
    image.width = picture.width;
    image.height = picture.height;
    image.writer = WebPMemoryWrite;
    image.custom_ptr = &writer;
    bool isWritten = WebPPictureAlloc(&image);
    for (int y = 0; isWritten && y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) image.argb[y * image.argb_stride + x] = Plain(picture.At(x, y));
    isWritten = isWritten && WebPEncode(&config, &image);
    std::string file(reinterpret_cast<const char*>(writer.mem), writer.size);
    WebPPictureFree(&image);
    WebPMemoryWriterClear(&writer);
    if (!isWritten) throw std::runtime_error("a picture could not be packed");
    return file;
}

} // namespace Pack
