#pragma once
// Bundles for tests: the bytes of a zip file with these entries.

#include <map>
#include <string>
#include <zip.h>

inline std::string Zip(const std::map<std::string, std::string>& entries) {
    zip_source_t* target = zip_source_buffer_create(nullptr, 0, 0, nullptr);
    zip_t* zip = zip_open_from_source(target, ZIP_TRUNCATE, nullptr);
    zip_source_keep(target);
    for (auto& [name, bytes] : entries) {
        const auto added = zip_file_add(zip, name.c_str(), zip_source_buffer(zip, bytes.data(), bytes.size(), 0), 0);
        zip_set_file_compression(zip, zip_uint64_t(added), ZIP_CM_STORE, 0);
    }
    zip_close(zip);
    zip_stat_t about;
    zip_source_stat(target, &about);
    std::string bytes(about.size, 0);
    zip_source_open(target);
    zip_source_read(target, bytes.data(), bytes.size());
    zip_source_close(target);
    zip_source_free(target);
    return bytes;
}
