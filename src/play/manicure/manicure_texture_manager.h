#pragma once
// Textures by name: each is loaded once, and who asks meanwhile waits for the same load.

#include "engine/drawing/texture.h"
#include "kernel/modules/control_base.h"

#include <functional>
#include <map>

namespace Velmira2 {

class ManicureTextureManager : public GameFrame::BaseInstance<ManicureTextureManager> {
public:
    using Callback = std::function<void(Ptr<Texture>)>;
    void SetTexture(const std::string& name, Callback ready);

private:
    struct TextureCacheEntry {
        Ptr<Texture> texture;          // absent while it loads
        std::vector<Callback> waiting; // for it, in their order
    };
    std::map<std::string, TextureCacheEntry> textureCache;
};

} // namespace Velmira2
