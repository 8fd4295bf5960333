/*
 * Decodes Ogg Vorbis straight from memory by wrapping the bytes in a stdio stream. The bytes
 * aren't copied, so they must outlive the `VorbisFile`.
 */
#include "engine/audio/VorbisFile.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {

void CloseVorbis::operator()(OggVorbis_File* file) const {
    // This also closes the stream, which belongs to the file once `ov_open` has succeeded.
    ov_clear(file);
    delete file;
}

VorbisFile OpenVorbis(std::string_view bytes) {
    std::FILE* stream = fmemopen(const_cast<char*>(bytes.data()), bytes.size(), "rb"); // It's only read.
    auto file = std::make_unique<OggVorbis_File>();
    if (stream && ov_open(stream, file.get(), nullptr, 0) == 0) return VorbisFile(file.release());
    // After a failed `ov_open` the stream is still ours to close.
    if (stream) std::fclose(stream);
    return nullptr;
}

void ReadLoop(OggVorbis_File& file, std::span<float> left, std::span<float> right) {
    bool isAtStart = false;
    while (!left.empty()) {
        float** channels = nullptr;
        const long read = ov_read_float(&file, &channels, static_cast<int>(left.size()), nullptr);
        if (read <= 0) { // The end, or damage.
            // A second end right after a rewind means there are no samples at all; without this
            // check the loop would never finish.
            if (read < 0 || std::exchange(isAtStart, true) || ov_pcm_seek(&file, 0) != 0) break;
            continue;
        }
        isAtStart = false;
        const auto count = static_cast<size_t>(read);
        std::copy_n(channels[0], count, left.data());
        // Mono has only channel 0, which then goes to both sides; of more than two channels the
        // first two are used.
        std::copy_n(channels[std::min(ov_info(&file, -1)->channels - 1, 1)], count, right.data());
        left = left.subspan(count);
        right = right.subspan(count);
    }
    std::ranges::fill(left, 0.0f);
    std::ranges::fill(right, 0.0f);
}

} // namespace engine
