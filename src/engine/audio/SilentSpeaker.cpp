#include "engine/audio/SilentSpeaker.h"

#include <algorithm>

namespace engine {

int SilentSpeaker::Count(std::string_view name) const {
    return static_cast<int>(std::ranges::count(mStarts, name, [](const Start& start) { return start.clip->Name(); }));
}

void SilentSpeaker::StartVoice(VoiceId, const Asset<AudioClip>& clip, double fromSeconds, Playback playback) {
    if (mStarts.size() == kMemory) mStarts.pop_front();
    mStarts.push_back({clip, fromSeconds, playback});
}

void SilentSpeaker::LoadMusic(const Asset<AudioClip>& clip) {
    ++mMusicLoads;
    mMusic = clip;
    mMusicRuns = false;
}

} // namespace engine
