#pragma once

#include <optional>
#include <string>

namespace engine {

struct DecodedText {
    std::string utf8;
    /// The offset of the first character that had to be replaced by U+FFFD.
    std::optional<size_t> firstFault;
};

/// UTF-8, or what a byte-order mark says. The mark is no part of the text.
DecodedText DecodeText(std::string bytes);

} // namespace engine
