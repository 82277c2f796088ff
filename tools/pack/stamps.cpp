#include "stamps.h"

#include <algorithm>
#include <fmt/format.h>

namespace Pack {
namespace {

std::string Stamp(const fs::directory_entry& file) {
    return fmt::format("{} {} {}\n", file.path().string(), file.file_size(),
                       file.last_write_time().time_since_epoch().count());
}

} // namespace

std::string Stamps(const std::vector<fs::path>& folders) {
    std::vector<std::string> lines;
    for (const auto& folder : folders) {
        if (!fs::is_directory(folder)) {
            if (fs::exists(folder)) lines.push_back(Stamp(fs::directory_entry(folder)));
            continue;
        }
        for (const auto& file : fs::recursive_directory_iterator(folder))
            if (file.is_regular_file()) lines.push_back(Stamp(file));
    }
    std::sort(lines.begin(), lines.end());
    std::string all;
    for (const auto& line : lines) all += line;
    return all;
}

} // namespace Pack
