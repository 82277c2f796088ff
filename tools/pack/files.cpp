#include "files.h"

#include <algorithm>
#include <atomic>
#include <fmt/format.h>
#include <fstream>
#include <openssl/evp.h>
#include <unistd.h>

namespace Pack {

std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    std::string bytes(file ? size_t(file.tellg()) : 0, '\0');
    if (!file.seekg(0).read(bytes.data(), std::streamsize(bytes.size())))
        throw Refusal(path.string(), "cannot be read");
    return bytes;
}

void WriteFile(const fs::path& path, std::string_view bytes) {
    static std::atomic<int> count;
    fs::create_directories(path.parent_path());
    const fs::path temporary = path.parent_path() / fmt::format(".{}-{}.new", getpid(), ++count);
    std::ofstream file(temporary, std::ios::binary);
    file.write(bytes.data(), std::streamsize(bytes.size()));
    file.close();
    if (!file) {
        fs::remove(temporary);
        throw Refusal(path.string(), "cannot be written");
    }
    fs::rename(temporary, path);
}

void WriteIfChanged(const fs::path& path, std::string_view bytes) {
    if (!fs::exists(path) || fs::file_size(path) != bytes.size() || ReadFile(path) != bytes) WriteFile(path, bytes);
}

std::string Digest(std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_md5(), nullptr);
    std::string text;
    for (unsigned i = 0; i < size; ++i) fmt::format_to(std::back_inserter(text), "{:02x}", digest[i]);
    return text;
}

std::string Lower(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return text;
}

size_t LineAt(std::string_view text, size_t offset) {
    return 1 + size_t(std::count(text.begin(), text.begin() + long(std::min(offset, text.size())), '\n'));
}

} // namespace Pack
