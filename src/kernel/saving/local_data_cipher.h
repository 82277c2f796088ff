#pragma once
// Enciphers the application's files under the key of their kind. The keys are settings of the build, shared with the
// packer; stored files depend on them.

#include <string>
#include <string_view>

namespace GameFrame {

class LocalDataCipher {
public:
    // The default key for an empty one. Deciphering throws when the data is damaged or the key another.
    static std::string DecryptBytes(std::string_view bytes, const std::string& key);
    static std::string EncryptFileBytes(const std::string& path);
    static std::string DecryptFileBytes(const std::string& path);
    static std::string DecryptToString(std::string_view bytes);
    static std::string ReadEncryptedText(const std::string& path);
    static bool EncryptTextToFile(const std::string& path, const std::string& text);
    static bool EncryptFileInPlace(const std::string& path);
    static bool EncryptFileWithKey(const std::string& path, const std::string& key);

    // With the login-data key. Reading answers an empty text for a file that is missing, damaged (then it is set aside)
    // or can't be read now (then it isn't written in this run).
    static std::string ReadGameDataText(const std::string& path);
    static bool SaveGameDataText(const std::string& path, const std::string& text);

    // The file of a saved model: in the user's folder or the game's.
    static std::string LocalDataPath(const std::string& name, bool perUser);
    static std::string ReadLocalDataFile(const std::string& name, bool perUser);
    static bool SaveLocalDataFile(const std::string& name, const std::string& text, bool perUser);
    static void ClearLocalData();

    // A bundle below "data/" is enciphered whole, any other gets a header in front.
    static void EncryptAssetBundleFile(const std::string& bundleName, const std::string& path, const std::string& key);
};

} // namespace GameFrame
