#include "bundle.h"

#include <zip.h>

namespace Pack {
namespace {

bool IsCompressed(const std::string& name) { return name.ends_with(".webp") || name.ends_with(".ogg"); }

} // namespace

std::string Zip(const Entries& entries) {
    if (entries.empty()) return "PK\5\6" + std::string(18, '\0'); // the library would make no file of it
    constexpr zip_uint16_t FirstDay = 1 << 5 | 1;                 // 1 January 1980
    zip_source_t* memory = zip_source_buffer_create(nullptr, 0, 0, nullptr);
    zip_source_keep(memory);
    zip_t* zip = zip_open_from_source(memory, ZIP_TRUNCATE, nullptr);
    for (const auto& [name, bytes] : entries) {
        zip_source_t* source = zip_source_buffer(zip, bytes.data(), bytes.size(), 0);
        const auto index = zip_uint64_t(zip_file_add(zip, name.c_str(), source, ZIP_FL_ENC_UTF_8));
        zip_set_file_compression(zip, index, IsCompressed(name) ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 0);
        zip_file_set_dostime(zip, index, 0, FirstDay, 0);
    }
    const bool closed = zip_close(zip) == 0;
    std::string bytes;
    zip_stat_t stat;
    if (closed && zip_source_stat(memory, &stat) == 0 && zip_source_open(memory) == 0) {
        bytes.resize(stat.size);
        zip_source_read(memory, bytes.data(), bytes.size());
        zip_source_close(memory);
    }
    if (!closed) zip_discard(zip);
    zip_source_free(memory);
    if (bytes.empty()) throw std::runtime_error("a bundle could not be packed");
    return bytes;
}

} // namespace Pack
