#include "canvas.h"

#include "files.h"

#include <cairo.h>
#include <cstring>
#include <fmt/format.h>
#include <librsvg/rsvg.h>
#include <sstream>

namespace Pack {
namespace {

[[noreturn]] void Refuse(const std::string& where, GError* error) {
    const std::string what = error ? error->message : "too large";
    g_clear_error(&error);
    throw Refusal(where, "cannot be drawn: " + what);
}

} // namespace

struct Canvas::Handle {
    RsvgHandle* svg;
    explicit Handle(RsvgHandle* svg) : svg(svg) {}
    ~Handle() { g_object_unref(svg); }
};

Canvas::Canvas(const pugi::xml_node& root, Region sheet, std::string where) : sheet(sheet), where(std::move(where)) {
    auto outer = document.append_child("svg");
    outer.append_attribute("xmlns") = "http://www.w3.org/2000/svg";
    for (const char* name : {"viewBox", "width", "height"}) outer.append_attribute(name);
    outer.append_attribute("preserveAspectRatio") = "none";
    auto inner = outer.append_copy(root);
    const std::pair<const char*, double> place[] = {
        {"x", sheet.x}, {"y", sheet.y}, {"width", sheet.width}, {"height", sheet.height}};
    for (const auto& [name, value] : place) {
        inner.remove_attribute(name);
        inner.append_attribute(name) = value;
    }
    inner.append_attribute("overflow") = "visible";
}

std::unique_ptr<Canvas::Handle> Canvas::Open(Region region, double width, double height) {
    auto outer = document.first_child();
    outer.attribute("viewBox") = fmt::format("{} {} {} {}", region.x, region.y, region.width, region.height).c_str();
    outer.attribute("width") = width;
    outer.attribute("height") = height;
    std::ostringstream text;
    document.save(text, "", pugi::format_raw | pugi::format_no_declaration);
    const std::string bytes = text.str();
    GError* error = nullptr;
    RsvgHandle* svg = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(bytes.data()), bytes.size(), &error);
    if (!svg) Refuse(where, error);
    return std::make_unique<Handle>(svg);
}

Region Canvas::Shapes() {
    // Shadows and layers don't change where the shapes are, but each would be drawn on a picture of the whole sheet.
    auto plain = document.first_child().append_child("style");
    plain.text() = "*{filter:none!important;mask:none!important;opacity:1!important;mix-blend-mode:normal!important}";
    const auto handle = Open(sheet, sheet.width, sheet.height);
    document.first_child().remove_child(plain);
    const RsvgRectangle port = {0, 0, sheet.width, sheet.height};
    RsvgRectangle ink = {}, logical = {};
    rsvg_handle_get_geometry_for_layer(handle->svg, nullptr, &port, &ink, &logical, nullptr);
    return {sheet.x + ink.x, sheet.y + ink.y, ink.width, ink.height};
}

Picture Canvas::Draw(Region region, int width, int height) {
    const auto handle = Open(region, width, height);
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
    cairo_t* cairo = cairo_create(surface);
    const RsvgRectangle port = {0, 0, double(width), double(height)};
    GError* error = nullptr;
    const bool isDrawn = rsvg_handle_render_document(handle->svg, cairo, &port, &error);
    cairo_destroy(cairo);
    cairo_surface_flush(surface);
    Picture picture;
    if (const unsigned char* pixels = cairo_image_surface_get_data(surface); pixels && isDrawn) {
        picture = Picture(width, height);
        const ptrdiff_t stride = cairo_image_surface_get_stride(surface);
        for (int y = 0; y < height; ++y) std::memcpy(picture.At(0, y), pixels + y * stride, size_t(width) * 4);
    }
    cairo_surface_destroy(surface);
    if (picture.width == 0) Refuse(where, error);
    return picture;
}

} // namespace Pack
