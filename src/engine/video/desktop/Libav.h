#pragma once

#include "engine/core/Result.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

// clang-format off
#define LIBAV_FUNCTIONS(EACH) \
    EACH(util, av_frame_alloc) EACH(util, av_frame_free) EACH(util, av_log_set_level) \
    EACH(codec, av_packet_alloc) EACH(codec, av_packet_free) EACH(codec, av_packet_unref) \
    EACH(codec, avcodec_alloc_context3) EACH(codec, avcodec_find_decoder) EACH(codec, avcodec_flush_buffers) \
    EACH(codec, avcodec_free_context) EACH(codec, avcodec_open2) EACH(codec, avcodec_parameters_to_context) \
    EACH(codec, avcodec_receive_frame) EACH(codec, avcodec_send_packet) \
    EACH(format, av_find_input_format) EACH(format, av_read_frame) \
    EACH(format, av_seek_frame) EACH(format, avformat_close_input) EACH(format, avformat_open_input) \
    EACH(format, avformat_index_get_entries_count) EACH(format, avformat_index_get_entry) \
    EACH(resample, swr_alloc_set_opts2) EACH(resample, swr_convert) EACH(resample, swr_free) EACH(resample, swr_init) \
    EACH(scale, sws_freeContext) EACH(scale, sws_getCachedContext) EACH(scale, sws_scale)
// clang-format on

namespace engine {

/// The functions of FFmpeg that we call. Its libraries bring more than a hundred others with them. Linked in the usual
/// way, they would add about 0.15 s to every start, so they are loaded when the first video is opened.
struct Libav {
    /// From any thread. The first call takes that time.
    static const Result<Libav>& Load();

#define LIBAV_DECLARE(library, name) decltype(&::name) name = nullptr;
    LIBAV_FUNCTIONS(LIBAV_DECLARE)
#undef LIBAV_DECLARE
};

} // namespace engine
