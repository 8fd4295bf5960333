/*
 * Reads an MP4 file with FFmpeg and turns its pictures into RGBA images and its sound into one
 * mono clip. `VideoFile::Open` loads the libraries, checks the picture track and decodes all of
 * the sound at once, through a second `Track` on the same file. After that `NextPicture` decodes
 * one picture at a time, and `Seek` moves only the picture track.
 */
#include "engine/video/desktop/VideoFile.h"

#include "engine/audio/AudioClip.h"
#include "engine/video/desktop/Libav.h"

namespace engine {
namespace {

constexpr int kSampleRate = 44100;

/// Only once they are loaded.
const Libav& Av() {
    return *Libav::Load();
}

// Most of FFmpeg's functions for this take the address of a pointer, to null it; here that is just
// the parameter. `sws_freeContext` takes the pointer itself.
struct Free {
    void operator()(AVFormatContext* input) const { Av().avformat_close_input(&input); }
    void operator()(AVCodecContext* codec) const { Av().avcodec_free_context(&codec); }
    void operator()(AVPacket* packet) const { Av().av_packet_free(&packet); }
    void operator()(AVFrame* frame) const { Av().av_frame_free(&frame); }
    void operator()(SwrContext* resampler) const { Av().swr_free(&resampler); }
    void operator()(SwsContext* scaler) const { Av().sws_freeContext(scaler); }
};

template <class T> using Owned = std::unique_ptr<T, Free>;

/// The pictures or the sound of a file. Each reads the file by itself.
class Track {
public:
    Result<> Open(const Path& file, AVMediaType type);

    AVStream& Stream() const { return *mStream; }
    double Seconds(int64_t stamp) const { return static_cast<double>(stamp) * av_q2d(mStream->time_base); }
    /// Whether all that the file's index lists of this track lies within so many bytes.
    bool EndsWithin(uintmax_t bytes) const;

    /// Null at the end. It is good until the next call.
    const AVFrame* NextFrame();
    /// To the last frame before this second from which decoding can begin.
    void Seek(double seconds);

private:
    void Feed();

    Owned<AVFormatContext> mInput;
    // Belongs to `mInput`, and is good only as long as that is.
    AVStream* mStream = nullptr;
    Owned<AVCodecContext> mCodec;
    // Already calls FFmpeg, so a `Track` can't be made before `Libav::Load` has succeeded.
    Owned<AVPacket> mPacket{Av().av_packet_alloc()};
    Owned<AVFrame> mFrame{Av().av_frame_alloc()};
    bool mIsAllFed = false;
};

Result<> Track::Open(const Path& file, AVMediaType type) {
    // Left to guess the format, FFmpeg would also follow playlists, to other files and machines.
    const AVInputFormat* format = Av().av_find_input_format("mp4");
    AVFormatContext* input = nullptr;
    // The prefix keeps a file name with a colon in it from being read as a protocol.
    if (Av().avformat_open_input(&input, ("file:" + file.string()).c_str(), format, nullptr) < 0)
        return Fail("it is no MP4 file.");
    mInput.reset(input);

    for (AVStream* stream : std::span(input->streams, input->nb_streams)) {
        // The first track of the type is taken. The others are discarded, so that the reader can
        // pass over their data.
        if (!mStream && stream->codecpar->codec_type == type) mStream = stream;
        else stream->discard = AVDISCARD_ALL;
    }
    if (!mStream) return Fail("a track is missing.");

    const AVCodec* decoder = Av().avcodec_find_decoder(mStream->codecpar->codec_id);
    mCodec.reset(Av().avcodec_alloc_context3(decoder));
    // The file's header may state a smaller size than its pictures have, so the decoder is held to
    // 2048 × 2048 pixels as well.
    mCodec->max_pixels = int64_t{VideoFacts::kLongestSide} * VideoFacts::kLongestSide;
    if (!decoder || Av().avcodec_parameters_to_context(mCodec.get(), mStream->codecpar) < 0 ||
        Av().avcodec_open2(mCodec.get(), decoder, nullptr) < 0) {
        return Fail("it can't be decoded.");
    }
    return {};
}

bool Track::EndsWithin(uintmax_t bytes) const {
    const AVIndexEntry* last =
        Av().avformat_index_get_entry(mStream, Av().avformat_index_get_entries_count(mStream) - 1);
    // An entry at byte 900000 with 5000 bytes needs a file of at least 905000. A track without
    // entries answers false.
    return last && std::cmp_less_equal(last->pos + last->size, bytes);
}

const AVFrame* Track::NextFrame() {
    // A decoder may need several packets before it gives a frame, and may then give more than one.
    // So it is asked first, and fed only when it has nothing.
    while (Av().avcodec_receive_frame(mCodec.get(), mFrame.get()) < 0) {
        if (mIsAllFed) return nullptr;
        Feed();
    }
    return mFrame.get();
}

void Track::Feed() {
    mIsAllFed = Av().av_read_frame(mInput.get(), mPacket.get()) < 0;
    // The null packet tells the decoder that no more will come, and it hands out the frames it
    // still holds back. A read error counts as the end, too.
    if (mIsAllFed) Av().avcodec_send_packet(mCodec.get(), nullptr);
    else if (mPacket->stream_index == mStream->index) Av().avcodec_send_packet(mCodec.get(), mPacket.get());
    Av().av_packet_unref(mPacket.get());
}

void Track::Seek(double seconds) {
    // Stamps count in units of the track's time base: at 1/15360 s, second 2.5 is stamp 38400.
    const auto stamp = static_cast<int64_t>(seconds / av_q2d(mStream->time_base));
    Av().av_seek_frame(mInput.get(), mStream->index, stamp, AVSEEK_FLAG_BACKWARD);
    // Drops the frames from the old position, and lets a decoder that was already drained take
    // packets again.
    Av().avcodec_flush_buffers(mCodec.get());
    mIsAllFed = false;
}

int64_t DurationOf(const AVFrame& frame) {
#if LIBAVUTIL_VERSION_MAJOR < 58 // Debian 12's.
    return frame.pkt_duration;
#else
    return frame.duration;
#endif
}

/// Null if it can't be made.
Owned<SwrContext> ResamplerToMono(const AVFrame& frame) {
    AVChannelLayout mono = AV_CHANNEL_LAYOUT_MONO;
    AVChannelLayout layout = frame.ch_layout;
    SwrContext* made = nullptr;
    Av().swr_alloc_set_opts2(&made, &mono, AV_SAMPLE_FMT_S16, kSampleRate, &layout,
                             static_cast<AVSampleFormat>(frame.format), frame.sample_rate, 0, nullptr);
    Owned<SwrContext> resampler(made);
    if (resampler && Av().swr_init(resampler.get()) < 0) return nullptr;
    return resampler;
}

/// Exactly as long as the pictures, so that it can be their clock to the end. Null if there is none.
Asset<AudioClip> ReadSound(const Path& file, double length) {
    Track track;
    const AVFrame* frame = track.Open(file, AVMEDIA_TYPE_AUDIO) ? track.NextFrame() : nullptr;
    const Owned<SwrContext> resampler = frame ? ResamplerToMono(*frame) : nullptr;
    if (!resampler) return nullptr;

    const auto shapeOf = [](const AVFrame& of) { return std::pair(of.format, of.ch_layout.nb_channels); };
    const auto firstShape = shapeOf(*frame);
    // Starts as silence, which remains wherever the sound ends early; sound beyond the pictures is
    // cut off. At 15 minutes, the most that `IsPlayable` allows, it holds 39690000 samples, which
    // still fits the `int` below.
    std::vector<int16_t> samples(static_cast<size_t>(std::ceil(length * kSampleRate)));
    std::span<int16_t> room = samples;
    // The resampler was made for the first frame. One with another format or channel count would
    // be read wrongly, so the sound stops there.
    for (; frame && !room.empty() && shapeOf(*frame) == firstShape; frame = track.NextFrame()) {
        auto* to = reinterpret_cast<uint8_t*>(room.data());
        const int count = Av().swr_convert(resampler.get(), &to, static_cast<int>(room.size()),
                                           const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
        // An error gives a negative count, which must not move the room backwards.
        room = room.subspan(static_cast<size_t>(std::max(count, 0)));
    }
    return AudioClip::FromSamples(file.filename(), std::move(samples), kSampleRate);
}

} // namespace

struct VideoFile::Decoding {
    Track pictures;
    Owned<SwsContext> toPixels;
};

VideoFile::VideoFile() : mDecoding(std::make_unique<Decoding>()) {}

VideoFile::~VideoFile() = default;

Result<std::shared_ptr<VideoFile>> VideoFile::Open(const Path& file) {
    std::error_code missing;
    const uintmax_t bytes = std::filesystem::file_size(file, missing);
    if (missing) return Fail("there is no such file.");
    if (const Result<Libav>& loaded = Libav::Load(); !loaded) return loaded.Why();

    // Comes after the loading, since the `Track` inside needs the libraries at once.
    auto video = std::make_shared<VideoFile>();
    Track& pictures = video->mDecoding->pictures;
    if (const Result<> opened = pictures.Open(file, AVMEDIA_TYPE_VIDEO); !opened) return opened.Why();
    if (!pictures.EndsWithin(bytes)) return Fail("it is cut short.");

    VideoFacts& facts = video->mFacts;
    const AVStream& stream = pictures.Stream();
    facts = {stream.codecpar->width, stream.codecpar->height, pictures.Seconds(stream.duration)};
    // Stands before `ReadSound`, whose memory grows with the length. An unknown duration is a
    // negative stamp in FFmpeg, and fails here.
    if (!facts.IsPlayable()) return Fail("it is empty or too large.");
    facts.sound = ReadSound(file, facts.length);
    return video;
}

std::optional<VideoPicture> VideoFile::NextPicture() {
    Track& pictures = mDecoding->pictures;
    Owned<SwsContext>& toPixels = mDecoding->toPixels;
    while (const AVFrame* frame = pictures.NextFrame()) {
        const double time = pictures.Seconds(frame->best_effort_timestamp);
        // After a seek, decoding begins at an earlier frame, and what ends before the sought
        // second is not shown. With frames of 0.04 s and 2.5 sought, the one at 2.44 is skipped
        // and the one at 2.48, which lasts until 2.52, is the first answer.
        if (time + pictures.Seconds(DurationOf(*frame)) < mSoughtTime) continue;

        // The call either returns the old converter or frees it and makes one that fits this
        // frame. So ownership is given up before it and taken back from its result.
        toPixels.reset(Av().sws_getCachedContext(toPixels.release(), frame->width, frame->height,
                                                 static_cast<AVPixelFormat>(frame->format), mFacts.width, mFacts.height,
                                                 AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr));
        if (!toPixels) continue;

        // The converter writes whole blocks of pixels, also beyond the end of the last row.
        constexpr size_t kSparePixels = 64;
        Image image{mFacts.width, mFacts.height};
        const size_t count = static_cast<size_t>(image.width) * image.height;
        image.pixels.resize(count + kSparePixels);
        const std::array<uint8_t*, 4> planes{reinterpret_cast<uint8_t*>(image.pixels.data())};
        const std::array<int, 4> strides{image.width * static_cast<int>(sizeof(Pixel))};
        Av().sws_scale(toPixels.get(), frame->data, frame->linesize, 0, frame->height, planes.data(), strides.data());
        image.pixels.resize(count);
        return VideoPicture{time, std::move(image)};
    }
    return std::nullopt;
}

void VideoFile::Seek(double seconds) {
    // The track only gets near this second; `NextPicture` needs it to skip the rest of the way.
    mSoughtTime = seconds;
    mDecoding->pictures.Seek(seconds);
}

} // namespace engine
