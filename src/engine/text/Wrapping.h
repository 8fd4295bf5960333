#pragma once

#include "engine/text/ShapedText.h"

#include <span>

namespace engine {

/// Lengths are fractions of the text's size.
struct WrappedLine {
    size_t begin = 0; ///< Its first letter.
    size_t end = 0;   ///< Behind its last, and behind the blanks or the line break that end it.
    float width = 0;  ///< Without those.
    bool splitsWord = false;
};

/// The advance of a letter with the spacing behind it. What takes no room gets no spacing.
inline float StepOf(const ShapedText::Letter& letter, float spacing) {
    return letter.advance > 0 ? letter.advance + spacing : 0;
}

/// At least one line. Only a word that is wider than a whole line is split. Lines end at punctuation where
/// that costs no further line.
std::vector<WrappedLine> Wrap(std::span<const ShapedText::Letter> letters, float width, float spacing);

/// As many lines, but the last is no short leftover below the others if a narrower text can avoid it.
std::vector<WrappedLine> WrapEvenly(std::span<const ShapedText::Letter> letters, float width, float spacing);

} // namespace engine
