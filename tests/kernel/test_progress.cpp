#include "failing_open.h"
#include "full_disk.h"
#include "kernel/saving/local_data_cipher.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/random_helper.h"
#include "kernel_test.h"
#include "saved_model.h"

#include <csignal>
#include <sys/wait.h>

namespace GameFrame {

DEFINE_TYPE(SavedModel)

namespace {

class SavedProgress : public KernelTest {
protected:
    static std::string File() { return LocalDataCipher::LocalDataPath("SavedModel", true); }
    static std::string SettingsFile() { return GamePath::Instance().UserDataPath + "UserData.txt"; }
    static Progress Saved() {
        const auto model = New<SavedModel>();
        model->OnInit();
        return model->progress;
    }
    static bool Save(int level, size_t size) {
        const auto model = New<SavedModel>();
        model->progress = {level, std::string(size, 'x')};
        model->OnSave();
        return model->IsStored();
    }
    static void Restart() {
        Files::BeginRun(Application::PersistentDataPath());
        UserDataPrefs::Reset();
        UserDataPrefs::OnInit();
    }
};

TEST_F(SavedProgress, ThePoolKeepsTheGamesModels) {
    auto& pool = DataManagerPool::Instance();
    pool.OnInit();
    const auto model = pool.GetModel<SavedModel>();
    model->progress.level = 6;
    DataManagerPool::SetStorageDisabled(true); // as while a login runs
    pool.SaveData();
    EXPECT_EQ(Saved().level, 0);
    model->OnSave(); // the player has just got there
    EXPECT_EQ(Saved().level, 6);
    model->progress.level = 7;
    pool.OnRelease();
    EXPECT_EQ(Saved().level, 7);
    EXPECT_FALSE(pool.GetModel<SavedModel>());
    pool.OnInit();
    EXPECT_EQ(pool.GetModel<SavedModel>()->progress.level, 7);
    AppSetting::SetMineGameName("Another");
    pool.OnInit();
    EXPECT_FALSE(pool.GetModel<SavedModel>());
    AppSetting::SetMineGameName("Velmira2");
}

TEST_F(SavedProgress, SurvivesAKillAtAnyMoment) {
    const std::string picture = GamePath::Instance().MineGameDataPath + "picture.png";
    CLog::IsShowLog = false;
    for (int round = 0; round < 25; ++round) {
        int channel[2];
        ASSERT_EQ(pipe(channel), 0);
        const pid_t child = fork();
        if (child == 0) {
            UserDataPrefs::OnInit();
            for (int level = 1;; ++level) {
                FileManager::Instance().SaveFileBytes(picture, std::string(size_t(level), 'x'));
                Save(level, size_t(level * 7919 % 300000));
                UserDataPrefs::SetInt("level", level);
                UserDataPrefs::OnSave();
                if (write(channel[1], &level, sizeof level) < 0) _exit(1);
            }
        }
        close(channel[1]);
        int level = 0, saved = 0;
        ASSERT_EQ(read(channel[0], &saved, sizeof saved), ssize_t(sizeof saved)); // it is at work
        usleep(useconds_t(RandomHelper::Random(0, 20000)));
        kill(child, SIGKILL);
        while (read(channel[0], &level, sizeof level) == sizeof level) saved = level;
        close(channel[0]);
        waitpid(child, nullptr, 0);

        Restart();
        const Progress progress = Saved();
        EXPECT_TRUE(progress.level == saved || progress.level == saved + 1) << progress.level << " for " << saved;
        EXPECT_EQ(progress.note.size(), size_t(progress.level * 7919 % 300000));
        const int pictured = int(FileManager::Instance().GetFileSize(picture));
        EXPECT_TRUE(pictured == progress.level || pictured == progress.level + 1) << pictured << " for " << saved;
        const int setting = UserDataPrefs::GetInt("level");
        EXPECT_TRUE(setting == saved || setting == saved + 1) << setting << " for " << saved;
        EXPECT_EQ(FileManager::Instance().GetAllFiles(GamePath::Instance().RootPath, "")->size(), 3u); // no litter
    }
    CLog::IsShowLog = true;
}

TEST_F(SavedProgress, SurvivesAFullDisk) {
    struct Toasts : SdkServices {
        int shown = 0, reported = 0;
        void ShowToast(const std::string&) override { ++shown; }
        void ReportUserDataSaved(const std::string&) override { ++reported; }
    } toasts;
    Install<SdkServices>(&toasts);
    UserDataPrefs::OnInit();
    UserDataPrefs::SetInt("level", 3);
    UserDataPrefs::OnSave();
    EXPECT_TRUE(Save(3, 100));
    UserDataPrefs::SetInt("level", 4);
    {
        const FullDisk full;
        EXPECT_FALSE(Save(4, 100));
        UserDataPrefs::OnSave();
        Time::Advance(3.1);
        Save(4, 100);
    }
    EXPECT_EQ(toasts.shown, 2); // at most one in three seconds
    EXPECT_EQ(Saved().level, 3);
    UserDataPrefs::OnSave(); // tries again though nothing changed since
    EXPECT_EQ(toasts.reported, 2);
    EXPECT_TRUE(Files::Flush());
    Restart();
    EXPECT_EQ(UserDataPrefs::GetInt("level"), 4);
    EXPECT_EQ(FileManager::Instance().GetAllFiles(GamePath::Instance().RootPath, "")->size(), 2u); // no litter
}

TEST_F(SavedProgress, WithoutTheRightToWriteNobodyAsksForRoom) {
    struct Notices : SdkServices, PresentationServices {
        std::string shown;
        void ShowToast(const std::string& text) override { shown = text; }
        std::string FrameworkText(const std::string& key) override { return key; }
    } notices;
    Install<SdkServices>(&notices);
    Install<PresentationServices>(&notices);
    const uid_t me = geteuid();
    chmod(GamePath::Instance().RootPath.c_str(), 0555);
    if (me == 0) ASSERT_EQ(seteuid(65534), 0); // nothing is forbidden to root
    EXPECT_FALSE(FileManager::Instance().SaveFile(GamePath::Instance().RootPath + "new/file", "text"));
    if (me == 0) ASSERT_EQ(seteuid(me), 0);
    chmod(GamePath::Instance().RootPath.c_str(), 0755);
    EXPECT_EQ(notices.shown, "GF.SaveForbidden");
}

TEST_F(SavedProgress, AFileCutAtAnyLengthIsKept) {
    Save(9, 20);
    const std::string whole = *FileManager::Instance().ReadFileBytes(File());
    for (size_t length = 1; length < whole.size(); ++length) {
        const std::string cut = whole.substr(0, length);
        FileManager::Instance().SaveFileBytes(File(), cut);
        EXPECT_EQ(Saved().level, 0);
        Save(1, 0);
        EXPECT_EQ(FileManager::Instance().ReadFileBytes(File() + ".unreadable"), cut);
        FileManager::Instance().DeleteFile(File() + ".unreadable");
    }

    UserDataPrefs::OnInit();
    UserDataPrefs::SetString("first", "a } in a text");
    UserDataPrefs::SetInt("second", 22);
    UserDataPrefs::OnSave();
    const std::string settings = FileManager::Instance().ReadFileText(SettingsFile());
    const size_t firstEnds = settings.find("},{") + 1, secondEnds = settings.size() - 2;
    for (size_t length = 1; length < settings.size(); ++length) {
        FileManager::Instance().SaveFile(SettingsFile(), settings.substr(0, length));
        Restart();
        EXPECT_EQ(FileManager::Instance().ReadFileText(SettingsFile() + ".unreadable"), settings.substr(0, length));
        FileManager::Instance().DeleteFile(SettingsFile() + ".unreadable");
        Restart(); // as after a kill: what could be read has been stored
        EXPECT_EQ(UserDataPrefs::GetString("first"), length < firstEnds ? "" : "a } in a text") << length;
        EXPECT_EQ(UserDataPrefs::GetInt("second"), length < secondEnds ? 0 : 22) << length;
    }
}

TEST_F(SavedProgress, WhatCantBeReadNowIsNotWrittenOver) {
    UserDataPrefs::OnInit();
    UserDataPrefs::SetInt("level", 9);
    UserDataPrefs::OnSave();
    Save(9, 20);
    UserDataPrefs::Reset();
    {
        const FailingOpen always(".txt", 1000);
        EXPECT_EQ(Saved().level, 0);
        UserDataPrefs::OnInit();
    }
    EXPECT_FALSE(Save(1, 0));
    UserDataPrefs::SetInt("level", 1);
    UserDataPrefs::OnSave();
    Restart();
    EXPECT_EQ(Saved().level, 9);
    EXPECT_EQ(UserDataPrefs::GetInt("level"), 9);
}

} // namespace
} // namespace GameFrame
