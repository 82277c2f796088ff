#include "kernel/saving/local_data_cipher.h"

#include "engine/system/files.h"
#include "engine/system/log.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/data_manager.h"
#include "kernel/saving/file_manager.h"
#include "kernel/saving/game_path.h"
#include "kernel/saving/md5.h"
#include "kernel/saving/xxtea.h"
#include "kernel/text/text_form.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

namespace {

constexpr const char *DefaultKey = DEFAULT_KEY, *GeneralKey = GENERAL_KEY, *LoginDataKey = LOGIN_DATA_KEY;

std::string FileBytes(const std::string& path) {
    auto bytes = FileManager::Instance().ReadFileBytes(path);
    if (!bytes) throw std::runtime_error("no file " + path);
    return *bytes;
}

// A saved text, empty when there is none. A damaged one is set aside: whoever reads it writes it anew.
std::string ReadSaved(const std::string& path, const std::string& failure) {
    const auto bytes = FileManager::Instance().ReadFileBytes(path);
    if (!bytes) return "";
    try {
        return XXTEAHelper::Decrypt(*bytes, LoginDataKey);
    } catch (const std::exception& error) {
        CLog::Error(failure + error.what());
        Files::SetAside(path, error);
        return "";
    }
}

} // namespace

std::string LocalDataCipher::DecryptBytes(std::string_view bytes, const std::string& key) {
    return XXTEAHelper::Decrypt(bytes, key.empty() ? DefaultKey : key);
}
std::string LocalDataCipher::EncryptFileBytes(const std::string& path) {
    return XXTEAHelper::Encrypt(FileBytes(path), GeneralKey);
}
std::string LocalDataCipher::DecryptFileBytes(const std::string& path) {
    return XXTEAHelper::Decrypt(FileBytes(path), GeneralKey);
}
std::string LocalDataCipher::DecryptToString(std::string_view bytes) { return XXTEAHelper::Decrypt(bytes, GeneralKey); }

std::string LocalDataCipher::ReadEncryptedText(const std::string& path) {
    return FileManager::Instance().IsFileExists(path) ? DecryptFileBytes(path) : "";
}
bool LocalDataCipher::EncryptTextToFile(const std::string& path, const std::string& text) {
    return FileManager::Instance().SaveFileBytes(path, XXTEAHelper::Encrypt(text, GeneralKey));
}
bool LocalDataCipher::EncryptFileInPlace(const std::string& path) {
    return FileManager::Instance().SaveFileBytes(path, EncryptFileBytes(path));
}
bool LocalDataCipher::EncryptFileWithKey(const std::string& path, const std::string& key) {
    const std::string enciphered = XXTEAHelper::Encrypt(FileBytes(path), key.empty() ? DefaultKey : key);
    return FileManager::Instance().SaveFileBytes(path, enciphered);
}

std::string LocalDataCipher::ReadGameDataText(const std::string& path) {
    return ReadSaved(path, "读取本地文件[" + path + "]发生异常");
}

bool LocalDataCipher::SaveGameDataText(const std::string& path, const std::string& text) {
    return FileManager::Instance().SaveFileBytes(path, XXTEAHelper::Encrypt(text, LoginDataKey));
}

std::string LocalDataCipher::LocalDataPath(const std::string& name, bool perUser) {
    const auto& paths = GamePath::Instance();
    return (perUser ? paths.MineGameDataPath : paths.MineGameDataBasePath) + name + ".txt";
}

namespace {
// What is enciphered on the disk doesn't stand in the log either.
void LogDataFile(const char* what, const std::string& path, const std::string& text) {
    CLog::GameModelLog(Format("Login:{0}本地数据文件=savePath:[{1}]  str[{2} bytes]", what, path, text.size()));
}
} // namespace

std::string LocalDataCipher::ReadLocalDataFile(const std::string& name, bool perUser) {
    const std::string path = LocalDataPath(name, perUser);
    const std::string text = ReadSaved(path, "读取[" + name + "]本地文件发生异常:");
    if (!text.empty()) LogDataFile("读取", path, text);
    return text;
}

bool LocalDataCipher::SaveLocalDataFile(const std::string& name, const std::string& text, bool perUser) {
    const std::string path = LocalDataPath(name, perUser);
    LogDataFile("存储", path, text);
    return SaveGameDataText(path, text);
}

void LocalDataCipher::ClearLocalData() {
    const std::string root = GamePath::Instance().RootPath;
    FileManager::Instance().DeletDir(root + AppSetting::MineGameName());
    FileManager::Instance().DeletDir(root + "UserData");
    DataManagerPool::holdsDeletedData = true;
    DataManagerPool::SetStorageDisabled(true);
    CLog::FrameworkLog("清空本地数据文件夹");
}

void LocalDataCipher::EncryptAssetBundleFile(const std::string& bundleName, const std::string& path,
                                             const std::string& key) {
    if (bundleName.starts_with("data/")) {
        Engine::Log::Info("单独混淆配置文件：" + path);
        EncryptFileWithKey(path, key);
        return;
    }
    try {
        const std::string bytes = FileBytes(path);
        const std::string digest = MD5Utils::MD5(bytes);
        std::string header;
        while (header.size() < AppSetting::BundleOffset) header += digest;
        std::reverse(header.begin(), header.end());
        header = XXTEAHelper::Encrypt(header, key.empty() ? GeneralKey : key).substr(0, AppSetting::BundleOffset);
        FileManager::Instance().SaveFileBytes(path, header + bytes);
    } catch (const std::exception& error) {
        Engine::Log::Error("加密文件错误：" + path);
        Engine::Log::Error("异常信息：" + std::string(error.what()));
    }
}

} // namespace GameFrame
