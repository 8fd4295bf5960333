/*
 * Makes no sound, but remembers recent effect starts and the state of the music, and passes calls
 * on to a listener if there is one.
 */
#include "engine/audio/SilentSpeaker.h"

#include <algorithm>

namespace engine {

// Counts starts, not sounds: an effect that is paused and resumed, or sought while it plays,
// starts again and counts twice. Starts that have dropped out of the memory are missing.
int SilentSpeaker::Count(std::string_view name) const {
    return static_cast<int>(std::ranges::count(mStarts, name, [](const Start& start) { return start.clip->Name(); }));
}

void SilentSpeaker::StartVoice(VoiceId voice, const Asset<AudioClip>& clip, double fromSeconds, Playback playback) {
    // The oldest start makes room first, so the list never exceeds `kMemory`.
    if (mStarts.size() == kMemory) mStarts.pop_front();
    mStarts.push_back({clip, fromSeconds, playback});
    if (mListener) mListener->StartVoice(voice, clip, fromSeconds, playback);
}

void SilentSpeaker::ChangeVoice(VoiceId voice, Playback playback) {
    if (mListener) mListener->ChangeVoice(voice, playback);
}

void SilentSpeaker::StopVoice(VoiceId voice) {
    if (mListener) mListener->StopVoice(voice);
}

void SilentSpeaker::LoadMusic(const Asset<AudioClip>& clip) {
    ++mMusicLoads;
    mMusic = clip;
    // Loaded music is held until `RunMusic`, which `MusicSource` relies on when it swaps pieces.
    mMusicRuns = false;
    if (mListener) mListener->LoadMusic(clip);
}

void SilentSpeaker::RunMusic() {
    mMusicRuns = true;
    if (mListener) mListener->RunMusic();
}

void SilentSpeaker::HoldMusic() {
    mMusicRuns = false;
    if (mListener) mListener->HoldMusic();
}

void SilentSpeaker::SetMusicGain(float gain) {
    mMusicGain = gain;
    if (mListener) mListener->SetMusicGain(gain);
}

} // namespace engine
