#include "content.h"

#include "layout.h"
#include "parallel.h"
#include "repeat.h"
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

void Expect(std::string_view name, const Element& element) {
    if (element.name != name) throw Refusal(element.where, fmt::format("<{}> was expected", name));
}

class Builder {
public:
    Builder(const fs::path& folder, Cache& cache, Faults& faults)
        : folder(folder), cache(cache), faults(faults), drawings(folder / "art", cache) {
        if (const fs::path file = folder / "lists.xml"; fs::exists(file))
            faults.Guard([&] { lists = ReadXml(file, {}); });
        atlases = ReadAll(folder / "atlases");
        textures = ReadAll(folder / "textures");
        layouts = ReadAll(folder / "layouts");
        for (const auto& [name, atlas] : atlases) Shelve(name, atlas, shelf);
        for (const auto& [name, atlas] : ReadAll(folder / "builtin/atlases")) Shelve(name, atlas, builtinShelf);
        for (const auto& [path, texture] : textures) shelf.textures.insert(path + ".png");
        for (const auto& name : Files(folder / "audio", ".json")) shelf.sounds.insert(name + ".ogg");
        faults.Guard([&] { ReadTexts(folder / "tables/LanguageConfig.json"); });
        faults.Guard([&] { ReadProducts(folder / "plain/ProductConfigs.xml"); });
        for (const auto& file : Files(folder / "builtin/Materials", ".mat"))
            shelf.materials.insert("Materials/" + file);
        builtinShelf.materials = shelf.materials;
        builtinShelf.texts = shelf.texts;
    }

    Content Build() {
        const auto scenes = ReadAll(folder / "scenes");
        for (const auto& [path, atlas] : atlases) work.push_back([&] { Add(Atlas(path, atlas)); });
        for (const auto& [path, texture] : textures) work.push_back([&] { Add(Texture(path, texture)); });
        for (const auto& [path, layout] : layouts)
            if (!path.starts_with("parts/")) work.push_back([&] { Add(Screen(path, layout)); });
        for (const auto& [path, scene] : scenes) work.push_back([&] { Add(Scene(path, scene)); });
        for (const auto& path : Files(folder / "audio", ".json")) work.push_back([this, path] { Add(Sound(path)); });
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
    // By its path below the folder. A file holds one element, or a list of those in the folder that has its name.
    std::map<std::string, Element> ReadAll(const fs::path& from) {
        std::map<std::string, Element> all;
        for (const auto& path : Files(from, ".xml")) {
            faults.Guard([&] {
                Element root = ReadXml(from / (path + ".xml"), lists);
                if (root.name != from.filename())
                    all[path] = std::move(root);
                else
                    for (auto& one : root.children) all[path + "/" + one.Need("name")] = std::move(one);
            });
        }
        return all;
    }

    void Shelve(const std::string& name, const Element& atlas, Shelf& known) {
        faults.Guard([&] {
            for (const auto& sprite : atlas.children)
                if (!known.atlases[name].insert(NameOf(sprite)).second)
                    faults.Add(fmt::format("{}: sprite \"{}\" is there already", sprite.where, NameOf(sprite)));
        });
    }

    void ReadTexts(const fs::path& table) {
        if (!fs::exists(table)) return;
        const auto values = ParseJson(ReadFile(table), table).flatten();
        for (const auto& [path, value] : values.items())
            if (path.ends_with("/id") && value.is_string()) shelf.texts.insert(value);
    }

    void ReadProducts(const fs::path& file) {
        if (!fs::exists(file)) return;
        for (const auto& product : ReadXml(file, {}).children) shelf.products.insert(product.Need("GameKey"));
    }

    // Names that differ only in their case give the same bundle.
    void RefuseDoubles() {
        auto same = [](const Bundle& a, const Bundle& b) { return a.name == b.name; };
        auto& bundles = content.bundles;
        for (auto at = bundles.begin(); (at = std::adjacent_find(at, bundles.end(), same)) != bundles.end(); ++at)
            faults.Add(fmt::format("{}: two files become this bundle", at->name));
        bundles.erase(std::unique(bundles.begin(), bundles.end(), same), bundles.end());
    }

    void Add(Bundle bundle) {
        std::lock_guard lock(mutex);
        content.bundles.push_back(std::move(bundle));
    }

    void AddBuiltin(const std::string& below, Entries entries) {
        std::lock_guard lock(mutex);
        for (auto& [name, bytes] : entries) content.builtin[below + name] = std::move(bytes);
    }

    Bundle Atlas(const std::string& path, const Element& atlas) {
        Expect("atlas", atlas);
        return {AssetPath::Bundle("uiatlas/" + path + ".spriteatlas"),
                BuildAtlas(atlas, Stem(path), drawings, cache, faults)};
    }

    Bundle Texture(const std::string& path, const Element& texture) {
        Expect("texture", texture);
        return {AssetPath::Bundle("textures/" + path + ".png"), {{Stem(path) + ".webp", WebP(texture)}}};
    }

    std::string WebP(const Element& texture) {
        const PackedPicture picture = drawings.Draw(Cut::From(texture), texture.where).picture;
        return cache.Get("page", fmt::format("{} ", picture.width) + picture.bytes,
                         [&] { return ToWebP(picture.Unpack()); });
    }

    Bundle Screen(const std::string& path, const Element& written) {
        return Laid(AssetPath::Bundle(path + ".prefab"), written, folder / "layouts" / path, ".prefab", "node");
    }

    Bundle Scene(const std::string& path, const Element& written) {
        return Laid(AssetPath::SceneBundle(path), written, folder / "scenes" / path, ".scene", "scene");
    }

    Bundle Laid(const std::string& name, const Element& written, const fs::path& path, const char* extension,
                std::string_view root) {
        Layout layout = Lay(written, shelf, path.parent_path());
        Expect(root, layout.root);
        Bundle bundle{name, std::move(layout.parts), std::move(layout.needs)};
        bundle.entries[path.filename().string() + extension] = WriteXml(layout.root);
        return bundle;
    }

    Layout Lay(Element written, const Shelf& from, const fs::path& beside) {
        return LayoutBuilder(layouts, from, drawings, shared, cache, faults).Build(std::move(written), beside);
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
        Element root = ReadXml(path, lists);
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
    Element lists;
    std::map<std::string, Element> atlases, textures, layouts; // by their paths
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
