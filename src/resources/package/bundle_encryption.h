#pragma once
// How the package pipeline's bundles are stored enciphered, and read again. A build chooses one of the three ways; the
// package's manifest keeps with each bundle how it is to be read.
// This game never runs it, only its tests do: it was asked for and stays.

#include <cstdint>
#include <fstream>
#include <string>

namespace GameFrame {

enum class BundleLoadMethod { Normal, FileOffset, Memory, Stream };

struct EncryptResult {
    BundleLoadMethod method;
    std::string bytes; // to be stored
};

// Of the built bundle at the path. A missing file throws.
EncryptResult FileStreamEncryption(const std::string& bundleName, const std::string& path);
EncryptResult MemoryEncryption(const std::string& bundleName, const std::string& path);
EncryptResult VexEncryption(const std::string& bundleName, const std::string& path);

// Reads what FileStreamEncryption stored.
class BundleStream {
public:
    explicit BundleStream(const std::string& path) : file(path, std::ios::binary) {}
    size_t Read(void* buffer, size_t count); // fewer at the end

private:
    std::ifstream file;
};

struct BundleDecryptionServices {
    static uint64_t LoadFromFileOffset(const std::string& bundleName); // where the bundle begins in its file
    static std::string LoadFromMemory(const std::string& path);
    static BundleStream LoadFromStream(const std::string& path) { return BundleStream(path); }
};

} // namespace GameFrame
