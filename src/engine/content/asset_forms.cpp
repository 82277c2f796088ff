// How the files in a bundle become assets.

#include "engine/content/bundle_content.h"
#include "engine/drawing/material.h"
#include "engine/drawing/page.h"
#include "engine/motion/animation.h"
#include "engine/sound/audio.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace Engine {

namespace {

using Content = Bundle::Content;
using Json = nlohmann::ordered_json;

Ptr<Asset> MakeLayout(Bundle& bundle, Content&, Content::Entry& entry) {
    return New<Template>(entry.bytes, FinderFor(bundle));
}

Ptr<Asset> MakeTexture(Bundle&, Content&, Content::Entry& entry) {
    const auto texture =
        entry.texture ? std::exchange(entry.texture, nullptr) : New<Texture>(Pixels::Decode(entry.bytes));
    entry.made = texture;
    return texture;
}

Ptr<Asset> MakePage(Bundle&, Content&, Content::Entry& entry) {
    if (!entry.packed) entry.packed = std::make_shared<const std::string>(std::move(entry.bytes));
    return New<Page>(entry.packed);
}

Rect ToRect(const Json& n) { return {n.at(0), n.at(1), n.at(2), n.at(3)}; }

Ptr<Asset> MakeAtlas(Bundle& bundle, Content& content, Content::Entry& entry) {
    const Json json = Json::parse(entry.bytes);
    const std::string folder = entry.path.substr(0, entry.path.rfind('/') + 1);
    std::vector<Ptr<Texture>> pages;
    for (const std::string page : json.at("pages")) {
        auto is = [&](auto& other) { return other.path == folder + page; };
        auto found = std::find_if(content.entries.begin(), content.entries.end(), is);
        if (found == content.entries.end()) throw std::runtime_error(fmt::format("its page \"{}\" is missing", page));
        pages.push_back(found->form->make(bundle, content, *found).As<Texture>());
        pages.back()->name = found->FileName().substr(1);
    }
    auto atlas = New<SpriteAtlas>();
    atlas->name = entry.FileName();
    for (auto& [name, from] : json.at("sprites").items()) {
        auto sprite = New<Sprite>();
        sprite->name = name;
        sprite->texture = pages.at(from.at("page"));
        sprite->rect = ToRect(from.at("rect"));
        sprite->border = ToRect(from.at("border"));
        sprite->pivot = {from.at("pivot").at(0), from.at("pivot").at(1)};
        sprite->unit = from.at("unit");
        atlas->sprites[name] = sprite;
    }
    DeliverAtlas(*atlas);
    return atlas;
}

Ptr<Asset> MakeMaterial(Bundle&, Content&, Content::Entry& entry) {
    const Json json = Json::parse(entry.bytes);
    auto material = New<Material>();
    for (auto& [key, value] : json.items()) {
        if (key == "shader")
            ReadText(Types::ShapeOf<Effect>(), &material->effect, value, nullptr);
        else
            material->SetFloat(key, value);
    }
    return material;
}

Ptr<Asset> MakeManifest(Bundle&, Content&, Content::Entry& entry) {
    const Json json = Json::parse(entry.bytes);
    auto manifest = New<Manifest>();
    for (auto& [bundle, needs] : json.items()) manifest->bundles[bundle] = needs;
    return manifest;
}

Ptr<Asset> MakeText(Bundle&, Content&, Content::Entry& entry) {
    auto text = New<TextAsset>();
    text->text = entry.bytes;
    return text;
}

Ptr<Asset> MakeAnimations(Bundle& bundle, Content&, Content::Entry& entry) {
    return New<AnimationSet>(entry.bytes, FinderFor(bundle));
}

Ptr<Asset> MakeClip(Bundle&, Content&, Content::Entry& entry) { return New<AudioClip>(entry.bytes); }

} // namespace

const std::vector<AssetForm>& AssetForms() {
    static const auto& forms = *new std::vector<AssetForm>{
        {".prefab", &Template::TypeInfo, MakeLayout},
        {".scene", &Template::TypeInfo, MakeLayout},
        {".spriteatlas", &SpriteAtlas::TypeInfo, MakeAtlas},
        {".page.webp", &Texture::TypeInfo, MakePage},
        {".webp", &Texture::TypeInfo, MakeTexture, true},
        {".png", &Texture::TypeInfo, MakeTexture, true},
        {".ogg", &AudioClip::TypeInfo, MakeClip},
        {".mat", &Material::TypeInfo, MakeMaterial},
        {".anim", &AnimationSet::TypeInfo, MakeAnimations},
        {".manifest", &Manifest::TypeInfo, MakeManifest},
        {".json", &TextAsset::TypeInfo, MakeText},
        {".txt", &TextAsset::TypeInfo, MakeText},
        {".xml", &TextAsset::TypeInfo, MakeText},
    };
    return forms;
}

} // namespace Engine
