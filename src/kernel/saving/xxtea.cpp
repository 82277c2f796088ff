#include "kernel/saving/xxtea.h"

#include "kernel/text/string_tools.h"

#include <stdexcept>

namespace GameFrame {
namespace {

constexpr uint32_t Delta = 0x9E3779B9;

std::vector<uint8_t> KeyBytes(std::string_view text) {
    std::vector<uint8_t> bytes;
    for (char16_t unit : StringTools::ToUtf16(text)) {
        bytes.push_back(uint8_t(unit));
        bytes.push_back(uint8_t(unit >> 8));
    }
    return bytes;
}

std::vector<uint32_t> KeyWords(std::span<const uint8_t> key) {
    return XXTEAHelper::ToUInt32Array({reinterpret_cast<const char*>(key.data()), key.size()}, false);
}

uint32_t Mix(uint32_t sum, uint32_t next, uint32_t previous, uint32_t key) {
    return (((previous >> 5) ^ (next << 2)) + ((next >> 3) ^ (previous << 4))) ^ ((sum ^ next) + (key ^ previous));
}

uint32_t Cycles(size_t words) { return uint32_t(6 + 52 / words); }

} // namespace

std::vector<uint32_t>& XXTEAHelper::Encrypt(std::vector<uint32_t>& words, std::vector<uint32_t> key) {
    const size_t n = words.size();
    if (n < 2) return words;
    key.resize(4);
    uint32_t sum = 0, previous = words[n - 1];
    for (uint32_t cycle = Cycles(n); cycle > 0; --cycle) {
        sum += Delta;
        for (size_t i = 0; i < n; ++i)
            previous = words[i] += Mix(sum, words[(i + 1) % n], previous, key[(i & 3) ^ (sum >> 2 & 3)]);
    }
    return words;
}

std::vector<uint32_t>& XXTEAHelper::Decrypt(std::vector<uint32_t>& words, std::vector<uint32_t> key) {
    const size_t n = words.size();
    if (n < 2) return words;
    key.resize(4);
    uint32_t next = words[0];
    for (uint32_t sum = Cycles(n) * Delta; sum != 0; sum -= Delta)
        for (size_t i = n; i-- > 0;)
            next = words[i] -= Mix(sum, next, words[(i + n - 1) % n], key[(i & 3) ^ (sum >> 2 & 3)]);
    return words;
}

std::vector<uint32_t> XXTEAHelper::ToUInt32Array(std::string_view bytes, bool withLength) {
    std::vector<uint32_t> words((bytes.size() + 3) / 4);
    for (size_t i = 0; i < bytes.size(); ++i) words[i / 4] |= uint32_t(uint8_t(bytes[i])) << 8 * (i % 4);
    if (withLength) words.push_back(uint32_t(bytes.size()));
    return words;
}

std::string XXTEAHelper::ToByteArray(const std::vector<uint32_t>& words, bool withLength) {
    size_t length = words.size() * 4;
    if (withLength) {
        length = words.empty() ? 0 : words.back();
        if ((length + 3) / 4 + 1 != words.size())
            throw std::runtime_error("enciphered data is damaged, or was enciphered with another key");
    }
    std::string bytes(length, '\0');
    for (size_t i = 0; i < length; ++i) bytes[i] = char(words[i / 4] >> 8 * (i % 4));
    return bytes;
}

std::string XXTEAHelper::Encrypt(std::string_view data, std::span<const uint8_t> key) {
    if (data.empty()) return {};
    auto words = ToUInt32Array(data, true);
    return ToByteArray(Encrypt(words, KeyWords(key)), false);
}

std::string XXTEAHelper::Decrypt(std::string_view data, std::span<const uint8_t> key) {
    if (data.empty()) return {};
    auto words = ToUInt32Array(data, false);
    return ToByteArray(Decrypt(words, KeyWords(key)), true);
}

std::string XXTEAHelper::Encrypt(std::string_view data, std::string_view keyText) {
    return Encrypt(data, KeyBytes(keyText));
}

std::string XXTEAHelper::Decrypt(std::string_view data, std::string_view keyText) {
    return Decrypt(data, KeyBytes(keyText));
}

} // namespace GameFrame
