#include "data_folder.h"
#include "full_disk.h"
#include "host/album.h"

#include <set>

namespace Host {
namespace {

using namespace Engine;
using AlbumTest = DataFolderTest;

TEST_F(AlbumTest, KeepsEachPhotoAsOftenAsItIsSaved) {
    Application::Get().isAgent = true; // its album lies with its data
    EXPECT_FALSE(CopyToAlbum(folder / "1.jpg"));
    EXPECT_FALSE(std::filesystem::exists(folder / "Pictures"));

    Files::Write(folder / "1.jpg", "a photo that finds no room");
    {
        const FullDisk full;
        EXPECT_FALSE(CopyToAlbum(folder / "1.jpg"));
    }

    std::set<std::string> kept;
    for (std::string look : {"first", "second"}) {
        Files::Write(folder / "1.jpg", look);
        EXPECT_TRUE(CopyToAlbum(folder / "1.jpg"));
    }
    for (auto& file : std::filesystem::directory_iterator(folder / "Pictures/Velmira 2"))
        kept.insert(*Files::Read(file));
    EXPECT_EQ(kept, (std::set<std::string>{"first", "second"}));
}

TEST_F(AlbumTest, LiesWhereTheDesktopKeepsItsPictures) {
    Application::Get().isAgent = false;
    const char *home = std::getenv("HOME"), *config = std::getenv("XDG_CONFIG_HOME");
    const std::string homeBefore = home ? home : "", configBefore = config ? config : "";
    setenv("HOME", folder.c_str(), true);
    unsetenv("XDG_CONFIG_HOME");
    Files::Write(folder / "1.jpg", "look");
    const std::pair<std::string, const char*> cases[] = {
        {"", "Pictures"},
        {"XDG_PICTURES_DIR=\"$HOME/Bilder\"\n", "Bilder"},
        {"# folders\nXDG_MUSIC_DIR=\"$HOME\"\nXDG_PICTURES_DIR=\"" + (folder / "disk").string() + "\"\n", "disk"}};
    for (auto& [settings, pictures] : cases) {
        Files::Write(folder / ".config/user-dirs.dirs", settings);
        EXPECT_TRUE(CopyToAlbum(folder / "1.jpg"));
        EXPECT_TRUE(std::filesystem::exists(folder / pictures / "Velmira 2/1.jpg")) << settings;
    }
    setenv("HOME", homeBefore.c_str(), true);
    if (config) setenv("XDG_CONFIG_HOME", configBefore.c_str(), true);
}

} // namespace
} // namespace Host
