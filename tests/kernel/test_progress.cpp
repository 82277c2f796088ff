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
    static void Save(int level, size_t size) {
        const auto model = New<SavedModel>();
        model->progress = {level, std::string(size, 'x')};
        model->OnSave();
    }
};

TEST_F(SavedProgress, ThePoolKeepsTheGamesModels) {
    auto& pool = DataManagerPool::Instance();
    pool.OnInit();
    pool.GetModel<SavedModel>()->progress.level = 7;
    DataManagerPool::SetStorageDisabled(true);
    pool.SaveData();
    EXPECT_EQ(Saved().level, 0);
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
    CLog::IsShowLog = false;
    for (int round = 0; round < 25; ++round) {
        int channel[2];
        ASSERT_EQ(pipe(channel), 0);
        const pid_t child = fork();
        if (child == 0) {
            UserDataPrefs::OnInit();
            for (int level = 1;; ++level) {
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

        const Progress progress = Saved();
        EXPECT_TRUE(progress.level == saved || progress.level == saved + 1) << progress.level << " for " << saved;
        EXPECT_EQ(progress.note.size(), size_t(progress.level * 7919 % 300000));
        UserDataPrefs::Reset();
        UserDataPrefs::OnInit();
        const int setting = UserDataPrefs::GetInt("level");
        EXPECT_TRUE(setting == saved || setting == saved + 1) << setting << " for " << saved;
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
    Save(3, 100);
    UserDataPrefs::SetInt("level", 4);
    {
        const FullDisk full;
        Save(4, 100);
        UserDataPrefs::OnSave();
        Time::Advance(3.1);
        Save(4, 100);
    }
    EXPECT_EQ(toasts.shown, 2); // at most one in three seconds
    EXPECT_EQ(Saved().level, 3);
    UserDataPrefs::OnSave(); // tries again though nothing changed since
    EXPECT_EQ(toasts.reported, 2);
    UserDataPrefs::Reset();
    UserDataPrefs::OnInit();
    EXPECT_EQ(UserDataPrefs::GetInt("level"), 4);
    EXPECT_EQ(FileManager::Instance().GetAllFiles(GamePath::Instance().RootPath, "")->size(), 2u); // no litter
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
    UserDataPrefs::SetInt("first", 1);
    UserDataPrefs::SetInt("second", 2);
    UserDataPrefs::OnSave();
    const std::string settings = FileManager::Instance().ReadFileText(SettingsFile());
    const size_t firstEnds = settings.find('}');
    for (size_t length = 1; length < settings.size(); ++length) {
        FileManager::Instance().SaveFile(SettingsFile(), settings.substr(0, length));
        UserDataPrefs::Reset();
        UserDataPrefs::OnInit();
        const bool isAside = FileManager::Instance().IsFileExists(SettingsFile() + ".unreadable");
        EXPECT_TRUE(isAside || length <= firstEnds || UserDataPrefs::GetInt("first") == 1) << length;
        FileManager::Instance().DeleteFile(SettingsFile() + ".unreadable");
    }
}

} // namespace
} // namespace GameFrame
