#include "host/album.h"

#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/log.h"

#include <cstdlib>

namespace Host {

namespace fs = std::filesystem;

namespace {

// As the desktop's settings name it: XDG_PICTURES_DIR="$HOME/Bilder"
fs::path PicturesFolder() {
    if (Engine::Application::Get().isAgent) return Engine::Application::Get().persistentData / "Pictures";
    const char *home = std::getenv("HOME"), *config = std::getenv("XDG_CONFIG_HOME");
    const fs::path homeFolder = home ? home : ".";
    const fs::path settings = config && *config ? fs::path(config) : homeFolder / ".config";
    const std::string text = "\n" + Engine::Files::Read(settings / "user-dirs.dirs").value_or("");
    const std::string key = "XDG_PICTURES_DIR=\"";
    const auto at = text.find("\n" + key);
    if (at == std::string::npos) return homeFolder / "Pictures";
    const auto from = at + 1 + key.size();
    const std::string named = text.substr(from, text.find('"', from) - from);
    const std::string inHome = "$HOME"; // also alone: the home folder itself
    return named.starts_with(inHome) ? fs::path(homeFolder.string() + named.substr(inHome.size())) : fs::path(named);
}

} // namespace

bool CopyToAlbum(const std::string& picture) {
    try {
        const fs::path from = fs::canonical(picture); // fails before a folder is made for nothing
        const fs::path folder = PicturesFolder() / "Velmira 2";
        fs::create_directories(folder);
        fs::path to = folder / from.filename();
        for (int i = 2; fs::exists(to); ++i)
            to = folder / (from.stem().string() + "-" + std::to_string(i) + from.extension().string());
        std::error_code failure, ignored;
        if (fs::copy_file(from, to, failure)) return true;
        if (failure != std::errc::file_exists) fs::remove(to, ignored); // half a picture, as on a full disk
        throw fs::filesystem_error("no copy", from, to, failure);
    } catch (const fs::filesystem_error& error) {
        Engine::Log::Error(std::string("the picture isn't in the album: ") + error.what());
        return false;
    }
}

} // namespace Host
