#include "picture.h"

#include <algorithm>
#include <cstring>
#include <zlib.h>

namespace Pack {
namespace {

constexpr unsigned char Unseen = 2; // the last breath of a blurred shadow

unsigned char Alpha(const Picture& picture, int x, int y) { return static_cast<unsigned char>(picture.At(x, y)[3]); }

} // namespace

PackedPicture::PackedPicture(const Picture& picture) : width(picture.width), height(picture.height) {
    uLongf size = compressBound(picture.pixels.size());
    bytes.resize(size);
    compress2(reinterpret_cast<Bytef*>(bytes.data()), &size, reinterpret_cast<const Bytef*>(picture.pixels.data()),
              picture.pixels.size(), 1);
    bytes.resize(size);
}

Picture PackedPicture::Unpack() const {
    Picture picture(width, height);
    uLongf size = picture.pixels.size();
    uncompress(reinterpret_cast<Bytef*>(picture.pixels.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
               bytes.size());
    return picture;
}

Box Visible(const Picture& picture) {
    int left = picture.width, right = -1, top = picture.height, bottom = -1;
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            if (Alpha(picture, x, y) <= Unseen) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = y;
        }
    }
    return right < 0 ? Box{} : Box{left, top, right - left + 1, bottom - top + 1};
}

Picture Crop(const Picture& picture, Box box) {
    Picture part(box.width, box.height);
    for (int y = 0; y < box.height; ++y)
        std::memcpy(part.At(0, y), picture.At(box.x, box.y + y), size_t(box.width) * 4);
    return part;
}

void Paste(Picture& onto, const Picture& picture, int x, int y) {
    for (int row = 0; row < picture.height; ++row)
        std::memcpy(onto.At(x, y + row), picture.At(0, row), size_t(picture.width) * 4);
}

} // namespace Pack
