#include "resources/bundles/asset_path.h"

#include "kernel/saving/app_setting.h"
#include "kernel/text/string_tools.h"

namespace GameFrame {

std::string AssetPath::Lower(std::string path) { return StringTools::Lower(std::move(path)); }
std::string AssetPath::Bundle(const std::string& path) { return Lower(path) + AppSetting::ExtName; }
std::string AssetPath::LastSegment(const std::string& path) { return path.substr(path.rfind('/') + 1); }
std::string AssetPath::SceneBundle(const std::string& sceneName) { return Bundle("scene/" + sceneName + ".scene"); }
std::string AssetPath::Atlas(const std::string& name) { return AppSetting::UIAtlasDir + name + ".spriteatlas"; }
std::string AssetPath::Material(const std::string& name) { return "Materials/" + name + ".mat"; }
std::string AssetPath::Picture(const std::string& name) { return "Textures/" + name + ".png"; }

} // namespace GameFrame
