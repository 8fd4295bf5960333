#pragma once

#include <memory>
#include <string_view>

struct OggVorbis_File;

namespace engine {

struct CloseVorbis {
    void operator()(OggVorbis_File* file) const;
};

using VorbisFile = std::unique_ptr<OggVorbis_File, CloseVorbis>;

/// A sound in memory, for the functions of vorbisfile.h. It reads on from these bytes. Null if it is none.
VorbisFile OpenVorbis(std::string_view bytes);

} // namespace engine
