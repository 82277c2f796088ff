#include "atlas.h"

#include "parallel.h"
#include "webp.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>

namespace Pack {
namespace {

// The game makes each texel of a page's smallest copy from 4 x 4. Sprites begin at multiples of that and pages end
// there: so a sprite looks the same whatever lies beside it.
constexpr int Cell = 4;

int Cells(int length) { return (length + 2 * SpriteBorder + Cell - 1) / Cell; }

struct Page {
    struct Place {
        std::vector<size_t> sprites; // that share its picture
        int x, y;
    };
    int width = 0, height = 0;
    std::vector<Place> places;
};

// As many as fit on a page of that width. The others are left. What waits is measured in cells.
Page Fill(int width, std::vector<stbrp_rect>& waiting) {
    std::vector<stbrp_node> nodes(PageSize / Cell);
    stbrp_context context;
    stbrp_init_target(&context, width / Cell, PageSize / Cell, nodes.data(), width / Cell);
    stbrp_pack_rects(&context, waiting.data(), int(waiting.size()));
    Page page;
    for (const auto& cells : waiting) {
        if (!cells.was_packed) continue;
        page.places.push_back({{size_t(cells.id)}, cells.x * Cell + SpriteBorder, cells.y * Cell + SpriteBorder});
        page.width = std::max(page.width, (cells.x + cells.w) * Cell);
        page.height = std::max(page.height, (cells.y + cells.h) * Cell);
    }
    std::erase_if(waiting, [](const auto& cells) { return cells.was_packed; });
    return page;
}

// The smallest page that takes them all, else a full one.
Page FillBest(std::vector<stbrp_rect>& waiting) {
    constexpr int Step = 32;
    std::optional<Page> best;
    for (int width = Step; width <= PageSize; width += Step) {
        std::vector<stbrp_rect> left = waiting;
        Page page = Fill(width, left);
        if (left.empty() && (!best || page.width * page.height < best->width * best->height)) best = std::move(page);
    }
    if (!best) return Fill(PageSize, waiting);
    waiting.clear();
    return std::move(*best);
}

void JoinSmallGroups(std::vector<Sprite>& sprites) {
    constexpr int Small = PageSize * PageSize / 128;
    std::map<std::string, int> areas;
    for (auto& sprite : sprites) areas[sprite.group] += sprite.picture.width * sprite.picture.height;
    for (auto& sprite : sprites)
        if (!sprite.group.empty() && areas[sprite.group] < Small) sprite.group = "small";
}

// Sprites of one group that look the same lie in one place.
std::vector<Page> Arrange(const std::vector<Sprite>& sprites) {
    std::map<std::string, std::vector<stbrp_rect>> groups;
    std::map<std::tuple<std::string_view, int, std::string_view>, std::vector<size_t>> alike;
    auto likeIt = [&](size_t i) -> auto& {
        return alike[{sprites[i].group, sprites[i].picture.width, sprites[i].picture.bytes}];
    };
    for (size_t i = 0; i < sprites.size(); ++i) {
        const PackedPicture& picture = sprites[i].picture;
        if (likeIt(i).empty())
            groups[sprites[i].group].push_back({int(i), Cells(picture.width), Cells(picture.height), 0, 0, 0});
        likeIt(i).push_back(i);
    }
    std::vector<Page> pages;
    for (auto& [name, waiting] : groups)
        while (!waiting.empty()) pages.push_back(FillBest(waiting));
    for (Page& page : pages)
        for (auto& place : page.places) place.sprites = likeIt(place.sprites[0]);
    return pages;
}

// Where another sprite goes on, nothing may fade, not in the page's smaller copies either: the last pixels repeat
// through the space around.
void PasteSprite(Picture& page, const Sprite& sprite, int x, int y) {
    const Picture picture = sprite.picture.Unpack();
    Paste(page, picture, x, y);
    if (sprite.meets.empty()) return;
    const bool isLeft = sprite.meets == "left";
    const int from = isLeft ? -SpriteBorder : picture.width;
    const int to = isLeft ? 0 : Cells(picture.width) * Cell - SpriteBorder;
    for (int row = 0; row < picture.height; ++row)
        for (int column = from; column < to; ++column)
            std::copy_n(picture.At(isLeft ? 0 : picture.width - 1, row), 4, page.At(x + column, y + row));
}

std::string Draw(const Page& page, const std::vector<Sprite>& sprites, Cache& cache) {
    std::string madeFrom = fmt::format("{} {}", page.width, page.height);
    for (const auto& place : page.places) {
        const Sprite& sprite = sprites[place.sprites[0]];
        madeFrom += fmt::format(" {} {} {} {}", place.x, place.y, sprite.picture.width, sprite.meets);
        madeFrom += sprite.picture.bytes;
    }
    return cache.Get("page", madeFrom, [&] {
        Picture image(page.width, page.height);
        for (const auto& place : page.places) PasteSprite(image, sprites[place.sprites[0]], place.x, place.y);
        return ToWebP(image);
    });
}

Sprite BuildSprite(const Element& written, Drawings& drawings) {
    Sprite sprite{NameOf(written)};
    if (written.Find("border")) sprite.border = Numbers(written, "border", 4);
    if (written.Find("pivot")) sprite.pivot = Numbers(written, "pivot", 2);
    if (written.Find("unit")) sprite.unit = Numbers(written, "unit", 1)[0];
    sprite.group = written.Get("page");
    Cut cut = Cut::From(written);
    cut.limit = LargestSprite;
    sprite.picture = drawings.Draw(cut, written.where).picture;
    return sprite;
}

} // namespace

Entries PackAtlas(const std::string& name, std::vector<Sprite> sprites, Cache& cache, const std::string& owner) {
    std::erase_if(sprites, [](const Sprite& sprite) { return sprite.picture.width == 0; });
    JoinSmallGroups(sprites);
    const std::vector<Page> pages = Arrange(sprites);
    std::vector<std::string> images(pages.size());
    InParallel(pages.size(), [&](size_t i) { images[i] = Draw(pages[i], sprites, cache); });

    Entries entries;
    nlohmann::ordered_json json = {{"pages", nlohmann::json::array()}, {"sprites", nlohmann::json::object()}};
    std::vector<nlohmann::ordered_json> records(sprites.size());
    for (size_t i = 0; i < pages.size(); ++i) {
        const std::string page =
            owner.empty() ? fmt::format("_{} {}.webp", name, i) : fmt::format("_{} {}.page.webp", owner, i);
        json["pages"].push_back(page);
        entries[page] = std::move(images[i]);
        for (const auto& place : pages[i].places) {
            const Sprite& first = sprites[place.sprites[0]];
            const int bottom = pages[i].height - place.y - first.picture.height;
            // The game draws one pixel more around a sprite. Where it meets another one, that is its own last one.
            const int left = place.x + (first.meets == "left"), width = first.picture.width - !first.meets.empty();
            for (size_t sprite : place.sprites)
                records[sprite] = {{"page", i},
                                   {"rect", {left, bottom, width, first.picture.height}},
                                   {"border", sprites[sprite].border},
                                   {"pivot", sprites[sprite].pivot},
                                   {"unit", sprites[sprite].unit}};
        }
    }
    for (size_t i = 0; i < sprites.size(); ++i) json["sprites"][sprites[i].name] = std::move(records[i]);
    entries[name + ".spriteatlas"] = json.dump();
    return entries;
}

void SharedSprites::Add(const std::string& atlas, Sprite sprite, const std::string& where) {
    std::lock_guard lock(mutex);
    const auto [known, isNew] = atlases[atlas].try_emplace(sprite.name, sprite);
    if (isNew) return;
    if (known->second.picture.bytes != sprite.picture.bytes)
        throw Refusal(where,
                      fmt::format("\"{}\" doesn't look the same on every figure: it can't be shared", sprite.name));
    known->second.group = std::min(known->second.group, sprite.group); // the same, whichever figure comes first
}

std::map<std::string, Entries> SharedSprites::Pack(Cache& cache) {
    std::map<std::string, Entries> packed;
    for (auto& [name, sprites] : atlases) {
        std::vector<Sprite> all;
        for (auto& [part, sprite] : sprites) all.push_back(std::move(sprite));
        packed[name] = PackAtlas(name, std::move(all), cache, name);
    }
    return packed;
}

Entries BuildAtlas(const Element& atlas, const std::string& name, Drawings& drawings, Cache& cache, Faults& faults) {
    std::vector<Sprite> sprites(atlas.children.size());
    InParallel(sprites.size(),
               [&](size_t i) { faults.Guard([&] { sprites[i] = BuildSprite(atlas.children[i], drawings); }); });
    return PackAtlas(name, std::move(sprites), cache, atlas.Get("packed") == "true" ? name : "");
}

} // namespace Pack
