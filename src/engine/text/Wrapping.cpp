#include "engine/text/Wrapping.h"

namespace engine {
namespace {

using Kind = ShapedText::Kind;

/// So that a text fits into a box of its own measured width, whatever rounding did.
constexpr float kTolerance = 1e-3f;

WrappedLine LineFrom(std::span<const ShapedText::Letter> letters, size_t begin, float width, float spacing) {
    WrappedLine line{begin, begin};
    std::optional<WrappedLine> best;
    LineEnd bestEnd = LineEnd::Never;
    float pen = 0;
    while (line.end < letters.size()) {
        const ShapedText::Letter& letter = letters[line.end];
        if (letter.kind == Kind::Shape && letter.advance > 0) {
            if (pen + letter.advance > width + kTolerance && line.width > 0) {
                line.splitsWord = true;
                return best.value_or(line);
            }
            line.width = pen + letter.advance;
        }
        pen += StepOf(letter, spacing);
        ++line.end;
        if (letter.kind == Kind::LineBreak) break;
        if (letter.lineEnd == LineEnd::Never || letter.lineEnd < bestEnd || line.width <= 0) continue;
        best = line;
        bestEnd = letter.lineEnd;
    }
    return line;
}

} // namespace

std::vector<WrappedLine> Wrap(std::span<const ShapedText::Letter> letters, float width, float spacing) {
    std::vector<WrappedLine> lines{LineFrom(letters, 0, width, spacing)};
    while (lines.back().end < letters.size()) lines.push_back(LineFrom(letters, lines.back().end, width, spacing));
    if (!letters.empty() && letters.back().kind == Kind::LineBreak) lines.push_back({letters.size(), letters.size()});
    return lines;
}

} // namespace engine
