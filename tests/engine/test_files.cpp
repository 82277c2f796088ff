#include "data_folder.h"
#include "engine/system/preferences.h"
#include "failing_open.h"
#include "full_disk.h"

#include <atomic>
#include <climits>
#include <fcntl.h>
#include <fmt/ranges.h>
#include <fstream>
#include <gmock/gmock.h>
#include <mutex>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {
std::atomic<bool> refusesToFlush = false, isAsked = false;
std::mutex disk; // held: it takes its time
std::atomic<int> unlinksUntilCut = INT_MAX;
} // namespace

// In place of the system's: a disk that doesn't take what it is given.
extern "C" int fsync(int file) {
    isAsked = true;
    const std::lock_guard lock(disk);
    if (!refusesToFlush) return int(syscall(SYS_fsync, file));
    errno = EIO;
    return -1;
}
extern "C" int unlink(const char* file) {
    return unlinksUntilCut-- > 0 ? int(syscall(SYS_unlinkat, AT_FDCWD, file, 0)) : 0;
}

namespace Engine {
namespace {

class FilesTest : public DataFolderTest {
protected:
    void TearDown() override {
        DataFolderTest::TearDown();
        Preferences::Reload();
    }
    // All that lies below the folder when nothing waits for the disk
    std::string Names() const {
        std::vector<std::string> names;
        std::filesystem::remove(folder / "unflushed"); // throws when something is in it
        for (auto& entry : std::filesystem::recursive_directory_iterator(folder))
            names.push_back(entry.path().filename());
        std::ranges::sort(names);
        return fmt::format("{}", fmt::join(names, " "));
    }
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
    EXPECT_TRUE(Files::Write(file, ""));
    EXPECT_EQ(Files::Read(file), "");
    EXPECT_TRUE(Files::Flush());
    EXPECT_EQ(Names(), "below save.json");
}

TEST_F(FilesTest, WhatCantBeReadNowIsLeftAlone) {
    const std::runtime_error damage("damage");
    const auto file = folder / "saved", pipe = folder / "pipe";
    ASSERT_TRUE(Files::Write(file, "progress"));
    ASSERT_EQ(mkfifo(pipe.c_str(), 0644), 0);

    {
        const FailingOpen once("saved", 1);
        EXPECT_EQ(Files::Read(file), "progress");
        EXPECT_FALSE(Files::IsUnreadable(file));
        const FailingOpen always("saved", 1000);
        EXPECT_EQ(Files::Read(file), std::nullopt);
    }
    EXPECT_EQ(Files::Read(pipe), std::nullopt);
    EXPECT_EQ(Files::Read(folder / "missing"), std::nullopt);
    EXPECT_FALSE(Files::IsUnreadable(folder / "missing"));
    for (auto& untouched : {file, pipe}) {
        EXPECT_TRUE(Files::IsUnreadable(untouched));
        EXPECT_FALSE(Files::Write(untouched, "new"));
        Files::SetAside(untouched, damage);
    }
    EXPECT_EQ(Files::Read(file), "progress");

    Files::BeginRun(folder);
    Files::SetAside(file, std::bad_alloc()); // says nothing about the bytes
    EXPECT_FALSE(Files::Write(file, "new"));
    Files::BeginRun(folder);
    Files::SetAside(file, damage);
    EXPECT_TRUE(Files::Write(file, "new"));
    EXPECT_TRUE(Files::Flush());
    EXPECT_EQ(Files::Read(folder / "saved.unreadable"), "progress");
    EXPECT_EQ(Names(), "pipe saved saved.unreadable");
}

TEST_F(FilesTest, APowerCutTakesTheLastWritesTogether) {
    const auto picture = folder / "pictures" / "1.png", record = folder / "record";
    const auto cut = [](const std::filesystem::path& file) { std::filesystem::resize_file(file, 3); };
    const struct {
        const char* name;
        std::function<void()> cut;
        std::optional<std::string> picture, record;
    } cases[] = {
        {"only a kill", [] {}, "picture", "names 1.png"},
        {"half a picture", [&] { cut(picture); }, std::nullopt, "names nothing"},
        {"half a record", [&] { cut(record); }, std::nullopt, "names nothing"},
        {"the picture's name alone", [&] { std::filesystem::resize_file(picture, 0); }, std::nullopt, "names nothing"},
        {"a picture of zeros", [&] { std::ofstream(picture) << std::string(7, 0); }, std::nullopt, "names nothing"},
        {"deleted by the player", [&] { std::filesystem::remove(picture); }, std::nullopt, "names 1.png"},
    };
    for (auto& c : cases) {
        std::filesystem::remove_all(folder);
        ASSERT_TRUE(Files::Write(record, "names nothing") && Files::Flush()) << c.name;
        refusesToFlush = true;
        EXPECT_TRUE(Files::Write(record, "names a picture to come"));
        EXPECT_TRUE(Files::Write(picture, "picture"));
        EXPECT_TRUE(Files::Write(record, "names 1.png"));
        EXPECT_FALSE(Files::Flush());
        refusesToFlush = false;
        EXPECT_FALSE(Files::Flush()) << "what the disk refused once is lost, whatever it says later";
        c.cut();
        Files::BeginRun(folder);
        EXPECT_EQ(Files::Read(picture), c.picture) << c.name;
        EXPECT_EQ(Files::Read(record), c.record) << c.name;
        EXPECT_EQ(Names(), c.picture ? "1.png pictures record" : "pictures record") << c.name;
    }
}

TEST_F(FilesTest, APowerCutWhileAFlushCleansUpBringsBackNothingOlder) {
    const auto record = folder / "record", other = folder / "other";
    for (int unlinks = 0; unlinks < 8; ++unlinks) {
        ASSERT_TRUE(Files::Write(other, "good") && Files::Write(record, "1") && Files::Flush());
        {
            const std::lock_guard isBusy(disk);
            isAsked = false;
            Files::Write(folder / "first", "");
            while (!isAsked) std::this_thread::yield();
            for (auto* version : {"2", "3"}) Files::Write(record, version); // the disk gets only the last
            unlinksUntilCut = unlinks;
        }
        EXPECT_TRUE(Files::Flush());
        refusesToFlush = true;
        EXPECT_TRUE(Files::Write(other, "new"));
        for (auto& entry : std::filesystem::directory_iterator(folder / "unflushed")) {
            if (Files::Read(entry.path()) == "2") std::filesystem::resize_file(entry.path(), 0);
        }
        std::filesystem::resize_file(other, 1);
        Files::BeginRun(folder);
        refusesToFlush = false;
        unlinksUntilCut = INT_MAX;
        EXPECT_EQ(Files::Read(record), "3") << unlinks;
        EXPECT_EQ(Files::Read(other), "good") << unlinks;
    }
}

// The power went before the rename, so the file and what it held before are one.
TEST_F(FilesTest, WhatGoesBackNeverLandsInAnotherFile) {
    const auto file = folder / "file", other = folder / "other";
    ASSERT_TRUE(Files::Write(file, "its own") && Files::Write(other, "good") && Files::Flush());
    std::filesystem::create_hard_link(file, folder / "unflushed" / "00000000-1-0-file");
    std::filesystem::create_hard_link(other, folder / "unflushed" / "00000001-1-0-other");
    std::filesystem::remove(other);
    std::ofstream(other) << "go";
    Files::BeginRun(folder);
    EXPECT_EQ(Files::Read(file), "its own");
    EXPECT_EQ(Files::Read(other), "good");
}

TEST_F(FilesTest, TwoProgramsMayWriteTheSameFile) {
    Files::Flush();
    std::vector<pid_t> programs(2);
    for (auto& program : programs) {
        program = fork();
        if (program != 0) continue;
        int failures = 0;
        for (int i = 0; i < 300; ++i) failures += !Files::Write(folder / "saved", std::string(size_t(i * 50), 'x'));
        _exit(failures + !Files::Flush());
    }
    for (const pid_t program : programs) {
        int status = -1;
        waitpid(program, &status, 0);
        EXPECT_EQ(status, 0);
    }
    EXPECT_EQ(Files::Read(folder / "saved"), std::string(299 * 50, 'x'));
    EXPECT_EQ(Names(), "saved");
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
    EXPECT_EQ(Files::Read(folder / "preferences.json.unreadable"), "{\"Toggle\":");
}

} // namespace
} // namespace Engine
