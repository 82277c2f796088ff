// Where the names of assets in layouts lead.

#include "engine/content/bundle_content.h"
#include "engine/system/log.h"
#include "engine/system/time.h"
#include "engine/text/text.h"

#include <fmt/format.h>

namespace Engine {

Listeners<const std::string&, std::function<void(Ptr<SpriteAtlas>)>> Assets::atlasWanted;

namespace {

// Layouts show these sprites already, though the atlas isn't loaded. They are transparent until it comes.
struct Awaited {
    int askedIn = -1; // the frame
    std::map<std::string, Ptr<Sprite>> sprites;
};
std::map<std::string, Awaited>& AwaitedAtlases() { // by lower-case name
    static auto& awaited = *new std::map<std::string, Awaited>;
    return awaited;
}

std::string Lower(std::string text) {
    for (char& c : text) c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
    return text;
}

Ptr<Sprite> Await(const std::string& atlas, const std::string& name) {
    auto& awaited = AwaitedAtlases()[Lower(atlas)];
    auto& sprite = awaited.sprites[name];
    if (!sprite) sprite = Sprite::Create(New<Texture>(Pixels(1, 1)));
    sprite->name = name;
    const Ptr<Sprite> shown = sprite;
    if (std::exchange(awaited.askedIn, Time::Frame()) != Time::Frame()) {
        Assets::atlasWanted(atlas, [atlas](Ptr<SpriteAtlas> found) {
            if (found)
                DeliverAtlas(*found);
            else
                Log::Error(fmt::format("a layout shows sprites of the atlas \"{}\", which isn't there", atlas));
        });
    }
    return shown;
}

Ptr<Asset> FindSprite(Ref<Bundle> own, const Ptr<SpriteAtlas>& parts, const std::string& text) {
    const auto slash = text.rfind('/');
    if (slash == text.npos) return nullptr;
    const std::string name = text.substr(slash + 1), atlasName = text.substr(0, slash);
    if (atlasName == ".") return parts ? parts->GetSprite(name) : nullptr;
    Ptr<SpriteAtlas> atlas = own ? own->Atlas(atlasName) : nullptr;
    for (auto& bundle : Bundle::All()) {
        if (!atlas) atlas = bundle->Atlas(atlasName);
    }
    return atlas ? atlas->GetSprite(name) : Await(atlasName, name);
}

} // namespace

AssetFinder FinderFor(Bundle& bundle) {
    // The parts stay as long as the layout, whatever becomes of its bundle.
    return [own = Ref<Bundle>(&bundle), parts = bundle.Load<SpriteAtlas>("_parts")](const Type& kind,
                                                                                    const std::string& text) {
        if (&kind == &Sprite::TypeInfo()) return FindSprite(own, parts, text);
        if (&kind == &Font::TypeInfo()) return Ptr<Asset>(Font::Named(text));
        Ptr<Asset> found = own ? own->Load(text, kind) : nullptr;
        if (!found) found = Bundle::Find(text, kind);
        return found ? found : Assets::BuiltIn(text, kind);
    };
}

void DeliverAtlas(SpriteAtlas& atlas) {
    auto awaited = AwaitedAtlases().extract(Lower(atlas.name));
    if (!awaited) return;
    for (auto& [name, shown] : awaited.mapped().sprites) {
        auto found = atlas.sprites.find(name);
        if (found == atlas.sprites.end()) {
            Log::Error(fmt::format("a layout shows the sprite \"{}\", which atlas \"{}\" lacks", name, atlas.name));
            continue;
        }
        const Sprite& from = *found->second;
        shown->texture = from.texture;
        shown->rect = from.rect, shown->border = from.border;
        shown->pivot = from.pivot, shown->unit = from.unit;
        found->second = shown;
    }
}

void LoadAwaitedAtlases(Bundle& bundle) {
    std::vector<std::string> names;
    for (auto& [name, awaited] : AwaitedAtlases()) names.push_back(name);
    for (auto& name : names) bundle.Atlas(name);
}

} // namespace Engine
