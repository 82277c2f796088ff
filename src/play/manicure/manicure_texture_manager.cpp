#include "play/manicure/manicure_texture_manager.h"

#include "play/common/picture.h"

namespace Velmira2 {

void ManicureTextureManager::SetTexture(const std::string& name, Callback ready) {
    const auto [known, isNew] = textureCache.try_emplace(name);
    if (known->second.texture) {
        if (ready) ready(known->second.texture);
        return;
    }
    if (ready) known->second.waiting.push_back(std::move(ready));
    if (!isNew) return;
    UI::MainMenu::Picture::Load(name, [this, name](Ptr<Texture> texture) {
        if (!texture) return void(textureCache.erase(name)); // the next one who asks tries again
        auto& entry = textureCache[name];
        entry.texture = texture;
        for (auto& callback : std::exchange(entry.waiting, {})) callback(texture);
    });
}

} // namespace Velmira2
