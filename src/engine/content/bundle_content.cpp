#include "engine/content/bundle_content.h"

#include "engine/system/files.h"

#include <fmt/format.h>
#include <zip.h>

namespace Engine {

namespace {

struct CloseZip {
    void operator()(zip_t* zip) const { zip_discard(zip); }
    void operator()(zip_file_t* file) const { zip_fclose(file); }
};

constexpr size_t LargestContent = 256 << 20; // bytes, unpacked

std::string ReadEntry(zip_t* zip, zip_uint64_t index, const char* name, size_t room) {
    std::unique_ptr<zip_file_t, CloseZip> file(zip_fopen_index(zip, index, 0));
    std::string bytes;
    // Block by block: the size that a damaged file names may be anything.
    for (zip_int64_t got = 1; file && got > 0;) {
        const size_t filled = bytes.size();
        bytes.resize(filled + 65536);
        got = zip_fread(file.get(), bytes.data() + filled, 65536);
        bytes.resize(filled + size_t(std::max<zip_int64_t>(got, 0)));
        if (got < 0) file = nullptr;
        if (bytes.size() > room) throw std::runtime_error("it holds too much");
    }
    if (!file) throw std::runtime_error(fmt::format("its entry \"{}\" is damaged", name));
    bytes.shrink_to_fit();
    return bytes;
}

} // namespace

bool Bundle::Content::Entry::IsToUnpack() const { return form->isUnpackedAhead && !texture && !made; }

std::unique_ptr<Bundle::Content> Bundle::Content::Read(std::string_view bytes) {
    if (bytes.empty()) throw std::runtime_error("it is empty"); // which the library takes for an archive
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &error);
    std::unique_ptr<zip_t, CloseZip> zip(source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr);
    if (!zip) {
        const std::string reason = zip_error_strerror(&error);
        zip_error_fini(&error);
        if (source) zip_source_free(source);
        throw std::runtime_error(reason);
    }

    auto content = std::make_unique<Content>();
    size_t room = LargestContent;
    const zip_int64_t count = zip_get_num_entries(zip.get(), 0);
    for (zip_int64_t i = 0; i < count; ++i) {
        const char* path = zip_get_name(zip.get(), zip_uint64_t(i), 0);
        for (auto& form : AssetForms()) {
            if (!path || !std::string_view(path).ends_with(form.suffix)) continue;
            Entry entry{path, std::string(path, std::string_view(path).size() - form.suffix.size()), &form};
            entry.bytes = ReadEntry(zip.get(), zip_uint64_t(i), path, room);
            room -= entry.bytes.size();
            content->entries.push_back(std::move(entry));
            break;
        }
    }
    std::sort(content->entries.begin(), content->entries.end(),
              [](auto& a, auto& b) { return std::tie(a.form, a.path) < std::tie(b.form, b.path); });
    return content;
}

std::unique_ptr<Bundle::Content> Bundle::Content::ReadFile(const std::string& path, uint64_t offset) {
    const auto bytes = Files::Read(path);
    if (!bytes) throw std::runtime_error("the file can't be read");
    auto content = Read(std::string_view(*bytes).substr(std::min<uint64_t>(offset, bytes->size())));
    content->path = path;
    return content;
}

} // namespace Engine
