#include "atlas.h"

#include "parallel.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>

namespace Pack {
namespace {

struct Page {
    int width = 0, height = 0;
    std::vector<stbrp_rect> places;
};

std::vector<Page> Arrange(const std::vector<Sprite>& sprites) {
    std::vector<stbrp_rect> waiting;
    for (size_t i = 0; i < sprites.size(); ++i)
        waiting.push_back({int(i), sprites[i].picture.width + 2 * kSpriteBorder,
                           sprites[i].picture.height + 2 * kSpriteBorder, 0, 0, 0});
    std::vector<Page> pages;
    while (!waiting.empty()) {
        std::vector<stbrp_node> nodes(kPageSize);
        stbrp_context context;
        stbrp_init_target(&context, kPageSize, kPageSize, nodes.data(), int(nodes.size()));
        stbrp_pack_rects(&context, waiting.data(), int(waiting.size()));
        Page page;
        std::vector<stbrp_rect> left;
        for (const auto& place : waiting) {
            if (!place.was_packed) {
                left.push_back(place);
                continue;
            }
            page.places.push_back(place);
            page.width = std::max(page.width, place.x + place.w);
            page.height = std::max(page.height, place.y + place.h);
        }
        pages.push_back(std::move(page));
        waiting = std::move(left);
    }
    return pages;
}

std::string Draw(const Page& page, const std::vector<Sprite>& sprites, Cache& cache) {
    std::string madeFrom;
    for (const auto& place : page.places)
        madeFrom += fmt::format("{} {} ", place.x, place.y) + sprites[size_t(place.id)].picture.bytes;
    return cache.Get("drawing", madeFrom, [&] {
        Picture image(page.width, page.height);
        for (const auto& place : page.places)
            Paste(image, sprites[size_t(place.id)].picture.Unpack(), place.x + kSpriteBorder, place.y + kSpriteBorder);
        return ToPng(image);
    });
}

Sprite BuildSprite(const Element& written, Drawings& drawings) {
    Sprite sprite{written.Need("name")};
    if (written.Find("border")) sprite.border = Numbers(written, "border", 4);
    if (written.Find("pivot")) sprite.pivot = Numbers(written, "pivot", 2);
    if (written.Find("unit")) sprite.unit = Numbers(written, "unit", 1)[0];
    Cut cut = Cut::From(written);
    cut.limit = kLargestSprite;
    sprite.picture = drawings.Draw(cut, written.where).picture;
    return sprite;
}

} // namespace

Entries PackAtlas(const std::string& name, std::vector<Sprite> sprites, Cache& cache) {
    std::erase_if(sprites, [](const Sprite& sprite) { return sprite.picture.width == 0; });
    const std::vector<Page> pages = Arrange(sprites);
    std::vector<std::string> images(pages.size());
    InParallel(pages.size(), [&](size_t i) { images[i] = Draw(pages[i], sprites, cache); });

    Entries entries;
    nlohmann::ordered_json json = {{"pages", nlohmann::json::array()}, {"sprites", nlohmann::json::object()}};
    std::vector<nlohmann::ordered_json> records(sprites.size());
    for (size_t i = 0; i < pages.size(); ++i) {
        const std::string page = fmt::format("_{}_{}.png", name, i);
        json["pages"].push_back(page);
        entries[page] = std::move(images[i]);
        for (const auto& place : pages[i].places) {
            const Sprite& sprite = sprites[size_t(place.id)];
            const int bottom = pages[i].height - place.y - kSpriteBorder - sprite.picture.height;
            records[size_t(place.id)] = {
                {"page", i},
                {"rect", {place.x + kSpriteBorder, bottom, sprite.picture.width, sprite.picture.height}},
                {"border", sprite.border},
                {"pivot", sprite.pivot},
                {"unit", sprite.unit}};
        }
    }
    for (size_t i = 0; i < sprites.size(); ++i) json["sprites"][sprites[i].name] = std::move(records[i]);
    entries[name + ".spriteatlas"] = json.dump();
    return entries;
}

Entries BuildAtlas(const Element& atlas, const std::string& name, Drawings& drawings, Cache& cache, Faults& faults) {
    std::vector<Sprite> sprites(atlas.children.size());
    InParallel(sprites.size(),
               [&](size_t i) { faults.Guard([&] { sprites[i] = BuildSprite(atlas.children[i], drawings); }); });
    return PackAtlas(name, std::move(sprites), cache);
}

} // namespace Pack
