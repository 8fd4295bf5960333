#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct WordLine {
    int number = 0;                 ///< From 1.
    std::vector<std::string> words; ///< At least one.
};

/// The form of the font lists: words parted by blanks, and "#" before a comment.
std::vector<WordLine> ReadWordLines(std::string_view text);

} // namespace engine
