#pragma once

#include <span>

namespace content {

/// How loud a sound is to ears, in LUFS (ITU-R BS.1770): 0 is the loudest, and minus infinity is silence. The samples
/// are those of left and right by turns, at `kSampleRate`.
double LoudnessOf(std::span<const float> samples);

} // namespace content
