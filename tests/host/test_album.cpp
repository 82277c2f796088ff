#include "data_folder.h"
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

    std::set<std::string> kept;
    for (std::string look : {"first", "second"}) {
        Files::Write(folder / "1.jpg", look);
        EXPECT_TRUE(CopyToAlbum(folder / "1.jpg"));
    }
    for (auto& file : std::filesystem::directory_iterator(folder / "Pictures/Velmira 2"))
        kept.insert(*Files::Read(file));
    EXPECT_EQ(kept, (std::set<std::string>{"first", "second"}));
}

} // namespace
} // namespace Host
