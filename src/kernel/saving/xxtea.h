#pragma once
// XXTEA, the block cipher of Wheeler and Needham, over bytes. Words are little-endian, and one more word holds the
// length of the data.

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace GameFrame {

struct XXTEAHelper {
    // A key text counts with its first eight characters. Decrypt throws when the data is damaged or the key another.
    static std::string Encrypt(std::string_view data, std::string_view keyText);
    static std::string Decrypt(std::string_view data, std::string_view keyText);
    static std::string Encrypt(std::string_view data, std::span<const uint8_t> key);
    static std::string Decrypt(std::string_view data, std::span<const uint8_t> key);

    // The cipher proper, in place; fewer than two words stay as they are.
    static std::vector<uint32_t>& Encrypt(std::vector<uint32_t>& words, std::vector<uint32_t> key);
    static std::vector<uint32_t>& Decrypt(std::vector<uint32_t>& words, std::vector<uint32_t> key);

    static std::vector<uint32_t> ToUInt32Array(std::string_view bytes, bool withLength);
    static std::string ToByteArray(const std::vector<uint32_t>& words, bool withLength);
};

} // namespace GameFrame
