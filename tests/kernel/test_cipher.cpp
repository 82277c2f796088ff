#include "kernel/saving/local_data_cipher.h"
#include "kernel/saving/md5.h"
#include "kernel/saving/xxtea.h"
#include "kernel_test.h"

#include <openssl/evp.h>

namespace GameFrame {
namespace {

class Cipher : public KernelTest {};

TEST_F(Cipher, WritesTheBytesThatStoredFilesHold) {
    const std::pair<const char*, const char*> cases[] = {
        {"A", "770dfa894fe847ef"},
        {"12345678", "3fcb36bf61758081216c3e15"},
        {R"({"a":"你"})", "a04c5e29daa4fd0b156c90fc6a6b0367"},
        {"", ""},
    };
    for (auto& [plain, enciphered] : cases) {
        const std::string bytes = XXTEAHelper::Encrypt(plain, "KarmLoft");
        EXPECT_EQ(Hex(bytes), enciphered) << plain;
        EXPECT_EQ(XXTEAHelper::Decrypt(bytes, "KarmLoft, of which eight characters count"), plain);
    }
    std::vector<uint32_t> words(2);
    EXPECT_EQ(Hex(XXTEAHelper::ToByteArray(XXTEAHelper::Encrypt(words, {}), false)), "ab043705808c5d57");
    EXPECT_EQ(MD5Utils::MD5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
}

TEST_F(Cipher, HasMD5WhereTheSystemForbidsIt) {
    EVP_set_default_properties(nullptr, "fips=yes");
    EXPECT_EQ(MD5Utils::MD5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    EVP_set_default_properties(nullptr, "");
}

TEST_F(Cipher, RefusesDamagedData) {
    const std::string bytes = XXTEAHelper::Encrypt("twenty-three characters", "KarmLoft");
    EXPECT_THROW(XXTEAHelper::Decrypt(bytes, "another"), std::runtime_error);
    for (size_t length = 1; length < bytes.size(); ++length) {
        EXPECT_THROW(XXTEAHelper::Decrypt(bytes.substr(0, length), "KarmLoft"), std::runtime_error) << length;
    }
}

TEST_F(Cipher, PutsAHeaderBeforeABundleAndEnciphersAConfiguration) {
    const std::string path = GamePath::Instance().RootPath + "bundle", bytes(1001, 'x');
    FileManager::Instance().SaveFileBytes(path, bytes);
    LocalDataCipher::EncryptAssetBundleFile("ui/loading", path, "");
    const std::string file = *FileManager::Instance().ReadFileBytes(path);
    std::string header;
    while (header.size() < 512) header += MD5Utils::MD5(bytes);
    std::reverse(header.begin(), header.end());
    EXPECT_EQ(file, XXTEAHelper::Encrypt(header, "KarmLoft").substr(0, 512) + bytes);

    FileManager::Instance().SaveFileBytes(path, bytes);
    LocalDataCipher::EncryptAssetBundleFile("data/config", path, "");
    EXPECT_EQ(LocalDataCipher::DecryptBytes(*FileManager::Instance().ReadFileBytes(path), ""), bytes);
}

} // namespace
} // namespace GameFrame
