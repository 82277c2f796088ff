// pack [--cipher] CONTENT OUT: turns the content folder into what the program reads.

#include "output.h"
#include "stamps.h"

#include <cstdio>
#include <fmt/format.h>
#include <malloc.h>

using namespace Pack;

namespace {

int Run(const fs::path& folder, const fs::path& out, bool cipher) {
    if (!fs::is_directory(folder)) throw Refusal(folder, "there is no such folder");
    const fs::path hidden = out / ".cache", stamps = hidden / "stamps";
    std::vector<fs::path> results = {out / "Android", out / "builtin.zip", out / "fonts"};
    for (const auto& file : PlainFiles(folder)) results.push_back(out / file);
    const std::string before = fmt::format("{}\n{}", cipher, Stamps({"/proc/self/exe", folder}));
    if (fs::exists(stamps) && ReadFile(stamps) == before + Stamps(results)) return 0;

    Cache cache(hidden / "made");
    Faults faults;
    WriteContent(BuildContent(folder, cache, faults), out, cipher);
    for (const auto& fault : faults.All()) fmt::print(stderr, "{}\n", fault);
    if (!faults.All().empty()) return 1;
    cache.Sweep();
    WriteFile(stamps, before + Stamps(results));
    return 0;
}

} // namespace

int main(int count, char** arguments) {
    // Drawing takes and gives back large buffers all the time: keeping them saves a quarter of the time.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 128 << 20);
    mallopt(M_TOP_PAD, 16 << 20);

    std::vector<std::string> given(arguments + 1, arguments + count);
    const bool cipher = std::erase(given, "--cipher") > 0;
    if (given.size() != 2) {
        fmt::print(stderr, "usage: pack [--cipher] CONTENT OUT\n");
        return 2;
    }
    try {
        return Run(given[0], given[1], cipher);
    } catch (const std::exception& e) {
        fmt::print(stderr, "{}\n", e.what());
        return 1;
    }
}
