#pragma once
// The file that takes the bytes of a download, beside the one that it replaces when all have come. A write that fails
// throws, and leaves the old file as it was.

#include <filesystem>
#include <fstream>

namespace GameFrame {

class DownloadFile {
public:
    explicit DownloadFile(const std::string& target);
    ~DownloadFile();
    static bool IsTaken(const std::string& target); // another download writes it

    void Write(std::string_view bytes, int64_t flushSize);
    void ReplaceTarget();
    void Delete();

private:
    void Check() const;
    const std::filesystem::path target, partial;
    std::ofstream out;
    int64_t unflushed = 0;
    uint32_t checksum = 0;
};

} // namespace GameFrame
