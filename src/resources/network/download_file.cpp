#include "resources/network/download_file.h"

#include "engine/system/files.h"

#include <set>
#include <system_error>

namespace GameFrame {

namespace {

std::set<std::filesystem::path>& Taken() {
    static auto& taken = *new std::set<std::filesystem::path>;
    return taken;
}

std::filesystem::path Normal(const std::string& path) { return std::filesystem::absolute(path).lexically_normal(); }

} // namespace

bool DownloadFile::IsTaken(const std::string& target) { return Taken().contains(Normal(target)); }

DownloadFile::DownloadFile(const std::string& path) : target(Normal(path)), partial(target.string() + ".download") {
    std::filesystem::create_directories(target.parent_path());
    out.open(partial, std::ios::binary | std::ios::trunc);
    Check();
    Taken().insert(target);
}

DownloadFile::~DownloadFile() { Taken().erase(target); }

void DownloadFile::Check() const {
    if (!out) throw std::system_error(errno, std::generic_category(), "\"" + partial.string() + "\" can't be written");
}

void DownloadFile::Write(std::string_view bytes, int64_t flushSize) {
    out.write(bytes.data(), std::streamsize(bytes.size()));
    checksum = Engine::Files::Checksum(bytes, checksum);
    unflushed += int64_t(bytes.size());
    if (unflushed >= flushSize) {
        out.flush();
        unflushed = 0;
    }
    Check();
}

void DownloadFile::ReplaceTarget() {
    out.close();
    Check();
    if (!Engine::Files::Replace(target, partial, checksum))
        throw std::runtime_error("\"" + target.string() + "\" can't be replaced");
}

void DownloadFile::Delete() {
    out.close();
    std::error_code ignored; // the next download begins it anew
    std::filesystem::remove(partial, ignored);
}

} // namespace GameFrame
