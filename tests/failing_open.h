#pragma once
// For one source file of a program: some files can't be opened, as when too many are open already.

#include <atomic>
#include <cerrno>
#include <cstdarg>
#include <fcntl.h>
#include <string_view>
#include <sys/syscall.h>
#include <unistd.h>

class FailingOpen {
public:
    FailingOpen(std::string_view ending, int times) {
        FailingOpen::ending = ending;
        left = times;
    }
    ~FailingOpen() { left = 0; }
    static bool Fails(std::string_view path) { return left > 0 && path.ends_with(ending) && left-- > 0; }

private:
    static inline std::string_view ending;
    static inline std::atomic<int> left = 0;
};

// In place of the system's
extern "C" int open(const char* path, int flags, ...) {
    if (FailingOpen::Fails(path)) {
        errno = EMFILE;
        return -1;
    }
    va_list arguments;
    va_start(arguments, flags);
    const int mode = va_arg(arguments, int);
    va_end(arguments);
    return int(syscall(SYS_openat, AT_FDCWD, path, flags, mode));
}
