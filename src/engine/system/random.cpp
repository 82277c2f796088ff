#include "engine/system/random.h"

#include <fmt/format.h>
#include <random>

namespace Engine::Random {

namespace {
std::mt19937_64& Source() {
    static std::mt19937_64 source{std::random_device{}()};
    return source;
}
} // namespace

void Seed(uint64_t seed) { Source().seed(seed); }
uint64_t Next() { return Source()(); }

int Range(int min, int maxExcluded) {
    if (maxExcluded <= min) return min;
    return int(int64_t(min) + int64_t(Next() % uint64_t(int64_t(maxExcluded) - min)));
}

float Range(float min, float max) { return min + (max - min) * float(double(Next() >> 11) / double((1ull << 53) - 1)); }

std::vector<uint8_t> Bytes(size_t count) {
    std::vector<uint8_t> bytes(count);
    for (auto& byte : bytes) byte = uint8_t(Next() >> 56);
    return bytes;
}

std::string Guid() {
    const auto bytes = Bytes(16);
    return fmt::format("{:02x}", fmt::join(bytes, ""));
}

std::string UniqueId() {
    std::random_device device;
    std::string id;
    for (int i = 0; i < 4; ++i) id += fmt::format("{:08x}", uint32_t(device()));
    return id;
}

} // namespace Engine::Random
