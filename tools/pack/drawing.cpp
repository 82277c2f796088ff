#include "drawing.h"

#include "canvas.h"
#include "part_document.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <sstream>

namespace Pack {
namespace {

constexpr double Shadow = 36; // how far a shadow mostly reaches beyond its shape

struct Trimmed {
    Region region;
    Picture picture;
};

// Draws all that is visible, at `detail` pixels per unit, on the pixel grid that all parts of a drawing share.
Trimmed DrawTrimmed(Canvas& canvas, Region shapes, double detail) {
    for (double margin = Shadow;; margin *= 4) {
        const double left = std::floor((shapes.x - margin) * detail), top = std::floor((shapes.y - margin) * detail);
        const int width = int(std::ceil((shapes.x + shapes.width + margin) * detail) - left);
        const int height = int(std::ceil((shapes.y + shapes.height + margin) * detail) - top);
        const Picture picture =
            canvas.Draw({left / detail, top / detail, width / detail, height / detail}, width, height);
        const Box seen = Visible(picture);
        if (seen.width == 0) return {};
        const bool whole = seen.x > 0 && seen.y > 0 && seen.x + seen.width < width && seen.y + seen.height < height;
        if (whole || margin > 2000)
            return {{(left + seen.x) / detail, (top + seen.y) / detail, seen.width / detail, seen.height / detail},
                    Crop(picture, seen)};
    }
}

// The region with transparent space at two sides, so that it has the proportions of the picture.
Region Widen(Region region, double width, double height) {
    const double scale = std::min(width / region.width, height / region.height);
    const double right = width / scale - region.width, down = height / scale - region.height;
    return {region.x - right / 2, region.y - down / 2, region.width + right, region.height + down};
}

// Cut from a slightly larger picture, so that light and shadow at its edges are those of shapes that go on beyond them.
Picture DrawWithin(Canvas& canvas, const Region& region, int width, int height) {
    constexpr int Beyond = 8;
    const double right = Beyond * region.width / width, down = Beyond * region.height / height;
    const Picture larger =
        canvas.Draw({region.x - right, region.y - down, region.width + 2 * right, region.height + 2 * down},
                    width + 2 * Beyond, height + 2 * Beyond);
    return Crop(larger, {Beyond, Beyond, width, height});
}

Piece DrawRegion(Canvas& canvas, const Cut& cut, Region region) {
    double width = cut.width ? cut.width : region.width * cut.detail;
    double height = cut.height ? cut.height : region.height * cut.detail;
    const double smaller = std::min(1.0, cut.limit / std::max(width, height));
    width = std::max(1.0, std::round(width * smaller));
    height = std::max(1.0, std::round(height * smaller));
    if (cut.fit) region = Widen(region, width, height);
    return {PackedPicture(DrawWithin(canvas, region, int(width), int(height))), region.x, region.y, region.width,
            region.height};
}

Piece DrawPart(Canvas& canvas, const Cut& cut, const std::string& where) {
    const Region shapes = canvas.Shapes();
    double detail = cut.detail;
    if (cut.width) // only to find its edges, about as exactly as they will be shown
        detail = std::clamp(std::min(cut.width / (shapes.width + 1), cut.height / (shapes.height + 1)), 0.1, 8.0);
    Trimmed part = DrawTrimmed(canvas, shapes, detail);
    while (!cut.width && std::max(part.picture.width, part.picture.height) > cut.limit) {
        detail *= (cut.limit - 1.0) / std::max(part.picture.width, part.picture.height);
        part = DrawTrimmed(canvas, shapes, detail);
    }
    if (part.picture.width == 0)
        throw Refusal(where, fmt::format("nothing of \"{}\" in drawing \"{}\" is visible", cut.part, cut.drawing));
    const Region& region = part.region;
    if (cut.width) return DrawRegion(canvas, cut, region);
    return {PackedPicture(part.picture), region.x, region.y, region.width, region.height};
}

std::string Write(const Piece& piece) {
    const auto& [picture, x, y, width, height] = piece;
    return fmt::format("{} {} {} {} {} {}\n", picture.width, picture.height, x, y, width, height) + picture.bytes;
}

Piece Read(const std::string& written) {
    const size_t end = written.find('\n');
    std::istringstream head(written.substr(0, end));
    Piece piece;
    head >> piece.picture.width >> piece.picture.height >> piece.x >> piece.y >> piece.width >> piece.height;
    piece.picture.bytes = written.substr(end + 1);
    return piece;
}

std::string TakeStyles(pugi::xml_node root) {
    std::string css;
    for (const auto& style : root.select_nodes("//style")) {
        css += style.node().text().get();
        style.parent().remove_child(style.node());
    }
    return css;
}

void RefuseOtherFiles(const pugi::xml_node& root, const std::string& where) {
    for (const auto& image : root.select_nodes("//image/@*[name()='href' or name()='xlink:href']"))
        if (const std::string to = image.attribute().value(); !to.starts_with("data:"))
            throw Refusal(where, fmt::format("the drawing shows another file, \"{}\"", to));
}

} // namespace

Cut Cut::From(const Element& element) {
    Cut cut{element.Need("drawing"), element.Get("look"), element.Get("part")};
    if (element.Find("detail")) cut.detail = Numbers(element, "detail", 1)[0];
    if (element.Find("view")) cut.view = Numbers(element, "view", 4);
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

struct Drawings::Dressed : Drawn {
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
    if (const auto result = made->document.load_string(text.c_str(), pugi::parse_default | pugi::parse_ws_pcdata);
        !result)
        throw Refusal(fmt::format("{}:{}", file.string(), LineAt(text, size_t(result.offset))), result.description());

    auto root = made->document.document_element();
    std::istringstream box(root.attribute("viewBox").value());
    if (!(box >> made->sheet.x >> made->sheet.y >> made->sheet.width >> made->sheet.height))
        throw Refusal(file.string(), "needs a viewBox");

    std::string css = TakeStyles(root);
    std::istringstream names(look);
    for (std::string name; names >> name;) {
        if (name.starts_with('#')) {
            css += fmt::format(".tint{{color:{}}}", name);
            continue;
        }
        const fs::path dress = art / "looks" / (name + ".css");
        if (!fs::exists(dress)) throw Refusal(where, fmt::format("there is no look \"{}\"", name));
        css += ReadFile(dress);
    }
    root.prepend_child("style").text() = css.c_str();
    made->styles = Stylesheet(css);
    for (const auto& node : root.select_nodes("//*[@id]"))
        made->ids.emplace(node.node().attribute("id").value(), node.node());
    return known = made;
}

Piece Drawings::Draw(const Cut& cut, const std::string& where) {
    const auto source = Dress(cut.drawing, cut.look, where);
    const auto root = source->document.document_element();
    std::optional<pugi::xml_document> pruned;
    if (!cut.part.empty()) {
        std::vector<pugi::xml_node> parts;
        std::istringstream names(cut.part);
        for (std::string name; names >> name;) {
            const auto part = source->ids.find(name);
            if (part == source->ids.end())
                throw Refusal(where, fmt::format("drawing \"{}\" has no part \"{}\"", cut.drawing, name));
            parts.push_back(part->second);
        }
        pruned = PartDocument(*source, parts);
    }
    const auto shown = pruned ? pruned->document_element() : root;

    RefuseOtherFiles(shown, where);

    std::ostringstream madeFrom;
    madeFrom << fmt::format("{} {} {} {} {} {}\n", cut.detail, cut.width, cut.height, cut.fit, cut.limit,
                            fmt::join(cut.view, ","));
    shown.print(madeFrom, "", pugi::format_raw);
    return Read(cache.Get("drawing", madeFrom.str(), [&] {
        Canvas canvas(shown, source->sheet, where);
        if (!cut.view.empty())
            return Write(DrawRegion(canvas, cut, {cut.view[0], cut.view[1], cut.view[2], cut.view[3]}));
        return Write(pruned || cut.fit ? DrawPart(canvas, cut, where) : DrawRegion(canvas, cut, source->sheet));
    }));
}

} // namespace Pack
