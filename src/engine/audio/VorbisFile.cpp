#include "engine/audio/VorbisFile.h"

#include <SDL.h>

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {
namespace {

constexpr ov_callbacks kReadFromStream{
    .read_func = [](void* to, size_t size, size_t count,
                    void* stream) { return SDL_RWread(static_cast<SDL_RWops*>(stream), to, size, count); },
    .seek_func = [](void* stream, ogg_int64_t offset,
                    int whence) { return SDL_RWseek(static_cast<SDL_RWops*>(stream), offset, whence) < 0 ? -1 : 0; },
    .close_func = [](void* stream) { return SDL_RWclose(static_cast<SDL_RWops*>(stream)); },
    .tell_func = [](void* stream) -> long { return SDL_RWtell(static_cast<SDL_RWops*>(stream)); },
};

} // namespace

void CloseVorbis::operator()(OggVorbis_File* file) const {
    ov_clear(file);
    delete file;
}

VorbisFile OpenVorbis(std::string_view bytes) {
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    auto file = std::make_unique<OggVorbis_File>();
    if (stream && ov_open_callbacks(stream, file.get(), nullptr, 0, kReadFromStream) == 0)
        return VorbisFile(file.release());
    if (stream) SDL_RWclose(stream);
    return nullptr;
}

} // namespace engine
