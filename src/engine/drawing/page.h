#pragma once
// A picture that lies packed until something on it is shown: what a character can wear lies on many of them. Workers
// unpack it, and it goes again when nobody has shown it for a while.

#include "engine/drawing/texture.h"

#include <memory>

namespace Engine {

// What a worker makes of a picture's file, so that its upload doesn't hold up a frame.
struct UnpackedPicture {
    explicit UnpackedPicture(std::string_view file); // throws for a broken picture
    Pixels pixels;
    std::shared_ptr<void> memory; // to be let go right before the texture is made
};

class Page : public Texture {
public:
    static constexpr double KeptFor = 5; // seconds

    explicit Page(std::shared_ptr<const std::string> file); // throws when it is no picture
    ~Page() override;
    size_t Bytes() const override { return Texture::Bytes() + file->size(); }
    void Prepare() override;
    bool IsReady() const override { return !unpacking && (handle || !pixels.data.empty()); }

    // Waits for those that are on their way: for who reads a picture, which must be whole. False when there are none.
    static bool FinishAll();
    static void LetGoUnneeded(); // once a frame

private:
    struct Unpacking;
    void Unpack() const override;
    void TakePicture() const;

    std::shared_ptr<const std::string> file;
    mutable double neededAt = 0;
    mutable std::shared_ptr<Unpacking> unpacking; // until it is uploaded
};

} // namespace Engine
