#pragma once
// MD5 digests as 32 lower-case hexadecimal digits.

#include <cstdint>
#include <string>
#include <string_view>

namespace GameFrame::Md5 {

std::string OfText(std::string_view text);
std::string OfFile(const std::string& path, uint64_t& length); // throws when the file can't be read

} // namespace GameFrame::Md5
