#include "kernel/saving/file_manager.h"

#include "engine/system/files.h"
#include "engine/system/time.h"
#include "kernel/saving/local_data_cipher.h"
#include "kernel/services.h"
#include "kernel/text/string_tools.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/game_frame_exception.h"

#include <filesystem>
#include <fstream>
#include <unistd.h>

namespace GameFrame {

namespace fs = std::filesystem;
using StringTools::Lower;

FileManager& FileManager::Instance() {
    static FileManager instance;
    return instance;
}

void FileManager::CheckFileSavePath(const std::string& path, bool deleteBlockingFile) {
    const auto slash = path.find_last_of(path.find('/') != std::string::npos ? "/" : "\\");
    if (slash == std::string::npos) return;
    const std::string folder = path.substr(0, slash);
    if (deleteBlockingFile && IsFileExists(folder)) fs::remove(folder);
    CheckDirection(folder);
}

void FileManager::CheckDirection(const std::string& folder) {
    if (!folder.empty()) fs::create_directories(folder);
}

bool FileManager::IsFileExists(const std::string& path) const {
    std::error_code error;
    return fs::is_regular_file(path, error);
}
bool FileManager::IsDirectoryExists(const std::string& path) const {
    std::error_code error;
    return fs::is_directory(path, error);
}

std::string FileManager::ReadFileText(const std::string& path, bool) const {
    std::string text = ReadFileBytes(path).value_or("");
    return text.starts_with("\xEF\xBB\xBF") ? text.substr(3) : text;
}

std::optional<std::string> FileManager::ReadFileBytes(const std::string& path) const { return Files::Read(path); }

std::optional<FileManager::Paths> FileManager::ReadAllLines(const std::string& path) const {
    if (!IsFileExists(path)) return std::nullopt;
    Paths lines;
    const std::string text = ReadFileText(path);
    for (size_t from = 0; from < text.size();) {
        const size_t to = std::min(text.find_first_of("\r\n", from), text.size());
        lines.push_back(text.substr(from, to - from));
        from = to + (text.compare(to, 2, "\r\n") == 0 ? 2 : 1);
    }
    return lines;
}

int64_t FileManager::GetFileSize(const std::string& path) const {
    return IsFileExists(path) ? int64_t(fs::file_size(path)) : 0;
}

bool FileManager::SaveFile(const std::string& path, std::string_view text, bool) { return SaveFileBytes(path, text); }

namespace {
// In the nearest folder that is there: without that right more room doesn't help.
bool MayWriteAt(fs::path path) {
    std::error_code error;
    do path = path.parent_path();
    while (path.has_relative_path() && !fs::exists(path, error));
    return euidaccess(path.c_str(), W_OK) == 0;
}
} // namespace

bool FileManager::SaveFileBytes(const std::string& path, std::string_view bytes) {
    bool isSaved = false;
    try {
        CheckFileSavePath(path, false);
        isSaved = Files::Write(path, bytes);
    } catch (const fs::filesystem_error& error) { CLog::Error(path, error.what()); }
    if (!isSaved) ShowSaveErrorNotice(MayWriteAt(path) ? "GF.SaveDataError" : "GF.SaveForbidden");
    return isSaved;
}

namespace {
void WriteWhole(const std::string& path, std::string_view bytes) {
    if (!Files::Write(path, bytes)) throw std::runtime_error("can't write " + path);
}
} // namespace

void FileManager::SaveLine(const std::string& path, const std::string& line) {
    CheckFileSavePath(path, true);
    std::ofstream file(path, std::ios::app | std::ios::binary);
    file << line << '\n' << std::flush;
    if (!file) throw std::runtime_error("can't write " + path);
}

void FileManager::SaveAllLines(const std::string& path, const Paths& lines) {
    CheckFileSavePath(path, true);
    std::string text;
    for (auto& line : lines) text += line + '\n';
    WriteWhole(path, text);
}

void FileManager::SaveFileByCode(const std::string& path, const std::string& text, const std::string& encoding) {
    CheckFileSavePath(path, true);
    const std::string mark = encoding.starts_with("UTF") ? "\xEF\xBB\xBF" : "";
    WriteWhole(path, StringTools::Encode(mark + text, encoding));
}

void FileManager::CopyFile(const std::string& from, const std::string& to) {
    if (!IsFileExists(from)) return;
    const auto bytes = ReadFileBytes(from);
    if (!bytes) throw std::runtime_error("can't read " + from);
    CheckFileSavePath(to, true);
    WriteWhole(to, *bytes);
}

void FileManager::MoveFile(const std::string& from, const std::string& to) {
    if (IsFileExists(from)) fs::rename(from, to);
}

void FileManager::DelFile(const std::string& path) {
    if (IsFileExists(path)) fs::remove(path);
}
void FileManager::DelFolder(const std::string& folder) {
    if (IsDirectoryExists(folder)) fs::remove_all(folder);
}

void FileManager::DeletDir(const std::string& folder) {
    if (!IsDirectoryExists(folder)) return;
    try {
        const std::vector<fs::path> entries(fs::directory_iterator(folder), {});
        for (auto& entry : entries) fs::remove_all(entry);
    } catch (const std::exception& error) { CLog::Log("删除文件夹发生异常=" + std::string(error.what())); }
}

void FileManager::MoveFolder(const std::string& from, const std::string& to) {
    if (!IsDirectoryExists(from)) return;
    fs::create_directories(to);
    fs::remove(to); // throws when something is in it
    fs::rename(from, to);
}

bool FileManager::RemoveEmptyDirectory(const std::string& folder) {
    if (folder.empty()) throw GameFrameException("Directory name is invalid.");
    std::error_code error;
    if (!fs::is_directory(folder, error)) return false;
    bool isEmpty = true;
    for (auto& entry : fs::directory_iterator(folder, error)) {
        if (!entry.is_directory(error) || !RemoveEmptyDirectory(entry.path().string())) isEmpty = false;
    }
    return isEmpty && fs::remove(folder, error);
}

// Listings

namespace {

template <class F> FileManager::Paths List(const std::string& folder, bool isDeep, F isWanted) {
    FileManager::Paths files, folders;
    for (auto& entry : fs::directory_iterator(folder)) {
        const std::string path = StringTools::ChangePathFormat(entry.path().string());
        if (entry.is_directory())
            folders.push_back(path);
        else if (isWanted(path))
            files.push_back(path);
    }
    if (!isDeep) return files;
    for (auto& below : folders) {
        const auto more = List(below, true, isWanted);
        files.insert(files.end(), more.begin(), more.end());
    }
    return files;
}

auto HasExtension(const std::string& extension) {
    return [extension](const std::string& path) { return FilePathHelper::GetExName(path) == extension; };
}
auto HasOtherExtension(const std::string& extension) {
    return [extension](const std::string& path) { return FilePathHelper::GetExName(path) != extension; };
}
bool IsAmong(const std::string& path, const FileManager::Paths& extensions) {
    const auto own = FilePathHelper::GetExName(path);
    return own && std::find(extensions.begin(), extensions.end(), Lower(*own)) != extensions.end();
}

} // namespace

FileManager::Paths FileManager::GetSubFiles(const std::string& folder, const std::string& extension) const {
    return IsDirectoryExists(folder) ? List(folder, false, HasExtension(extension)) : Paths();
}
FileManager::Paths FileManager::GetSubFilesExcept(const std::string& folder, const std::string& extension) const {
    return IsDirectoryExists(folder) ? List(folder, false, HasOtherExtension(extension)) : Paths();
}

std::optional<FileManager::Paths> FileManager::GetSubFolders(const std::string& folder) const {
    if (!IsDirectoryExists(folder)) return std::nullopt;
    Paths folders;
    for (auto& entry : fs::directory_iterator(folder)) {
        if (entry.is_directory()) folders.push_back(StringTools::ChangePathFormat(entry.path().string()));
    }
    return folders;
}

std::optional<FileManager::Paths> FileManager::GetAllFiles(const std::string& folder,
                                                           const std::string& extension) const {
    if (!IsDirectoryExists(folder)) return std::nullopt;
    return List(folder, true,
                [&](const std::string& path) { return extension.empty() || IsAmong(path, {Lower(extension)}); });
}
std::optional<FileManager::Paths> FileManager::GetAllFilesExcept(const std::string& folder,
                                                                 const std::string& extension) const {
    if (!IsDirectoryExists(folder)) return std::nullopt;
    return List(folder, true, HasOtherExtension(extension));
}
FileManager::Paths FileManager::GetAllFilesIncludeList(const std::string& folder, Paths& extensions) const {
    for (auto& extension : extensions) extension = Lower(extension);
    return List(folder, true, [&](const std::string& path) { return IsAmong(path, extensions); });
}
FileManager::Paths FileManager::GetAllFilesExceptList(const std::string& folder, Paths& extensions) const {
    for (auto& extension : extensions) extension = Lower(extension);
    return List(folder, true, [&](const std::string& path) { return !IsAmong(path, extensions); });
}

// Enciphered files

std::string FileManager::DecryptString(std::string_view bytes) const { return LocalDataCipher::DecryptToString(bytes); }
std::string FileManager::ReadFilByEncrypt(const std::string& path) const {
    return LocalDataCipher::ReadEncryptedText(path);
}
bool FileManager::SaveFileByEncrypt(const std::string& path, const std::string& text, bool) {
    return LocalDataCipher::EncryptTextToFile(path, text);
}
bool FileManager::EncryptFile(const std::string& path) { return LocalDataCipher::EncryptFileInPlace(path); }
void FileManager::EncryptAssetBundle(const std::string& bundleName, const std::string& path, const std::string& key) {
    LocalDataCipher::EncryptAssetBundleFile(bundleName, path, key);
}
std::string FileManager::ReadGameData(const std::string& path) const { return LocalDataCipher::ReadGameDataText(path); }
bool FileManager::SaveGameData(const std::string& path, const std::string& text) {
    return LocalDataCipher::SaveGameDataText(path, text);
}

void FileManager::SaveWebGLFile(const std::string& key, const std::string& value) {
    CLog::Log("调用小游戏存储数据：key[" + key + "] value[" + value + "]");
    Services::Sdk().SetOtherPlatformText(key, value);
}

std::string FileManager::ReadWebGLFile(const std::string& key) const {
    const std::string value = Services::Sdk().GetOtherPlatformText(key);
    CLog::Log("调用小游戏读取数据：key[" + key + "] value[" + value + "]");
    return value;
}

void FileManager::ShowSaveErrorNotice(const char* text) {
    if (Time::Now() <= nextSaveErrorNoticeTime && nextSaveErrorNoticeTime > 0) return;
    nextSaveErrorNoticeTime = Time::Now() + 3;
    Services::Sdk().ShowToast(Services::Presentation().FrameworkText(text));
}

// Parts of paths

namespace FilePathHelper {

using StringTools::GetFirstMatch;

std::string RemoveExName(const std::string& text) { return GetFirstMatch(text, R"([^.]+(?=\.))").value_or(text); }
std::optional<std::string> GetExName(const std::string& text) {
    return GetFirstMatch(text, R"((?<=\\[^\\]+.)[^\\.]+$|(?<=/[^/]+.)[^/.]+$)");
}
std::optional<std::string> GetFileName(const std::string& text) {
    return GetFirstMatch(text, R"((?<=\\)[^\\]+$|(?<=/)[^/]+$)");
}
std::optional<std::string> GetPackName(const std::string& text) { return GetFirstMatch(text, R"((?<=\\)[^\\.]+$)"); }
std::optional<std::string> GetTableName(const std::string& text) {
    return GetFirstMatch(text, R"((?<=\\)[^\\.]+(?=\.))");
}

} // namespace FilePathHelper

} // namespace GameFrame
