/*
 * Mixes effects into a buffer of interleaved stereo floats that already holds the music. `Start`,
 * `Change` and `Stop` only write into the slots of a fixed array; the sound itself is made in
 * `Mix`, which scales the music, lets `Add` lay each used slot over it, and limits the sum last.
 * Gains creep towards the goals that the other calls set. A slot goes from Sounding, perhaps
 * through Stopping, back to Free.
 */
#include "engine/audio/VoiceMixer.h"

#include "engine/core/Math.h"

#include <tuple>

namespace engine {
namespace {

constexpr float kFullScale = 32768;
/// A gain goes from 1 to 0 in 10 ms.
constexpr float kGainStep = 1 / (0.01f * VoiceMixer::kSampleRate);
constexpr float kCeiling = 0.9f;
/// The limiter lets go over about 0.15 s.
constexpr float kLimiterRelease = 1 / (0.15f * VoiceMixer::kSampleRate);

} // namespace

void VoiceMixer::Start(VoiceId id, const Asset<AudioClip>& clip, double fromSeconds, Playback playback) {
    // The smallest tuple loses its slot. By the order of the enum a free slot goes first, then a
    // stopping one; among sounding voices one that doesn't loop goes before one that does, and
    // then the lowest id.
    const auto worth = [](const Voice& voice) { return std::tuple(voice.state, voice.playback.loop, voice.id); };
    // A clip begins softly by itself, and its attack must stay crisp; from its middle it would click.
    const float gain = fromSeconds > 0 ? 0 : playback.volume;
    *std::ranges::min_element(mVoices, {},
                              worth) = {id, State::Sounding, clip, playback, fromSeconds * clip->SampleRate(), gain};
}

void VoiceMixer::Change(VoiceId id, Playback playback) {
    if (Voice* voice = Find(id)) voice->playback = playback;
}

std::optional<double> VoiceMixer::Position(VoiceId id) {
    const Voice* voice = Find(id);
    return voice ? std::optional(voice->position / voice->clip->SampleRate()) : std::nullopt;
}

void VoiceMixer::Stop(VoiceId id) {
    if (Voice* voice = Find(id)) {
        voice->state = State::Stopping;
        // `Add` fades towards this 0 and frees the slot once the gain is there.
        voice->playback.volume = 0;
    }
}

VoiceMixer::Voice* VoiceMixer::Find(VoiceId id) {
    // A freed slot keeps its old id, so the state must be checked too. A stopping voice isn't
    // found either, so a late `Change` can't make it loud again.
    const auto found = std::ranges::find(mVoices, id, &Voice::id);
    return found != mVoices.end() && found->state == State::Sounding ? &*found : nullptr;
}

void VoiceMixer::Mix(std::span<float> samples) {
    for (size_t i = 0; i < samples.size(); i += kChannels) {
        mMusicGain = MoveTowards(mMusicGain, mMusicGoal, kGainStep);
        for (float& sample : samples.subspan(i, kChannels)) sample *= mMusicGain;
    }
    for (Voice& voice : mVoices) {
        if (voice.state != State::Free) Add(voice, samples);
    }
    Limit(samples);
}

void VoiceMixer::Add(Voice& voice, std::span<float> samples) {
    const std::span<const int16_t> clip = voice.clip->Samples();
    const auto end = static_cast<double>(clip.size());
    // A clip of 22050 Hz at pitch 2 advances 2 * 22050 / 44100 = 1 sample per frame.
    const double step = double{voice.playback.pitch} * voice.clip->SampleRate() / kSampleRate;
    const float afterEnd = voice.playback.loop ? clip.front() : 0;

    for (size_t i = 0; i < samples.size(); i += kChannels) {
        // The fraction is kept, so the loop stays in time: 100.5 in a clip of 100 samples goes on
        // at 0.5.
        if (voice.playback.loop && voice.position >= end) voice.position = std::fmod(voice.position, end);
        if (voice.position >= end || (voice.state == State::Stopping && voice.gain == 0)) {
            // The clip stays held until `Start` reuses the slot, so the sound thread doesn't free
            // it.
            voice.state = State::Free;
            return;
        }
        const auto index = static_cast<size_t>(voice.position);
        const float next = index + 1 < clip.size() ? clip[index + 1] : afterEnd;
        const float value =
            Lerp<float>(clip[index], next, static_cast<float>(voice.position - std::floor(voice.position)));
        voice.gain = MoveTowards(voice.gain, voice.playback.volume, kGainStep);
        for (float& sample : samples.subspan(i, kChannels)) sample += value * voice.gain / kFullScale;
        voice.position += step;
    }
}

/// Many effects at once add up to more than a speaker can give. They are turned down together instead of crackling.
void VoiceMixer::Limit(std::span<float> samples) {
    for (size_t i = 0; i < samples.size(); i += kChannels) {
        const float peak = std::max(std::abs(samples[i]), std::abs(samples[i + 1]));
        mLimiterGain = Lerp(mLimiterGain, 1.0f, kLimiterRelease);
        // Down at once, up slowly: a peak of 1.8 at gain 1 sets the gain to 0.5 and leaves as 0.9.
        if (peak * mLimiterGain > kCeiling) mLimiterGain = kCeiling / peak;
        for (float& sample : samples.subspan(i, kChannels)) sample *= mLimiterGain;
    }
}

} // namespace engine
