#pragma once
// A bundle is a zip file with assets; its pictures are decoded on worker threads, so that no frame waits for them.

#include "engine/base/asset.h"
#include "engine/base/delegate.h"
#include "engine/base/value.h"
#include "engine/scene/template.h"

#include <map>

namespace Engine {

class SpriteAtlas;

// Says when it is done: `co_await request` in a routine or task. Progress goes from 0 to 1.
class Request : public Counted {
public:
    ENGINE_TYPE_INFO(Request, Counted)
    const Type& GetType() const override { return TypeInfo(); }
    bool IsDone() const { return isDone; }
    virtual float Progress() const { return isDone ? 1 : 0; }
    // In the loads phase of the frame in which it is done; at once when it is. An error in one is logged.
    void WhenDone(Action call);

protected:
    void Finish();

private:
    bool isDone = false;
    std::vector<Action> calls;
};

class AssetRequest : public Request {
public:
    SHARED_TYPE(AssetRequest, Request)
    Ptr<Asset> asset; // absent when there is none of that name and kind
    using Request::Finish;
};

class BundleRequest;

class Bundle : public Counted {
public:
    SHARED_TYPE(Bundle, Counted)
    Bundle();
    ~Bundle() override;
    std::string name; // the file's

    static Ptr<BundleRequest> OpenFile(const std::string& path, uint64_t offset = 0); // later, in a loads phase
    static Ptr<Bundle> OpenBytes(std::string bytes); // at once; nothing when it is none
    static Ptr<Bundle> OpenStream(const std::function<size_t(void* to, size_t count)>& read);
    static std::vector<Ref<Bundle>> All();

    std::vector<std::string> AssetNames() const; // in a fixed order; each can be loaded
    bool Contains(const std::string& name) const;
    // By short name, in exact letter case. A wrong kind reads as absent. A picture's main asset is its texture.
    Ptr<Asset> Load(const std::string& name, const Type& kind = Asset::TypeInfo());
    template <class T> Ptr<T> Load(const std::string& name) { return Load(name, T::TypeInfo()).template As<T>(); }
    Ptr<AssetRequest> LoadLater(const std::string& name, const Type& kind = Asset::TypeInfo());
    Ptr<SpriteAtlas> Atlas(const std::string& name); // in any letter case
    Ptr<Template> Scene(const std::string& name);
    // As layouts name what has a bundle of its own: "UI/x.png", of the open bundle "…/ui/x.png.bundle".
    static Ptr<Asset> Find(const std::string& path, const Type& kind);
    // With the objects: the bundle lets go of them. What somebody still shows stays whole until that ends.
    void Unload(bool withObjects);
    static void UnloadAll(bool withObjects);
    void UnloadUnused();
    // Pictures take most of the room: those that nobody else holds can go before the bundle. Whoever wants it then has
    // them unpacked first, by the workers; nothing when all are there.
    size_t PictureBytes() const;
    bool LetGoOfPictures(); // true when there were any
    Ptr<BundleRequest> UnpackPictures();
    static Bundle& BuiltIn(); // not among the open ones, never unloaded

    struct Content;

private:
    static Ptr<Bundle> Make(std::shared_ptr<Content> content);
    static Ptr<Bundle> Opened(std::shared_ptr<Content> content);

    std::shared_ptr<Content> content; // with the workers that unpack it
    std::map<std::string, Ptr<Asset>> loaded;
};

class BundleRequest : public Request {
public:
    SHARED_TYPE(BundleRequest, Request)
    Ptr<Bundle> bundle; // absent when the file can't be read as one
    using Request::Finish;
};

// Full dependencies of every bundle.
class Manifest : public Asset {
public:
    SHARED_TYPE(Manifest, Asset)
    OrderedMap<std::string, std::vector<std::string>> bundles;
    std::vector<std::string> AllDependencies(const std::string& bundle) const; // direct and indirect, in order
    std::vector<std::string> AllWithVariant() const; // named "ui.hd": for the ending ".bundle", that of the variant
};

namespace Assets {

// Built-in resources by path, outside bundles: open before the start hook runs. Nothing when there is none.
Ptr<Asset> BuiltIn(const std::string& path, const Type& kind = Asset::TypeInfo());
template <class T> Ptr<T> BuiltIn(const std::string& path) { return BuiltIn(path, T::TypeInfo()).template As<T>(); }

// Raised when a layout names a sprite of an atlas that no bundle has loaded: tag, and what takes the atlas.
extern Listeners<const std::string&, std::function<void(Ptr<SpriteAtlas>)>> atlasWanted;

// Files are being read or pictures decoded: the next frame could answer more if it waited.
bool IsBusy();
void UnloadUnused(); // assets that nothing holds go by themselves; this drops what is only cached

} // namespace Assets
} // namespace Engine
