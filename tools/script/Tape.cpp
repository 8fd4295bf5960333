/*
 * Mixes the sound of a running engine into memory, tick by tick. The tape is told of voices and
 * music as a speaker is, and keeps what it was told as the state of its mixer and stream. Sound is
 * made late: MixTicksSinceLast catches up from mFrame to the clock's frame with the state that
 * held meanwhile, so it has to run before that state changes. Samples and Save catch up first as
 * well.
 */
#include "script/Tape.h"

#include "engine/audio/Audio.h"
#include "engine/audio/SilentSpeaker.h"

#include <bit>

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine::player {
namespace {

constexpr size_t kSamplesPerTick = Tape::kSampleRate / kTicksPerSecond;

// Append copies a number's bytes in the order they have in memory.
static_assert(std::endian::native == std::endian::little, "as in .wav files");
template <class T> void Append(std::string& bytes, T value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

} // namespace

Tape::Tape() : mFrame(Clock::Get().Frame()) {
    const MusicSource& music = Audio::Get().Music();
    LoadMusic(music.Clip());
    if (mStream) ov_time_seek(mStream.get(), music.Position());
    // The tape may start in the middle of a piece. This comes after LoadMusic, which sets
    // mMusicRuns to false.
    mMusicRuns = music.IsPlaying();
    mMixer.SetMusicGain(music.Gain());
    Audio::Get().ShareEffects(*this);
    SilentSpeaker::Get().SetListener(this);
}

Tape::~Tape() {
    SilentSpeaker::Get().SetListener(nullptr);
}

std::span<const float> Tape::Samples() {
    MixTicksSinceLast();
    return mSamples;
}

Result<> Tape::Save(const Path& file) {
    constexpr int16_t kPcm = 1;
    constexpr int16_t kFrameBytes = VoiceMixer::kChannels * sizeof(int16_t);
    const std::span<const float> samples = Samples();
    const auto size = static_cast<int32_t>(samples.size() * sizeof(int16_t));
    std::string wave = "RIFF";
    // The size leaves out the first 8 bytes: 4 for WAVE, 8 + 16 for the format and 8 for the head
    // of the data make 36. For 400 bytes of samples it is 436.
    Append(wave, size + 36);
    wave += "WAVEfmt ";
    Append(wave, int32_t{16});
    Append(wave, kPcm);
    Append(wave, int16_t{VoiceMixer::kChannels});
    Append(wave, int32_t{kSampleRate});
    Append(wave, int32_t{kSampleRate * kFrameBytes});
    Append(wave, kFrameBytes);
    Append(wave, int16_t{8 * sizeof(int16_t)});
    wave += "data";
    Append(wave, size);
    for (const float sample : samples) Append(wave, static_cast<int16_t>(std::lround(sample * 32767)));
    return WriteFile(file, wave);
}

void Tape::StartVoice(VoiceId voice, const Asset<AudioClip>& clip, double fromSeconds, Playback playback) {
    mMixer.Start(voice, clip, fromSeconds, playback);
}

void Tape::LoadMusic(const Asset<AudioClip>& clip) {
    MixTicksSinceLast();
    // The old stream is replaced while mMusic still keeps the bytes it reads. Without a clip there
    // is no stream, and the music is silence.
    mStream = clip ? OpenVorbis(clip->Packed()) : nullptr;
    mMusic = clip;
    mMusicRuns = false;
}

/// The music tells it at the start of each tick, before anything else may sound.
void Tape::SetMusicGain(float gain) {
    MixTicksSinceLast();
    mMixer.SetMusicGain(gain);
}

void Tape::MixTicksSinceLast() {
    const int64_t frame = Clock::Get().Frame();
    for (; mFrame < frame; ++mFrame) {
        std::array<float, kSamplesPerTick> left{};
        std::array<float, kSamplesPerTick> right{};
        if (mStream && mMusicRuns) ReadLoop(*mStream, left, right);
        const size_t start = mSamples.size();
        // Ticks without music add zeros, so the tape keeps time with the clock.
        for (size_t i = 0; i < kSamplesPerTick; ++i) mSamples.insert(mSamples.end(), {left[i], right[i]});
        // The span is taken after the samples are added, since growing the vector may move them.
        mMixer.Mix(std::span(mSamples).subspan(start));
    }
}

} // namespace engine::player
