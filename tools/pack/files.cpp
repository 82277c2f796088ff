#include "files.h"

#include "engine/system/files.h"

#include <algorithm>
#include <atomic>
#include <fmt/format.h>
#include <fstream>
#include <unistd.h>

namespace Pack {

std::string ReadFile(const fs::path& path) {
    auto bytes = Engine::Files::Read(path);
    if (!bytes) throw Refusal(path.string(), "cannot be read");
    return *std::move(bytes);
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

size_t LineAt(std::string_view text, size_t offset) {
    return 1 + size_t(std::count(text.begin(), text.begin() + long(std::min(offset, text.size())), '\n'));
}

} // namespace Pack
