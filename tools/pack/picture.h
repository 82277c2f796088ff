#pragma once
// Pixels in memory: premultiplied, four bytes each, row after row from the top.

#include <string>

namespace Pack {

struct Picture {
    int width = 0, height = 0;
    std::string pixels;

    Picture() = default;
    Picture(int width, int height) : width(width), height(height), pixels(size_t(width) * size_t(height) * 4, '\0') {}
    char* At(int x, int y) { return pixels.data() + (size_t(y) * size_t(width) + size_t(x)) * 4; }
    const char* At(int x, int y) const { return const_cast<Picture*>(this)->At(x, y); }
};

// A picture as it lies in the cache. Most runs need only its size.
struct PackedPicture {
    int width = 0, height = 0;
    std::string bytes;

    PackedPicture() = default;
    explicit PackedPicture(const Picture& picture);
    Picture Unpack() const;
};

struct Box {
    int x = 0, y = 0, width = 0, height = 0;
};

Box Visible(const Picture& picture); // what is not transparent
Picture Crop(const Picture& picture, Box box);
void Paste(Picture& onto, const Picture& picture, int x, int y);

} // namespace Pack
