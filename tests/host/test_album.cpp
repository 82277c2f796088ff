#include "engine/system/application.h"
#include "engine/system/files.h"
#include "host/album.h"

#include <gtest/gtest.h>
#include <set>

namespace Host {
namespace {

namespace fs = std::filesystem;
using namespace Engine;

TEST(Album, KeepsEachPhotoAsOftenAsItIsSaved) {
    const fs::path folder = fs::temp_directory_path() / ("album_" + std::to_string(getpid()));
    Application::Get().persistentData = folder;
    Application::Get().isAgent = true; // its album lies with its data
    fs::create_directories(folder);
    EXPECT_FALSE(CopyToAlbum(folder / "1.jpg"));
    EXPECT_FALSE(fs::exists(folder / "Pictures"));

    std::set<std::string> kept;
    for (std::string look : {"first", "second"}) {
        Files::Write(folder / "1.jpg", look);
        EXPECT_TRUE(CopyToAlbum(folder / "1.jpg"));
    }
    for (auto& file : fs::directory_iterator(folder / "Pictures/Velmira 2")) kept.insert(*Files::Read(file));
    EXPECT_EQ(kept, (std::set<std::string>{"first", "second"}));

    Files::Flush();
    fs::remove_all(folder);
    Application::Get() = {};
}

} // namespace
} // namespace Host
