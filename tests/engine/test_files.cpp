#include "engine/base/application.h"
#include "engine/base/files.h"
#include "engine/base/preferences.h"
#include "full_disk.h"

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <unistd.h>

namespace Engine {
namespace {

class FilesTest : public testing::Test {
protected:
    void SetUp() override { Application::Get().persistentData = folder; }
    void TearDown() override {
        std::filesystem::remove_all(folder);
        Application::Get() = {};
        Preferences::Reload();
    }
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("files_{}", getpid());
};

TEST_F(FilesTest, WriteThatFailsHalfWayLeavesTheOldFileWhole) {
    const auto file = folder / "below" / "save.json";
    const std::string old("old\0text", 8);
    ASSERT_TRUE(Files::Write(file, old));
    EXPECT_EQ(Files::Read(file), old);

    const bool isWritten = [&] {
        const FullDisk full;
        return Files::Write(file, std::string(1000, 'n'));
    }();
    EXPECT_FALSE(isWritten);
    EXPECT_EQ(Files::Read(file), old);
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder / "below"), {}), 1); // no remains
    EXPECT_TRUE(Files::Write(file, ""));
    EXPECT_EQ(Files::Read(file), "");
    EXPECT_FALSE(Files::Read(folder));
    EXPECT_FALSE(Files::Read(folder / "missing"));
}

TEST_F(FilesTest, PreferencesKeepTheirKindsAndSurviveDamage) {
    Preferences::Reload();
    Preferences::SetInt("Toggle", 3);
    Preferences::SetFloat("volume", 0.1f);
    Preferences::SetFloat("whole", 2);
    Preferences::SetText("name", "Zoë");
    Preferences::SetInt("gone", 1);
    Preferences::Delete("gone");
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("Toggle"), 3);
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f);
    EXPECT_EQ(Preferences::GetFloat("whole"), 2);
    EXPECT_EQ(Preferences::GetText("name"), "Zoë");
    EXPECT_EQ(Preferences::GetInt("name", 5), 5);
    EXPECT_FALSE(Preferences::Has("gone"));

    ASSERT_TRUE(Files::Write(folder / "preferences.json", "{\"Toggle\":"));
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("Toggle", 7), 7);
    Preferences::SetInt("Toggle", 8);
    EXPECT_EQ(Files::Read(folder / "preferences.json.damaged"), "{\"Toggle\":");
}

} // namespace
} // namespace Engine
