/*
 * Builds sox commands from groups of words, behind options that fix its random numbers.
 */
#include "content/sound/Sox.h"

namespace content {

engine::Result<> Sox(std::initializer_list<Words> groups) {
    Words command{"sox", "-R", "-V1", "--no-dither"};
    for (const Words& group : groups) command.insert(command.end(), group.begin(), group.end());
    const engine::Result<std::string> printed = RunProgram(command);
    if (!printed) return printed.Why();
    return {};
}

// Each highpass has two poles, so two of them cut twice as steeply.
Words PhoneBand() {
    return {"highpass", "120", "highpass", "120", "lowpass", "8000"};
}

} // namespace content
