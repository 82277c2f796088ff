#pragma once
// How the paths by which the game names its assets become names of bundles and assets.

#include <string>

namespace GameFrame::AssetPath {

std::string Lower(std::string path);
std::string Bundle(const std::string& path);           // "UI/Shop.prefab": "ui/shop.prefab.bundle"
std::string LastSegment(const std::string& path);      // "UI/Shop.prefab": "Shop.prefab"
std::string SceneBundle(const std::string& sceneName); // "A/Home": "scene/a/home.scene.bundle"
std::string Atlas(const std::string& name);            // "common": "UIAtlas/common.spriteatlas"
std::string Material(const std::string& name);         // "grey": "Materials/grey.mat"
std::string Picture(const std::string& name);          // "UI/wall": "Textures/UI/wall.png"

} // namespace GameFrame::AssetPath
