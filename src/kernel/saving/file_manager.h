#pragma once
// The framework's door to the local files. A file is replaced whole or not at all; a player whose progress can't be
// saved is told, at most every three seconds.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace GameFrame {

class FileManager {
public:
    using Paths = std::vector<std::string>;
    static FileManager& Instance();

    void CheckFileSavePath(const std::string& path, bool deleteBlockingFile); // makes the folder of a file
    void CheckDirection(const std::string& folder);
    bool IsFileExists(const std::string& path) const;
    bool IsDirectoryExists(const std::string& path) const;

    std::string ReadFileText(const std::string& path, bool utf8 = true) const; // empty for a missing file
    std::optional<std::string> ReadFileBytes(const std::string& path) const;
    std::optional<Paths> ReadAllLines(const std::string& path) const;
    int64_t GetFileSize(const std::string& path) const;

    // The one way of saving, for texts and pictures alike: a picture goes before the record that names it. False when
    // the file could not be written; then the old one is as it was. The others throw.
    bool SaveFileBytes(const std::string& path, std::string_view bytes);
    bool SaveFile(const std::string& path, std::string_view text, bool utf8 = true);
    void SaveLine(const std::string& path, const std::string& line);
    void SaveAllLines(const std::string& path, const Paths& lines);

    void SaveFileByCode(const std::string& path, const std::string& text, const std::string& encoding); // "UTF-16LE"

    void CopyFile(const std::string& from, const std::string& to);
    void MoveFile(const std::string& from, const std::string& to);
    void DelFile(const std::string& path);
    void DeleteFile(const std::string& path) { DelFile(path); }
    void DelFolder(const std::string& folder);
    void DelDir(const std::string& folder) { DelFolder(folder); }
    void DeletDir(const std::string& folder); // what is in it, not the folder itself
    void MoveFolder(const std::string& from, const std::string& to);
    bool RemoveEmptyDirectory(const std::string& folder);

    // Full paths. "Sub" looks into the folder only, "All" into every folder below.
    Paths GetSubFiles(const std::string& folder, const std::string& extension) const;
    Paths GetSubFilesExcept(const std::string& folder, const std::string& extension) const;
    std::optional<Paths> GetSubFolders(const std::string& folder) const;
    std::optional<Paths> GetAllFiles(const std::string& folder, const std::string& extension) const;
    std::optional<Paths> GetAllFilesExcept(const std::string& folder, const std::string& extension) const;
    // Both lower the case of the caller's list.
    Paths GetAllFilesIncludeList(const std::string& folder, Paths& extensions) const;
    Paths GetAllFilesExceptList(const std::string& folder, Paths& extensions) const;

    // Enciphered files: see LocalDataCipher.
    std::string DecryptString(std::string_view bytes) const;
    std::string ReadFilByEncrypt(const std::string& path) const;
    bool SaveFileByEncrypt(const std::string& path, const std::string& text, bool flag = false);
    bool EncryptFile(const std::string& path);
    void EncryptAssetBundle(const std::string& bundleName, const std::string& path, const std::string& key);
    std::string ReadGameData(const std::string& path) const;
    bool SaveGameData(const std::string& path, const std::string& text);

    // The store of another platform, used there instead of files.
    void SaveWebGLFile(const std::string& key, const std::string& value);
    std::string ReadWebGLFile(const std::string& key) const;

private:
    void ShowSaveErrorNotice(const char* text); // by its key
    double nextSaveErrorNoticeTime = 0;
};

// Parts of paths; "\" separates as "/" does.
namespace FilePathHelper {
std::string RemoveExName(const std::string& text); // the first run of characters directly before a "."
// Behind the separator: at least two characters, then what holds no "." up to the end. "dir/abc" gives "c".
std::optional<std::string> GetExName(const std::string& text);
std::optional<std::string> GetFileName(const std::string& text);
std::optional<std::string> GetPackName(const std::string& text);
std::optional<std::string> GetTableName(const std::string& text);
} // namespace FilePathHelper

} // namespace GameFrame
