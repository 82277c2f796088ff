#include "engine/content/bundle.h"

#include "engine/content/bundle_content.h"
#include "engine/drawing/page.h"
#include "engine/system/application.h"
#include "engine/system/log.h"
#include "engine/system/worker.h"

#include <fmt/format.h>
#include <strings.h>

namespace Engine {

namespace {

std::vector<Bundle*>& Open() {
    static auto& open = *new std::vector<Bundle*>;
    return open;
}

bool IsPicture(const Ptr<Asset>& asset) { return asset.As<Texture>() || asset.As<Sprite>() || asset.As<SpriteAtlas>(); }

bool IsUnused(const Ptr<Asset>& asset) {
    if (!asset || asset->IsShared()) return false;
    auto atlas = asset.As<SpriteAtlas>();
    // Loaded anew it would have other sprites than those that are still shown.
    return !atlas || !atlas->IsInUse();
}

bool EndsWithIgnoringCase(std::string_view text, std::string_view ending) {
    return text.size() >= ending.size() &&
           strncasecmp(text.data() + text.size() - ending.size(), ending.data(), ending.size()) == 0;
}

} // namespace

Bundle::Bundle() : content(std::make_unique<Content>()) {}

Bundle::~Bundle() { std::erase(Open(), this); }

Ptr<Bundle> Bundle::Make(std::shared_ptr<Content> content) {
    auto bundle = New<Bundle>();
    bundle->name = content->path.substr(content->path.rfind('/') + 1);
    bundle->content = std::move(content);
    return bundle;
}

Ptr<Bundle> Bundle::Opened(std::shared_ptr<Content> content) {
    auto bundle = Make(std::move(content));
    Open().push_back(bundle.Get());
    LoadAwaitedAtlases(*bundle);
    return bundle;
}

namespace {

// A bundle's file on its way: a worker reads it, then all workers decode its pictures, which are uploaded one by one.
struct Reading {
    std::shared_ptr<Bundle::Content> content; // the bundle's own when only its pictures come again
    std::string fault;
    size_t left = 0; // pictures
};

void LoadPicture(std::shared_ptr<Reading> reading, Bundle::Content::Entry& entry, Action finish) {
    auto unpacked = std::make_shared<std::optional<UnpackedPicture>>();
    auto unpack = [reading, &entry, unpacked] {
        try {
            unpacked->emplace(entry.bytes);
        } catch (const std::exception&) {} // it is met again, and told of, when it is loaded
    };
    Workers::Run(unpack, [reading, &entry, unpacked, finish] {
        if (entry.IsToUnpack() && *unpacked) {
            entry.texture = New<Texture>(std::move((*unpacked)->pixels));
            unpacked->reset();
        }
        // The agent draws few frames: what it draws is uploaded then.
        if (entry.texture && !Application::Get().isAgent && entry.texture->UploadSome()) return false;
        if (--reading->left == 0) finish();
        return true;
    });
}

void LoadPictures(const std::shared_ptr<Reading>& reading, const Action& finish) {
    auto& entries = reading->content->entries;
    reading->left = size_t(std::ranges::count_if(entries, &Bundle::Content::Entry::IsToUnpack));
    if (reading->left == 0) return finish();
    for (auto& entry : entries) {
        if (entry.IsToUnpack()) LoadPicture(reading, entry, finish);
    }
}

} // namespace

Ptr<BundleRequest> Bundle::OpenFile(const std::string& path, uint64_t offset) {
    auto reading = std::make_shared<Reading>();
    auto read = [reading, path, offset] {
        try {
            reading->content = Content::ReadFile(path, offset);
        } catch (const std::exception& error) { reading->fault = error.what(); }
    };
    auto request = New<BundleRequest>();
    Action finish = [reading, path, request] {
        if (reading->content)
            request->bundle = Opened(std::move(reading->content));
        else
            Log::Error(fmt::format("bundle \"{}\": {}", path, reading->fault));
        request->Finish();
    };
    Workers::Run(read, [reading, finish] {
        reading->content ? LoadPictures(reading, finish) : finish();
        return true;
    });
    return request;
}

Ptr<BundleRequest> Bundle::UnpackPictures() {
    if (std::ranges::none_of(content->entries, &Content::Entry::IsToUnpack)) return nullptr;
    auto request = New<BundleRequest>();
    request->bundle = Ptr<Bundle>(this);
    LoadPictures(std::make_shared<Reading>(Reading{content}), [request] { request->Finish(); });
    return request;
}

size_t Bundle::PictureBytes() const {
    size_t bytes = 0;
    for (auto& entry : content->entries) {
        if (entry.texture || entry.made) bytes += entry.texture ? entry.texture->Bytes() : entry.made->Bytes();
    }
    return bytes;
}

bool Bundle::LetGoOfPictures() {
    size_t gone = std::erase_if(loaded, [](auto& entry) { return IsPicture(entry.second) && IsUnused(entry.second); });
    for (auto& entry : content->entries) gone += std::exchange(entry.texture, nullptr) ? 1 : 0;
    return gone > 0;
}

Ptr<Bundle> Bundle::OpenBytes(std::string bytes) {
    try {
        return Opened(Content::Read(bytes));
    } catch (const std::exception& error) {
        Log::Error(fmt::format("{} bytes in memory are no bundle: {}", bytes.size(), error.what()));
        return nullptr;
    }
}

Ptr<Bundle> Bundle::OpenStream(const std::function<size_t(void* to, size_t count)>& read) {
    std::string bytes;
    char block[1024];
    while (const size_t got = read(block, sizeof block)) bytes.append(block, got);
    return OpenBytes(std::move(bytes));
}

std::vector<Ref<Bundle>> Bundle::All() {
    std::vector<Ref<Bundle>> all;
    for (auto* bundle : Open()) {
        if (!bundle->IsRetired()) all.push_back(bundle);
    }
    return all;
}

std::vector<std::string> Bundle::AssetNames() const {
    std::vector<std::string> names;
    for (auto& entry : content->entries) {
        if (entry.IsListed() && std::find(names.begin(), names.end(), entry.name) == names.end())
            names.push_back(entry.name);
    }
    return names;
}

bool Bundle::Contains(const std::string& wanted) const {
    auto is = [&](auto& entry) { return entry.IsListed() && entry.name == wanted; };
    return std::any_of(content->entries.begin(), content->entries.end(), is);
}

Ptr<Asset> Bundle::Load(const std::string& wanted, const Type& kind) {
    for (auto& entry : content->entries) {
        if (entry.name != wanted) continue;
        const bool isWholePicture = &kind == &Sprite::TypeInfo() && &entry.form->kind() == &Texture::TypeInfo();
        if (isWholePicture) {
            auto& sprite = loaded[entry.path + ", whole"];
            if (auto texture = sprite ? nullptr : Load<Texture>(wanted)) sprite = Sprite::Create(texture);
            return sprite;
        }
        if (!entry.form->kind().Is(kind)) continue;
        auto& asset = loaded[entry.path];
        if (!asset && !entry.isBroken) {
            try {
                asset = entry.form->make(*this, *content, entry);
                asset->name = entry.FileName();
            } catch (const std::exception& error) {
                entry.isBroken = true;
                Log::Error(fmt::format("\"{}\" of bundle \"{}\": {}", entry.path, name, error.what()));
            }
        }
        return asset;
    }
    return nullptr;
}

Ptr<AssetRequest> Bundle::LoadLater(const std::string& wanted, const Type& kind) {
    auto request = New<AssetRequest>();
    Workers::Run(nullptr, [request, self = Ref<Bundle>(this), wanted, &kind] {
        if (self) request->asset = self->Load(wanted, kind);
        request->Finish();
        return true;
    });
    return request;
}

Ptr<SpriteAtlas> Bundle::Atlas(const std::string& wanted) {
    for (auto& entry : content->entries) {
        if (&entry.form->kind() == &SpriteAtlas::TypeInfo() && entry.IsListed() &&
            strcasecmp(entry.FileName().data(), wanted.c_str()) == 0)
            return Load<SpriteAtlas>(entry.name);
    }
    return nullptr;
}

Ptr<Template> Bundle::Scene(const std::string& wanted) {
    for (auto& entry : content->entries) {
        if (entry.form->suffix == ".scene" && entry.name == wanted) return Load<Template>(wanted);
    }
    return nullptr;
}

Ptr<Asset> Bundle::Find(const std::string& path, const Type& kind) {
    const std::string file = path.substr(path.rfind('/') + 1), stem = file.substr(0, file.rfind('.'));
    for (auto& bundle : All()) {
        if (!EndsWithIgnoringCase(bundle->content->path, "/" + path + ".bundle")) continue;
        if (auto asset = bundle->Load(stem, kind)) return asset;
    }
    return nullptr;
}

void Bundle::Unload(bool withObjects) {
    content = std::make_unique<Content>();
    if (withObjects) loaded.clear();
    std::erase(Open(), this);
}

void Bundle::UnloadAll(bool withObjects) {
    for (auto& bundle : All()) bundle->Unload(withObjects);
}

void Bundle::UnloadUnused() {
    std::erase_if(loaded, [](auto& entry) { return IsUnused(entry.second); });
}

std::vector<std::string> Manifest::AllDependencies(const std::string& bundle) const {
    auto found = bundles.find(bundle);
    return found == bundles.end() ? std::vector<std::string>() : found->second;
}

std::vector<std::string> Manifest::AllWithVariant() const {
    std::vector<std::string> variants;
    for (auto& [name, needs] : bundles) {
        if (name.find('.') != std::string::npos && !name.ends_with(".bundle")) variants.push_back(name);
    }
    return variants;
}

Ptr<Asset> Assets::BuiltIn(const std::string& path, const Type& kind) { return Bundle::BuiltIn().Load(path, kind); }

Bundle& Bundle::BuiltIn() {
    static auto& bundle = *new Ptr<Bundle>;
    static auto& openedFrom = *new std::string;
    const std::string path = Application::StreamingAssetsPath() + "/builtin.zip";
    if (!bundle || openedFrom != path) {
        openedFrom = path;
        bundle = New<Bundle>();
        Guard("built-in resources \"" + path + "\"", [&] { bundle = Make(Content::ReadFile(path)); });
    }
    return *bundle;
}

bool Assets::IsBusy() { return Workers::IsBusy(); }

void Assets::UnloadUnused() {
    for (auto& bundle : Bundle::All()) bundle->UnloadUnused();
}

} // namespace Engine
