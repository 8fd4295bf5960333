/*
 * Measures a whole sound with libebur128 and returns its integrated loudness, one number for its
 * full length.
 */
#include "content/sound/Loudness.h"

#include "content/sound/Sox.h"

#include <ebur128.h>

#include <memory>

namespace content {

double LoudnessOf(std::span<const float> samples) {
    constexpr unsigned kChannels = 2;
    const auto end = [](ebur128_state* state) { ebur128_destroy(&state); };
    const std::unique_ptr<ebur128_state, decltype(end)> meter(ebur128_init(kChannels, kSampleRate, EBUR128_MODE_I));
    // The meter counts frames, so 88200 samples are 44100 frames, one second.
    ebur128_add_frames_float(meter.get(), samples.data(), samples.size() / kChannels);
    double loudness = 0;
    ebur128_loudness_global(meter.get(), &loudness);
    return loudness;
}

} // namespace content
