#include "drawing.h"

#include <algorithm>
#include <cairo.h>
#include <cmath>
#include <cstring>
#include <fmt/format.h>
#include <librsvg/rsvg.h>
#include <pugixml.hpp>
#include <sstream>
#include <unordered_map>
#include <unordered_set>
#include <zlib.h>

namespace Pack {
namespace {

constexpr double kShadow = 36; // how far a shadow mostly reaches beyond its shape

using Ids = std::unordered_map<std::string, pugi::xml_node>;

struct Region {
    double x = 0, y = 0, width = 0, height = 0;
};

bool IsNamed(const pugi::xml_node& node, std::string_view name) { return node.name() == name; }

// The ids that a text refers to: url(#id), or all of it when it is "#id".
std::vector<std::string> References(std::string_view text) {
    if (text.starts_with('#')) return {std::string(text.substr(1))};
    std::vector<std::string> ids;
    for (size_t at = 0; (at = text.find("url(", at)) != text.npos;) {
        const size_t hash = text.find_first_not_of("\"' ", at + 4), end = text.find_first_of("\"' )", hash);
        if (hash != text.npos && text[hash] == '#') ids.emplace_back(text.substr(hash + 1, end - hash - 1));
        at = hash;
    }
    return ids;
}

// One part of a drawing as a document of its own: the part, what stands above it, and what these refer to. Drawing
// that is much faster than hiding the rest, and a change elsewhere in the drawing leaves it as it is.
class Pruned {
public:
    Pruned(const pugi::xml_node& root, const Ids& ids, const pugi::xml_node& part) : ids(ids), part(part) {
        bool defined = false;
        for (auto above = part.parent(); above && above != root.parent(); above = above.parent()) {
            defined |= IsNamed(above, "defs") || IsNamed(above, "symbol");
            ancestors.insert(above.hash_value());
        }
        defined |= IsNamed(part, "symbol");
        const std::string id = part.attribute("id").value();
        if (defined) ancestors = {root.hash_value()}, Require(id);
        RequireFrom(part);
        for (auto above = part.parent(); above; above = above.parent()) RequireFromAttributes(above);
        for (const auto& style : root.select_nodes("//style")) {
            RequireFromText(style.node().text().get());
            HoldAbove(style.node());
        }
        this->part = defined ? pugi::xml_node() : part;
        Copy(root, document);
        if (defined) document.first_child().append_child("use").append_attribute("href") = ("#" + id).c_str();
    }

    pugi::xml_document document;

private:
    void Require(const std::string& id) {
        const auto found = ids.find(id);
        if (found == ids.end() || !required.insert(found->second.hash_value()).second) return;
        HoldAbove(found->second);
        RequireFrom(found->second);
    }
    void HoldAbove(const pugi::xml_node& node) {
        for (auto above = node.parent(); above; above = above.parent()) holders.insert(above.hash_value());
    }
    void RequireFromText(const char* text) {
        for (const auto& id : References(text)) Require(id);
    }
    void RequireFromAttributes(const pugi::xml_node& node) {
        for (const auto& attribute : node.attributes()) RequireFromText(attribute.value());
    }
    void RequireFrom(const pugi::xml_node& node) {
        RequireFromAttributes(node);
        for (const auto& child : node.children()) RequireFrom(child);
    }

    static void Show(pugi::xml_node node) {
        auto style = node.attribute("style") ? node.attribute("style") : node.append_attribute("style");
        style = (std::string(style.value()) + ";display:inline!important").c_str();
    }

    static pugi::xml_node Shallow(const pugi::xml_node& from, pugi::xml_node to) {
        auto copy = to.append_child(from.name());
        for (const auto& attribute : from.attributes()) copy.append_copy(attribute);
        return copy;
    }

    void Copy(const pugi::xml_node& from, pugi::xml_node to) {
        auto copy = Shallow(from, to);
        if (from.parent().type() != pugi::node_document) Show(copy);
        for (const auto& child : from.children()) {
            if (child == part)
                Show(copy.append_copy(child));
            else if (ancestors.contains(child.hash_value()))
                Copy(child, copy);
            else
                Define(child, copy);
        }
    }

    // What is only referred to must not be drawn where it stands.
    void Define(const pugi::xml_node& from, pugi::xml_node to) {
        const bool whole = required.contains(from.hash_value());
        if (IsNamed(from, "style")) {
            to.append_copy(from);
        } else if (whole || holders.contains(from.hash_value())) {
            if (!IsNamed(to, "defs") && !IsNamed(from, "defs")) to = to.append_child("defs");
            if (whole) {
                to.append_copy(from);
                return;
            }
            auto copy = Shallow(from, to);
            for (const auto& child : from.children()) Define(child, copy);
        }
    }

    const Ids& ids;
    pugi::xml_node part;
    std::unordered_set<size_t> ancestors, required, holders;
};

// Draws regions of one document.
class Canvas {
public:
    Canvas(const pugi::xml_node& root, Region sheet, const std::string& where) : where(where) {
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

    // Where the shapes are; filters may reach further.
    Region Shapes(Region sheet) {
        const Handle handle = Open(sheet, sheet.width, sheet.height);
        const RsvgRectangle port = {0, 0, sheet.width, sheet.height};
        RsvgRectangle ink = {}, logical = {};
        rsvg_handle_get_geometry_for_layer(handle.get(), nullptr, &port, &ink, &logical, nullptr);
        return {sheet.x + ink.x, sheet.y + ink.y, ink.width, ink.height};
    }

    Picture Draw(Region region, int width, int height) {
        const Handle handle = Open(region, width, height);
        cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
        cairo_t* cairo = cairo_create(surface);
        const RsvgRectangle port = {0, 0, double(width), double(height)};
        GError* error = nullptr;
        const bool drawn = rsvg_handle_render_document(handle.get(), cairo, &port, &error);
        cairo_destroy(cairo);
        cairo_surface_flush(surface);
        Picture picture(width, height);
        const unsigned char* pixels = cairo_image_surface_get_data(surface);
        for (int y = 0; pixels && y < height; ++y)
            std::memcpy(picture.At(0, y), pixels + ptrdiff_t(y) * cairo_image_surface_get_stride(surface), size_t(width) * 4);
        cairo_surface_destroy(surface);
        if (!drawn || !pixels) Refuse(error);
        return picture;
    }

private:
    struct Unref {
        void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
    };
    using Handle = std::unique_ptr<RsvgHandle, Unref>;

    Handle Open(Region region, double width, double height) {
        auto outer = document.first_child();
        outer.attribute("viewBox") =
            fmt::format("{} {} {} {}", region.x, region.y, region.width, region.height).c_str();
        outer.attribute("width") = width;
        outer.attribute("height") = height;
        std::ostringstream text;
        document.save(text, "", pugi::format_raw | pugi::format_no_declaration);
        const std::string svg = text.str();
        GError* error = nullptr;
        Handle handle(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
        if (!handle) Refuse(error);
        return handle;
    }

    [[noreturn]] void Refuse(GError* error) {
        const std::string what = error ? error->message : "too large";
        g_clear_error(&error);
        throw Refusal(where, "cannot be drawn: " + what);
    }

    pugi::xml_document document;
    const std::string& where;
};

struct Trimmed {
    Region region;
    Picture picture;
};

// Draws all that is visible, at `detail` pixels per unit, on the pixel grid that all parts of a drawing share.
Trimmed DrawTrimmed(Canvas& canvas, Region shapes, double detail) {
    for (double margin = kShadow;; margin *= 4) {
        const double left = std::floor((shapes.x - margin) * detail), top = std::floor((shapes.y - margin) * detail);
        const int width = int(std::ceil((shapes.x + shapes.width + margin) * detail) - left);
        const int height = int(std::ceil((shapes.y + shapes.height + margin) * detail) - top);
        const Picture picture = canvas.Draw({left / detail, top / detail, width / detail, height / detail}, width, height);
        const Box seen = Visible(picture);
        if (seen.width == 0) return {};
        const bool whole = seen.x > 0 && seen.y > 0 && seen.x + seen.width < width && seen.y + seen.height < height;
        if (whole || margin > 2000)
            return {{(left + seen.x) / detail, (top + seen.y) / detail, seen.width / detail, seen.height / detail},
                    Crop(picture, seen)};
    }
}

std::string Pack(const Piece& piece) {
    const auto& [picture, x, y, width, height] = piece;
    std::string packed = fmt::format("{} {} {} {} {} {}\n", picture.width, picture.height, x, y, width, height);
    const size_t head = packed.size();
    uLongf size = compressBound(picture.pixels.size());
    packed.resize(head + size);
    compress2(reinterpret_cast<Bytef*>(packed.data() + head), &size,
              reinterpret_cast<const Bytef*>(picture.pixels.data()), picture.pixels.size(), 1);
    packed.resize(head + size);
    return packed;
}

Piece Unpack(const std::string& packed) {
    std::istringstream head(packed.substr(0, packed.find('\n')));
    int width = 0, height = 0;
    Piece piece;
    head >> width >> height >> piece.x >> piece.y >> piece.width >> piece.height;
    piece.picture = Picture(width, height);
    const size_t at = packed.find('\n') + 1;
    uLongf size = piece.picture.pixels.size();
    uncompress(reinterpret_cast<Bytef*>(piece.picture.pixels.data()), &size,
               reinterpret_cast<const Bytef*>(packed.data() + at), packed.size() - at);
    return piece;
}

} // namespace

Cut Cut::From(const Element& element) {
    Cut cut{element.Need("drawing"), element.Get("look"), element.Get("part")};
    if (element.Find("detail")) cut.detail = Numbers(element, "detail", 1)[0];
    cut.fit = element.Find("fit");
    if (const char* size = cut.fit ? "fit" : "size"; element.Find(size)) {
        const auto numbers = Numbers(element, size, 2);
        cut.width = int(numbers[0]);
        cut.height = int(numbers[1]);
        if (cut.width < 1 || cut.height < 1) throw Refusal(element.where, fmt::format("{} must be above 0", size));
    }
    if (cut.detail <= 0) throw Refusal(element.where, "detail must be above 0");
    return cut;
}

struct Drawings::Dressed {
    pugi::xml_document document;
    Ids ids;
    Region sheet;
};

std::shared_ptr<const Drawings::Dressed> Drawings::Dress(const std::string& drawing, const std::string& look,
                                                         const std::string& where) {
    std::lock_guard lock(mutex);
    auto& known = dressed[drawing + ' ' + look];
    if (known) return known;

    const fs::path file = art / (drawing + ".svg");
    if (!fs::exists(file)) throw Refusal(where, fmt::format("there is no drawing \"{}\"", drawing));
    const std::string text = ReadFile(file);
    auto made = std::make_shared<Dressed>();
    if (const auto result = made->document.load_string(text.c_str(), pugi::parse_default | pugi::parse_ws_pcdata); !result)
        throw Refusal(fmt::format("{}:{}", file.string(), LineAt(text, size_t(result.offset))), result.description());

    auto root = made->document.document_element();
    std::istringstream box(root.attribute("viewBox").value());
    if (!(box >> made->sheet.x >> made->sheet.y >> made->sheet.width >> made->sheet.height))
        throw Refusal(file.string(), "needs a viewBox");

    std::istringstream names(look);
    for (std::string name; names >> name;) {
        const fs::path css = art / "looks" / (name + ".css");
        if (!fs::exists(css)) throw Refusal(where, fmt::format("there is no look \"{}\"", name));
        root.append_child("style").text() = ReadFile(css).c_str();
    }
    for (const auto& node : root.select_nodes("//*[@id]"))
        made->ids.emplace(node.node().attribute("id").value(), node.node());
    for (const auto& image : root.select_nodes("//image"))
        for (const char* name : {"href", "xlink:href"})
            if (const std::string_view to = image.node().attribute(name).value(); !to.empty() && !to.starts_with("data:"))
                throw Refusal(file.string(), fmt::format("shows another file, \"{}\"", to));
    return known = made;
}

Piece Drawings::Draw(const Cut& cut, const std::string& where) {
    const auto source = Dress(cut.drawing, cut.look, where);
    const auto root = source->document.document_element();
    std::optional<Pruned> pruned;
    if (!cut.part.empty()) {
        const auto part = source->ids.find(cut.part);
        if (part == source->ids.end())
            throw Refusal(where, fmt::format("drawing \"{}\" has no part \"{}\"", cut.drawing, cut.part));
        pruned.emplace(root, source->ids, part->second);
    }
    const auto shown = pruned ? pruned->document.document_element() : root;

    std::ostringstream madeFrom;
    madeFrom << fmt::format("{} {} {} {} {}\n", cut.detail, cut.width, cut.height, cut.fit, cut.limit);
    shown.print(madeFrom, "", pugi::format_raw);
    return Unpack(cache.Get("drawing", madeFrom.str(), [&] {
        Canvas canvas(shown, source->sheet, where);
        const bool trim = pruned || cut.fit;
        Region region = source->sheet;
        double detail = cut.detail;
        Picture picture;
        if (trim) {
            const Region shapes = canvas.Shapes(region);
            Trimmed trimmed = DrawTrimmed(canvas, shapes, detail);
            while (!cut.width && std::max(trimmed.picture.width, trimmed.picture.height) > cut.limit) {
                detail *= (cut.limit - 1.0) / std::max(trimmed.picture.width, trimmed.picture.height);
                trimmed = DrawTrimmed(canvas, shapes, detail);
            }
            if (trimmed.picture.width == 0)
                throw Refusal(where, fmt::format("nothing of \"{}\" in drawing \"{}\" is visible", cut.part, cut.drawing));
            region = trimmed.region;
            picture = std::move(trimmed.picture);
        }
        if (cut.width || !trim) {
            double width = cut.width ? cut.width : region.width * detail;
            double height = cut.height ? cut.height : region.height * detail;
            const double smaller = std::min(1.0, cut.limit / std::max(width, height));
            width = std::max(1.0, std::round(width * smaller));
            height = std::max(1.0, std::round(height * smaller));
            if (cut.fit) { // widen what is shown to the proportions of the picture
                const double scale = std::min(width / region.width, height / region.height);
                const Region inner = region;
                region.width = width / scale;
                region.height = height / scale;
                region.x -= (region.width - inner.width) / 2;
                region.y -= (region.height - inner.height) / 2;
            }
            picture = canvas.Draw(region, int(width), int(height));
        }
        return Pack({std::move(picture), region.x, region.y, region.width, region.height});
    }));
}

} // namespace Pack
