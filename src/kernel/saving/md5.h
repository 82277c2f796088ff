#pragma once
// MD5 digests as 32 lower-case hexadecimal digits.

#include <cstdint>
#include <string>
#include <string_view>

namespace GameFrame::MD5Utils {

std::string MD5(std::string_view text);
std::string MD5File(const std::string& path, uint64_t& length); // throws when the file can't be read

} // namespace GameFrame::MD5Utils
