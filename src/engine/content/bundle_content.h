#pragma once
// What a bundle's file holds: plain data, read and decoded on any thread.

#include "engine/content/bundle.h"
#include "engine/drawing/texture.h"

namespace Engine {

struct Bundle::Content {
    struct Entry {
        std::string path; // in the archive
        std::string name; // without the suffix
        const struct AssetForm* form;
        std::string bytes;
        Ptr<Texture> texture;                      // unpacked ahead, until it is asked for
        Ref<Texture> made;                         // the one that was asked for last
        std::shared_ptr<const std::string> packed; // the bytes of a page, once it was asked for
        bool isBroken = false;

        std::string_view FileName() const { return std::string_view(name).substr(name.rfind('/') + 1); }
        bool IsToUnpack() const;                                       // a picture that nobody has yet, or has any more
        bool IsListed() const { return !FileName().starts_with('_'); } // others are part of an asset
    };
    std::string path; // of the file; empty in memory
    std::vector<Entry> entries;

    static std::unique_ptr<Content> Read(std::string_view zip); // throws when it is none, or damaged
    static std::unique_ptr<Content> ReadFile(const std::string& path, uint64_t offset = 0);
};

// How files with one suffix become assets.
struct AssetForm {
    std::string_view suffix;
    const Type& (*kind)();
    Ptr<Asset> (*make)(Bundle& bundle, Bundle::Content& content, Bundle::Content::Entry& entry);
    bool isUnpackedAhead = false; // a picture, by the workers: making it would hold up a frame
};
const std::vector<AssetForm>& AssetForms(); // in the order in which a bundle lists them: a layout before its pictures

// Where the names of pictures and other assets in a bundle's layouts lead.
AssetFinder FinderFor(Bundle& bundle);
// Puts the atlas's pictures into the sprites that wait for them.
void DeliverAtlas(SpriteAtlas& atlas);
void LoadAwaitedAtlases(Bundle& bundle);

} // namespace Engine
