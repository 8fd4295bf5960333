#pragma once

#include <memory>
#include <span>
#include <string_view>

struct OggVorbis_File;

namespace engine {

struct CloseVorbis {
    void operator()(OggVorbis_File* file) const;
};

using VorbisFile = std::unique_ptr<OggVorbis_File, CloseVorbis>;

/// A sound in memory, for the functions of vorbisfile.h. It reads on from these bytes. Null if it is none.
VorbisFile OpenVorbis(std::string_view bytes);

/// The next samples of a loop, as many for the left as for the right. After damage the rest is silent.
void ReadLoop(OggVorbis_File& file, std::span<float> left, std::span<float> right);

} // namespace engine
