// Picture files to pixels and back.

#include "engine/drawing/texture.h"

#include <csetjmp>
#include <cstdio>
#include <fmt/format.h>
#include <jerror.h>
#include <jpeglib.h> // before jerror.h
#include <png.h>
#include <webp/decode.h>

namespace Engine {

namespace {

constexpr int LargestSide = 4096; // a few bytes must not ask for all memory

void CheckSize(uint32_t width, uint32_t height) {
    if (width == 0 || height == 0 || width > LargestSide || height > LargestSide) {
        throw std::runtime_error(fmt::format("a picture can't have {} x {} pixels", width, height));
    }
}

struct Png {
    png_image image{};

    explicit Png(std::string_view file) : Png() {
        if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) Fail();
        image.format = PNG_FORMAT_RGBA;
        CheckSize(image.width, image.height);
    }
    Png(const Png&) = delete;
    ~Png() { png_image_free(&image); } // also when its making fails

    Pixels Read() {
        Pixels pixels(int(image.width), int(image.height));
        const int upwards = -int(image.width) * 4;
        if (!png_image_finish_read(&image, nullptr, pixels.data.data(), upwards, nullptr)) Fail();
        return pixels;
    }

private:
    Png() { image.version = PNG_IMAGE_VERSION; }
    [[noreturn]] void Fail() const { throw std::runtime_error(std::string("broken PNG: ") + image.message); }
};

// What the packer makes of a drawing: the same pixels as a PNG in two thirds of its bytes and a third of its time.
struct WebP {
    WebPDecoderConfig config{};

    explicit WebP(std::string_view file) {
        WebPInitDecoderConfig(&config);
        if (WebPGetFeatures(Bytes(file), file.size(), &config.input) != VP8_STATUS_OK)
            throw std::runtime_error("broken WebP");
        CheckSize(uint32_t(config.input.width), uint32_t(config.input.height));
    }

    Pixels Read(std::string_view file) {
        Pixels pixels(config.input.width, config.input.height);
        config.options.flip = 1; // our rows go upwards
        config.output.colorspace = MODE_RGBA;
        config.output.is_external_memory = 1;
        config.output.u.RGBA = {reinterpret_cast<uint8_t*>(pixels.data.data()), pixels.width * 4,
                                pixels.data.size() * sizeof(Pixel)};
        if (WebPDecode(Bytes(file), file.size(), &config) != VP8_STATUS_OK) throw std::runtime_error("broken WebP");
        return pixels;
    }

    static const uint8_t* Bytes(std::string_view file) { return reinterpret_cast<const uint8_t*>(file.data()); }
    static bool Is(std::string_view file) {
        return file.size() > 12 && file.starts_with("RIFF") && file.substr(8, 4) == "WEBP";
    }
};

struct JpegFault {
    jpeg_error_mgr manager;
    std::jmp_buf back;
    char text[JMSG_LENGTH_MAX];

    void Catch(j_common_ptr jpeg) {
        jpeg->err = jpeg_std_error(&manager);
        manager.error_exit = [](j_common_ptr failed) {
            auto* self = reinterpret_cast<JpegFault*>(failed->err);
            self->manager.format_message(failed, self->text);
            std::longjmp(self->back, 1);
        };
        manager.output_message = [](j_common_ptr) {}; // a warning; the picture is still one
    }
};

// The jumps out of the library pass none of our destructors: nothing is made between setjmp and them.
bool ReadJpeg(std::string_view file, Pixels& pixels, JpegFault& fault) {
    jpeg_decompress_struct jpeg{};
    fault.Catch(reinterpret_cast<j_common_ptr>(&jpeg));
    if (setjmp(fault.back)) {
        jpeg_destroy_decompress(&jpeg);
        return false;
    }
    jpeg_create_decompress(&jpeg);
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    jpeg_read_header(&jpeg, TRUE);
    if (jpeg.image_width > LargestSide || jpeg.image_height > LargestSide) {
        std::snprintf(fault.text, sizeof fault.text, "too large");
        jpeg_destroy_decompress(&jpeg);
        return false;
    }
    jpeg.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&jpeg);
    pixels.width = int(jpeg.output_width);
    pixels.height = int(jpeg.output_height);
    pixels.data.resize(size_t(pixels.width) * pixels.height);
    while (jpeg.output_scanline < jpeg.output_height) {
        auto* row = reinterpret_cast<JSAMPROW>(&pixels.At(0, pixels.height - 1 - int(jpeg.output_scanline)));
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_decompress(&jpeg);
    const bool isWhole = fault.manager.msg_code != JWRN_JPEG_EOF; // else the rest is grey
    if (!isWhole) std::snprintf(fault.text, sizeof fault.text, "cut off");
    jpeg_destroy_decompress(&jpeg);
    return isWhole;
}

bool WriteJpeg(const Pixels& pixels, int quality, unsigned char*& bytes, unsigned long& size, JpegFault& fault) {
    jpeg_compress_struct jpeg{};
    fault.Catch(reinterpret_cast<j_common_ptr>(&jpeg));
    if (setjmp(fault.back)) {
        jpeg_destroy_compress(&jpeg);
        return false;
    }
    jpeg_create_compress(&jpeg);
    jpeg_mem_dest(&jpeg, &bytes, &size);
    jpeg.image_width = unsigned(pixels.width);
    jpeg.image_height = unsigned(pixels.height);
    jpeg.input_components = 4;
    jpeg.in_color_space = JCS_EXT_RGBX;
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, quality, TRUE);
    jpeg_start_compress(&jpeg, TRUE);
    while (jpeg.next_scanline < jpeg.image_height) {
        const Pixel* from = &pixels.At(0, pixels.height - 1 - int(jpeg.next_scanline));
        auto* row = reinterpret_cast<JSAMPROW>(const_cast<Pixel*>(from));
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    return true;
}

} // namespace

Pixels Pixels::Decode(std::string_view file) {
    if (WebP::Is(file)) return WebP(file).Read(file);
    if (file.starts_with("\x89PNG")) return Png(file).Read();
    if (!file.starts_with("\xff\xd8")) throw std::runtime_error("neither a WebP, PNG nor JPG picture");
    Pixels pixels;
    JpegFault fault;
    if (!ReadJpeg(file, pixels, fault)) throw std::runtime_error(std::string("broken JPG: ") + fault.text);
    return pixels;
}

std::pair<int, int> Pixels::SizeOf(std::string_view file) {
    if (WebP::Is(file)) {
        const WebP head(file);
        return {head.config.input.width, head.config.input.height};
    }
    const Png head(file);
    return {int(head.image.width), int(head.image.height)};
}

std::string Pixels::ToPng() const {
    CheckSize(uint32_t(width), uint32_t(height));
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST; // a player waits for it: a quarter of the time, a fifth more bytes
    const int upwards = -width * 4;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, data.data(), upwards, nullptr)) {
        throw std::runtime_error(std::string("PNG: ") + image.message);
    }
    file.resize(size);
    return file;
}

std::string Pixels::ToJpg(int quality) const {
    CheckSize(uint32_t(width), uint32_t(height));
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    JpegFault fault;
    const bool isWritten = WriteJpeg(*this, quality, bytes, size, fault);
    std::string file(reinterpret_cast<char*>(bytes), isWritten ? size : 0);
    std::free(bytes);
    if (!isWritten) throw std::runtime_error(std::string("JPG: ") + fault.text);
    return file;
}

} // namespace Engine
