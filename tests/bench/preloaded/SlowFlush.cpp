// Loaded into a program before all other libraries, it makes a slow disk of any: each flush takes 20 ms longer.

#include <ctime>

#include <sys/syscall.h>
#include <unistd.h>

namespace {

int Flush(long call, int file) {
    constexpr timespec kPause{.tv_nsec = 20'000'000};
    nanosleep(&kPause, nullptr);
    return static_cast<int>(syscall(call, file));
}

} // namespace

extern "C" int fsync(int file) {
    return Flush(SYS_fsync, file);
}

extern "C" int fdatasync(int file) {
    return Flush(SYS_fdatasync, file);
}
