/*
 * Goes from one page mark to the next, measures the page's header and body by its table of
 * lengths, and lets libogg write the checksum into the header in place.
 */
#include "support/Ogg.h"

#include <ogg/ogg.h>

#include <numeric>
#include <span>
#include <utility>

std::string WithChecksums(std::string file) {
    constexpr std::string_view kStart = "OggS";
    constexpr size_t kLengthsAt = 27; // Their count stands before them.
    for (size_t at = file.find(kStart); at != file.npos; at = file.find(kStart, at + 1)) {
        const std::span rest(reinterpret_cast<unsigned char*>(&file[at]), file.size() - at);
        if (rest.size() < kLengthsAt || rest.size() < kLengthsAt + rest[kLengthsAt - 1]) break;
        const auto head = rest.first(kLengthsAt + rest[kLengthsAt - 1]);
        const auto body = rest.subspan(head.size());
        // The body is as long as the length bytes add up to: 255, 255 and 10 make 520.
        const long bodySize = std::accumulate(head.begin() + kLengthsAt, head.end(), 0L);
        // This page claims more bytes than are left, but a later mark may still begin a whole one.
        if (std::cmp_less(body.size(), bodySize)) continue;
        ogg_page page{head.data(), std::ssize(head), body.data(), bodySize};
        ogg_page_checksum_set(&page);
    }
    return file;
}
