/*
 * Plays sound through JavaScript objects of the web page. Effects are pushed: their decoded
 * samples are handed over once per clip under a number, and voices then refer to that number.
 * Music is pulled: the stream stays on this side, and `PageDecodeMusic` gives out the next samples
 * through `gSpeaker`, which `OpenSpeaker` must have set before.
 */
#include "engine/audio/Speaker.h"

#include "engine/audio/VorbisFile.h"

#include <emscripten/em_js.h>
#include <emscripten/emscripten.h>

namespace engine {
namespace {

// clang-format off
EM_JS(void, OpenPageSpeaker, (), { PageSpeaker.open(); });
// `HEAP16` is indexed in 16-bit elements, so the byte address is halved: address 1000 is element
// 500.
EM_JS(void, AddPageClip, (int clip, const int16_t* samples, size_t count, int rate), {
    PageSpeaker.add(clip, HEAP16.subarray(samples / 2, samples / 2 + count), rate);
});
EM_JS(void, DropPageClip, (int clip), { PageSpeaker.clips.delete(clip); });
// Voice ids travel as doubles, which are exact up to 2^53. A bool arrives as a number, and `!!`
// makes it a boolean again.
EM_JS(void, StartPageVoice, (double voice, int clip, double from, float volume, float pitch, bool loop), {
    PageSpeaker.start(voice, clip, from, volume, pitch, !!loop);
});
EM_JS(void, ChangePageVoice, (double voice, float volume, float pitch, bool loop), {
    PageSpeaker.change(voice, volume, pitch, !!loop);
});
EM_JS(void, StopPageVoice, (double voice), { PageSpeaker.stop(voice); });
// A position is never negative, so -1 can stand for a voice that the page doesn't know;
// `VoicePosition` turns it into none.
EM_JS(double, PageVoicePosition, (double number), {
    const voice = PageSpeaker.voices.get(number);
    return voice ? PageSpeaker.position(voice) : -1;
});
EM_JS(void, LoadPageMusic, (), { PageMusic.load(); });
EM_JS(void, RunPageMusic, (), { PageMusic.run(); });
EM_JS(void, HoldPageMusic, (), { PageMusic.hold(); });
EM_JS(void, SetPageMusicGain, (float gain), { PageMusic.setGain(gain); });
// clang-format on

/// Hands the page what it plays. Decoded effects stay there for as long as their clips live.
class PageSpeaker final : public Speaker {
public:
    PageSpeaker() { OpenPageSpeaker(); }

    void StartVoice(VoiceId voice, const Asset<AudioClip>& clip, double fromSeconds, Playback playback) override {
        StartPageVoice(static_cast<double>(voice), PageClipOf(clip), fromSeconds, playback.volume, playback.pitch,
                       playback.loop);
    }

    void ChangeVoice(VoiceId voice, Playback playback) override {
        ChangePageVoice(static_cast<double>(voice), playback.volume, playback.pitch, playback.loop);
    }

    void StopVoice(VoiceId voice) override { StopPageVoice(static_cast<double>(voice)); }

    std::optional<double> VoicePosition(VoiceId voice) override {
        const double position = PageVoicePosition(static_cast<double>(voice));
        return position < 0 ? std::nullopt : std::optional(position);
    }

    void LoadMusic(const Asset<AudioClip>& clip) override {
        LoadPageMusic();
        // The old stream is closed here while `mMusic` still holds its bytes; only then may the
        // old clip go.
        mStream = clip ? OpenVorbis(clip->Packed()) : nullptr;
        mMusic = clip;
    }

    void RunMusic() override {
        // `Decode` reads from the stream unchecked, so music without one isn't run.
        if (mStream) RunPageMusic();
    }
    void HoldMusic() override { HoldPageMusic(); }
    void SetMusicGain(float gain) override { SetPageMusicGain(gain); }

    /// The next samples of the music, which loops: first those for the left, then those for the right.
    const float* Decode(size_t count);

private:
    int PageClipOf(const Asset<AudioClip>& clip);

    // Weak, so that the map keeps no clip alive. Ordering by owner still works for expired keys.
    std::map<std::weak_ptr<const AudioClip>, int, std::owner_less<>> mPageClips;
    int mLastPageClip = 0;
    Asset<AudioClip> mMusic; ///< Keeps the bytes that the stream reads.
    // Declared after `mMusic`, so it is destroyed first, while its bytes still live.
    VorbisFile mStream;
    std::vector<float> mDecoded;
};

PageSpeaker* gSpeaker = nullptr;

int PageSpeaker::PageClipOf(const Asset<AudioClip>& clip) {
    if (const auto known = mPageClips.find(clip); known != mPageClips.end()) return known->second;
    // Dead clips are dropped from the page only when a new one is about to be added.
    std::erase_if(mPageClips, [](const auto& each) {
        if (each.first.expired()) DropPageClip(each.second);
        return each.first.expired();
    });
    // Numbers only go up, so a new clip can't be taken for a dropped one.
    AddPageClip(++mLastPageClip, clip->Samples().data(), clip->Samples().size(), clip->SampleRate());
    return mPageClips[clip] = mLastPageClip;
}

const float* PageSpeaker::Decode(size_t count) {
    // For a count of 512 the left is at 0 to 511 and the right at 512 to 1023. The next call
    // overwrites them and may move the buffer.
    mDecoded.resize(2 * count);
    const std::span<float> both = mDecoded;
    ReadLoop(*mStream, both.first(count), both.last(count));
    return mDecoded.data();
}

} // namespace

std::unique_ptr<Speaker> OpenSpeaker() {
    auto speaker = std::make_unique<PageSpeaker>();
    // Doesn't own: the pointer is good only as long as the caller keeps the speaker.
    gSpeaker = speaker.get();
    return speaker;
}

} // namespace engine

extern "C" EMSCRIPTEN_KEEPALIVE const float* PageDecodeMusic(int count) {
    return engine::gSpeaker->Decode(static_cast<size_t>(count));
}
