#include "engine/audio/VorbisFile.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {
void CloseVorbis::operator()(OggVorbis_File* file) const {
    ov_clear(file);
    delete file;
}

VorbisFile OpenVorbis(std::string_view bytes) {
    std::FILE* stream = fmemopen(const_cast<char*>(bytes.data()), bytes.size(), "rb"); // It's only read.
    auto file = std::make_unique<OggVorbis_File>();
    if (stream && ov_open(stream, file.get(), nullptr, 0) == 0) return VorbisFile(file.release());
    if (stream) std::fclose(stream);
    return nullptr;
}

} // namespace engine
