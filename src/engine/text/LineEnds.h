#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

/// How gladly a line ends behind a letter. The second and third part what belongs together in Japanese, and are for
/// lines that have no better end. The last two are behind punctuation.
enum class LineEnd : uint8_t { Never, InWord, InPhrase, Gladly, AtComma, AtStop };

/// One for each letter of a text, of which only the first code points are given.
std::vector<LineEnd> FindLineEnds(std::u32string_view letters);

} // namespace engine
