/*
 * Cuts, lowers and compares text byte by byte, and reads fractions through fast_float, repacking
 * its result as the standard type.
 */
#include "engine/core/Text.h"

#include <fast_float/fast_float.h>

#include <algorithm>

namespace engine {
namespace {

// Changes only A to Z whatever the locale, so bytes of UTF-8 letters stay as they are.
char Lower(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
}

template <class T> std::from_chars_result ReadFraction(const char* first, const char* last, T& value) {
    const fast_float::from_chars_result read = fast_float::from_chars(first, last, value);
    return {read.ptr, read.ec};
}

} // namespace

std::from_chars_result detail::FromChars(const char* first, const char* last, float& value) {
    return ReadFraction(first, last, value);
}

std::from_chars_result detail::FromChars(const char* first, const char* last, double& value) {
    return ReadFraction(first, last, value);
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    // Empty text has no pieces, yet empty pieces elsewhere count: "a,,b," gives "a", "", "b" and
    // "". The pieces are views into the caller's text, which must outlive them.
    if (text.empty()) return pieces;
    for (size_t end = text.find(separator); end != std::string_view::npos; end = text.find(separator)) {
        pieces.push_back(text.substr(0, end));
        text.remove_prefix(end + 1);
    }
    pieces.push_back(text);
    return pieces;
}

std::string ToLowerAscii(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), Lower);
    return lower;
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, Lower, Lower);
}

} // namespace engine
