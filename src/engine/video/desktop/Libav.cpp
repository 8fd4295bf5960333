/*
 * Loads FFmpeg's libraries at run time and fills a table with the address of each function in
 * `LIBAV_FUNCTIONS`. A missing library or function fails the whole load, so no caller has to check
 * single entries. The libraries are never closed, as the table points into them.
 */
#include "engine/video/desktop/Libav.h"

#include <dlfcn.h>

namespace engine {
namespace {

/// The version is that of the headers, since we read the library's records.
void* OpenLibrary(std::string_view name, int version) {
    return dlopen(fmt::format("lib{}.so.{}", name, version).c_str(), RTLD_LAZY | RTLD_LOCAL);
}

Result<Libav> LoadLibraries() {
    void* util = OpenLibrary("avutil", LIBAVUTIL_VERSION_MAJOR);
    void* codec = OpenLibrary("avcodec", LIBAVCODEC_VERSION_MAJOR);
    void* format = OpenLibrary("avformat", LIBAVFORMAT_VERSION_MAJOR);
    void* resample = OpenLibrary("swresample", LIBSWRESAMPLE_VERSION_MAJOR);
    void* scale = OpenLibrary("swscale", LIBSWSCALE_VERSION_MAJOR);
    if (!util || !codec || !format || !resample || !scale) return Fail("FFmpeg's libraries are not installed.");

    Libav av;
#define LIBAV_FIND(library, name)                                                                                      \
    av.name = reinterpret_cast<decltype(av.name)>(dlsym(library, #name));                                              \
    if (!av.name) return Fail("FFmpeg's libraries lack {}.", #name);
    LIBAV_FUNCTIONS(LIBAV_FIND)
#undef LIBAV_FIND

    av.av_log_set_level(AV_LOG_QUIET);
    return av;
}

} // namespace

const Result<Libav>& Libav::Load() {
    // Set up once, even if several threads come at the same time. A failure is kept too, and is
    // not tried again.
    static const Result<Libav> loaded = LoadLibraries();
    return loaded;
}

} // namespace engine
