#include "content.h"

#include "layout.h"
#include "parallel.h"
#include "resources/bundles/asset_path.h"
#include "sound.h"
#include "tables.h"
#include "webp.h"

#include <fmt/format.h>
#include <functional>
#include <nlohmann/json.hpp>

namespace Pack {
namespace {

namespace AssetPath = GameFrame::AssetPath;

// Every file with that extension below a folder, by its path below it without extension, in order.
std::vector<std::string> Files(const fs::path& folder, const char* extension) {
    std::vector<std::string> files;
    if (!fs::exists(folder)) return files;
    for (const auto& file : fs::recursive_directory_iterator(folder))
        if (file.path().extension() == extension)
            files.push_back(file.path().lexically_relative(folder).replace_extension());
    std::sort(files.begin(), files.end());
    return files;
}

std::string Stem(const std::string& path) { return path.substr(path.rfind('/') + 1); }

Element ReadXml(const fs::path& file, std::string_view root) {
    Element element = ParseXml(ReadFile(file), file.string());
    if (element.name != root) throw Refusal(element.where, fmt::format("<{}> was expected", root));
    return element;
}

class Builder {
public:
    Builder(const fs::path& folder, Cache& cache, Faults& faults)
        : folder(folder), cache(cache), faults(faults), drawings(folder / "art", cache), shelf(Shelve(folder)),
          builtinShelf(Shelve(folder / "builtin")) {
        ReadTextures();
        faults.Guard([&] { ReadTexts(folder / "tables/LanguageConfig.json"); });
        faults.Guard([&] { ReadProducts(folder / "plain/ProductConfigs.xml"); });
        for (const auto& file : Files(folder / "builtin/Materials", ".mat"))
            shelf.materials.insert("Materials/" + file);
        builtinShelf.materials = shelf.materials;
        builtinShelf.texts = shelf.texts;
    }

    Content Build() {
        Plan("atlases", ".xml", [this](auto& path) { return Atlas(path); });
        for (const auto& [path, texture] : textures) work.push_back([&] { Add(Texture(path, texture)); });
        Plan("layouts", ".xml", [this](auto& path) { return Screen(path); });
        Plan("scenes", ".xml", [this](auto& path) { return Scene(path); });
        Plan("audio", ".json", [this](auto& path) { return Sound(path); });
        work.push_back([this] { Add({"data/config.bundle", BuildTables(folder / "tables", shelf, faults)}); });
        PlanBuiltin();
        for (const auto& file : PlainFiles(folder)) content.plain[file] = ReadFile(folder / "plain" / file);
        InParallel(work.size(), [&](size_t i) { faults.Guard(work[i]); });
        for (auto& [name, entries] : shared.Pack(cache))
            Add({AssetPath::Bundle("uiatlas/" + name + ".spriteatlas"), std::move(entries)});
        std::sort(content.bundles.begin(), content.bundles.end(), [](auto& a, auto& b) { return a.name < b.name; });
        RefuseDoubles();
        return std::move(content);
    }

private:
    Shelf Shelve(const fs::path& from) {
        Shelf known;
        for (const auto& name : Files(from / "atlases", ".xml")) {
            faults.Guard([&] {
                auto& sprites = known.atlases[name];
                for (const auto& sprite : ReadXml(from / "atlases" / (name + ".xml"), "atlas").children)
                    if (!sprites.insert(sprite.Need("name")).second)
                        faults.Add(fmt::format("{}: sprite \"{}\" is there already", sprite.where, sprite.Get("name")));
            });
        }
        for (const auto& name : Files(from / "audio", ".json")) known.sounds.insert(name + ".ogg");
        return known;
    }

    // A file holds one texture, or those of the folder that has its name.
    void ReadTextures() {
        for (const auto& path : Files(folder / "textures", ".xml")) {
            faults.Guard([&] {
                const std::string file = folder / "textures" / (path + ".xml");
                Element root = ParseXml(ReadFile(file), file);
                if (root.name == "textures") {
                    for (auto& texture : root.children) textures[path + "/" + texture.Need("name")] = texture;
                } else if (root.name == "texture") {
                    textures[path] = std::move(root);
                } else {
                    throw Refusal(root.where, "<texture> or <textures> was expected");
                }
            });
        }
        for (const auto& [path, texture] : textures) shelf.textures.insert(path + ".png");
    }

    void ReadTexts(const fs::path& table) {
        if (!fs::exists(table)) return;
        const auto values = ParseJson(ReadFile(table), table).flatten();
        for (const auto& [path, value] : values.items())
            if (path.ends_with("/id") && value.is_string()) shelf.texts.insert(value);
    }

    void ReadProducts(const fs::path& file) {
        if (!fs::exists(file)) return;
        for (const auto& product : ReadXml(file, "Products").children) shelf.products.insert(product.Need("GameKey"));
    }

    // Names that differ only in their case give the same bundle.
    void RefuseDoubles() {
        auto same = [](const Bundle& a, const Bundle& b) { return a.name == b.name; };
        auto& bundles = content.bundles;
        for (auto at = bundles.begin(); (at = std::adjacent_find(at, bundles.end(), same)) != bundles.end(); ++at)
            faults.Add(fmt::format("{}: two files become this bundle", at->name));
        bundles.erase(std::unique(bundles.begin(), bundles.end(), same), bundles.end());
    }

    template <class Make> void Plan(const char* kind, const char* extension, const Make& make) {
        for (const auto& path : Files(folder / kind, extension))
            work.push_back([this, path, make] {
                if (Bundle bundle = make(path); !bundle.entries.empty()) Add(std::move(bundle));
            });
    }

    void Add(Bundle bundle) {
        std::lock_guard lock(mutex);
        content.bundles.push_back(std::move(bundle));
    }

    void AddBuiltin(const std::string& below, Entries entries) {
        std::lock_guard lock(mutex);
        for (auto& [name, bytes] : entries) content.builtin[below + name] = std::move(bytes);
    }

    Bundle Atlas(const std::string& path) {
        const Element atlas = ReadXml(folder / "atlases" / (path + ".xml"), "atlas");
        return {AssetPath::Bundle("uiatlas/" + path + ".spriteatlas"),
                BuildAtlas(atlas, Stem(path), drawings, cache, faults)};
    }

    Bundle Texture(const std::string& path, const Element& texture) {
        return {AssetPath::Bundle("textures/" + path + ".png"), {{Stem(path) + ".webp", WebP(texture)}}};
    }

    std::string WebP(const Element& texture) {
        const PackedPicture picture = drawings.Draw(Cut::From(texture), texture.where).picture;
        return cache.Get("page", fmt::format("{} ", picture.width) + picture.bytes,
                         [&] { return ToWebP(picture.Unpack()); });
    }

    Bundle Screen(const std::string& path) {
        if (path.starts_with("parts/")) return {};
        return Laid(AssetPath::Bundle(path + ".prefab"), folder / "layouts" / path, Stem(path) + ".prefab", "node");
    }

    Bundle Scene(const std::string& path) {
        return Laid(AssetPath::SceneBundle(path), folder / "scenes" / path, Stem(path) + ".scene", "scene");
    }

    Bundle Laid(const std::string& name, const fs::path& file, const std::string& entry, std::string_view root) {
        Layout layout =
            Lay(ParseXml(ReadFile(file.string() + ".xml"), file.string() + ".xml"), shelf, file.parent_path());
        if (layout.root.name != root) throw Refusal(layout.root.where, fmt::format("<{}> was expected", root));
        Bundle bundle{name, std::move(layout.parts), std::move(layout.needs)};
        bundle.entries[entry] = WriteXml(layout.root);
        return bundle;
    }

    Layout Lay(Element written, const Shelf& from, const fs::path& beside) {
        return LayoutBuilder(folder / "layouts/parts", from, drawings, shared, cache, faults)
            .Build(std::move(written), beside);
    }

    Bundle Sound(const std::string& path) {
        const fs::path score = folder / "audio" / (path + ".json");
        const std::string text = ReadFile(score);
        const auto play = [&] { return SoundToOgg(ParseJson(text, score), score); };
        const std::string ogg = cache.Get("sound", text, play);
        const std::string file = Stem(path) + ".ogg", name = AssetPath::Lower("audio/" + path + ".ogg");
        // Short sounds are also played by the host, which reads plain files and keeps the case of their names.
        if (name.starts_with("audio/once/")) Add({name.substr(0, name.rfind('/') + 1) + file, {{file, ogg}}, {}, true});
        return {name + ".bundle", {{file, ogg}}};
    }

    // The archive keeps the names and folders of builtin/; XML becomes what its root element says.
    void PlanBuiltin() {
        const fs::path from = folder / "builtin";
        if (!fs::exists(from)) return;
        for (const auto& file : fs::recursive_directory_iterator(from)) {
            if (!file.is_regular_file()) continue;
            work.push_back([this, path = file.path(), name = file.path().lexically_relative(from)] {
                const std::string below = name.has_parent_path() ? name.parent_path().string() + "/" : "";
                if (path.extension() == ".xml")
                    AddBuiltin(below, BuiltinXml(path));
                else
                    AddBuiltin(below, {{path.filename(), BuiltinText(path)}});
            });
        }
    }

    Entries BuiltinXml(const fs::path& path) {
        Element root = ParseXml(ReadFile(path), path.string());
        const std::string name = path.stem();
        if (root.name == "atlas") return BuildAtlas(root, name, drawings, cache, faults);
        if (root.name == "texture") return {{name + ".webp", WebP(root)}};
        if (root.name != "node" && root.name != "use" && root.name != "scene") return {{name + ".xml", WriteXml(root)}};
        if (root.Find("drawing")) throw Refusal(root.where, "a built-in layout takes its pictures from an atlas");
        const std::string extension = root.name == "scene" ? ".scene" : ".prefab";
        return {{name + extension, WriteXml(Lay(std::move(root), builtinShelf, folder / "builtin").root)}};
    }

    static std::string BuiltinText(const fs::path& path) {
        std::string text = ReadFile(path);
        if (path.extension() == ".json" || path.extension() == ".mat") return ParseJson(text, path.string()).dump();
        return text;
    }

    fs::path folder;
    Cache& cache;
    Faults& faults;
    Drawings drawings;
    SharedSprites shared;
    Shelf shelf, builtinShelf;
    std::map<std::string, Element> textures; // by their path
    std::vector<std::function<void()>> work;
    std::mutex mutex;
    Content content;
};

} // namespace

std::vector<std::string> PlainFiles(const fs::path& folder) {
    std::vector<std::string> files;
    if (!fs::exists(folder / "plain")) return files;
    for (const auto& file : fs::directory_iterator(folder / "plain")) files.push_back(file.path().filename());
    return files;
}

Content BuildContent(const fs::path& folder, Cache& cache, Faults& faults) {
    return Builder(folder, cache, faults).Build();
}

} // namespace Pack
