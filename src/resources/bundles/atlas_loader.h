#pragma once
// Brings the atlases that shown sprites belong to, when no bundle has loaded them yet.

#include "engine/scene/component.h"
#include "resources/bundles/resources_info.h"

#include <map>

namespace GameFrame {

class AtlasLoader : public Component {
public:
    TYPE(AtlasLoader, Component, isAutoLoaderAtlas)
    static inline bool IsDisabled = false; // no request is answered
    bool isAutoLoaderAtlas = true;         // loads a missing one instead of answering with none

    void OnEnable() override;
    void OnDisable() override;

private:
    using Callback = std::function<void(Ptr<SpriteAtlas>)>;
    void OnAtlasRequested(const std::string& tag, Callback callback);
    void OnAtlasBundleLoaded(const std::string& tag, Ptr<ResourcesInfo> info);
    static Ptr<SpriteAtlas> FindLoadedAtlas(const std::string& tag);

    std::map<std::string, std::vector<Callback>> _pendingCallbacks; // by tag
};

} // namespace GameFrame
