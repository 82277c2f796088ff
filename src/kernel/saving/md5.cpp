#include "kernel/saving/md5.h"

#include "engine/system/files.h"

#include <fmt/format.h>
#include <openssl/evp.h>

#include <stdexcept>

namespace GameFrame::MD5Utils {

std::string MD5(std::string_view text) {
    // In a context of its own: a system that forbids MD5 for signatures forbids it everywhere else.
    static EVP_MD* const md5 = EVP_MD_fetch(OSSL_LIB_CTX_new(), "MD5", nullptr);
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int length = 0;
    if (!md5 || !EVP_Digest(text.data(), text.size(), digest, &length, md5, nullptr))
        throw std::runtime_error("no MD5");
    return fmt::format("{:02x}", fmt::join(digest, digest + length, ""));
}

std::string MD5File(const std::string& path, uint64_t& length) {
    const auto bytes = Engine::Files::Read(path);
    if (!bytes) throw std::runtime_error("can't read " + path);
    length = bytes->size();
    return MD5(*bytes);
}

} // namespace GameFrame::MD5Utils
