#include "resources/package/bundle_encryption.h"

#include "engine/system/files.h"
#include "kernel/saving/local_data_cipher.h"
#include "kernel/text/string_tools.h"

namespace GameFrame {

namespace {

void Scramble(char* bytes, size_t count) { // and back
    constexpr char Key = 0x5A;
    for (size_t i = 0; i < count; ++i) bytes[i] ^= Key;
}

std::string FileBytes(const std::string& path) {
    auto bytes = Engine::Files::Read(path);
    if (!bytes) throw std::runtime_error("\"" + path + "\" can't be read");
    return *bytes;
}

} // namespace

EncryptResult FileStreamEncryption(const std::string&, const std::string& path) {
    std::string bytes = FileBytes(path);
    Scramble(bytes.data(), bytes.size());
    return {BundleLoadMethod::Stream, bytes};
}

EncryptResult MemoryEncryption(const std::string&, const std::string& path) {
    return {BundleLoadMethod::Memory, LocalDataCipher::EncryptFileBytes(path)};
}

EncryptResult VexEncryption(const std::string& bundleName, const std::string& path) {
    for (auto data : {"data_level", "data_config"}) {
        if (bundleName.find(data) != std::string::npos) return MemoryEncryption(bundleName, path);
    }
    const uint64_t offset = BundleDecryptionServices::LoadFromFileOffset(bundleName);
    return {BundleLoadMethod::FileOffset, std::string(offset, '\0') + FileBytes(path)};
}

size_t BundleStream::Read(void* buffer, size_t count) {
    char* bytes = static_cast<char*>(buffer);
    file.read(bytes, std::streamsize(count));
    const auto got = size_t(file.gcount());
    Scramble(bytes, got);
    return got;
}

uint64_t BundleDecryptionServices::LoadFromFileOffset(const std::string& bundleName) {
    return StringTools::ToUtf16(bundleName).size();
}

std::string BundleDecryptionServices::LoadFromMemory(const std::string& path) {
    return LocalDataCipher::DecryptFileBytes(path);
}

} // namespace GameFrame
