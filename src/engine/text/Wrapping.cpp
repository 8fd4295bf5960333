/*
 * Breaks shaped letters into lines. LineFrom fills one line, LinesOf repeats that from where the
 * last one ended, and Wrap compares two such runs, with and without a preference for pauses.
 * WrapEvenly calls Wrap with ever less room to lengthen a short last line.
 */
#include "engine/text/Wrapping.h"

namespace engine {
namespace {

using Kind = ShapedText::Kind;

/// So that a text fits into a box of its own measured width, whatever rounding did.
constexpr float kTolerance = 1e-3f;

/// From `leastAtPause` on, a line would rather end at a pause than hold more.
struct Room {
    float width = 0;
    float leastAtPause = 0;
};

WrappedLine LineFrom(std::span<const ShapedText::Letter> letters, size_t begin, Room room, float spacing) {
    WrappedLine line{begin, begin};
    std::optional<WrappedLine> best;
    LineEnd bestEnd = LineEnd::Never;
    float pen = 0;
    while (line.end < letters.size()) {
        const ShapedText::Letter& letter = letters[line.end];
        if (letter.kind == Kind::Shape && letter.advance > 0) {
            // A line without width takes its first shape however narrow the room is. Otherwise
            // LinesOf would never get on.
            if (pen + letter.advance > room.width + kTolerance && line.width > 0) {
                line.splitsWord = true;
                return best.value_or(line);
            }
            // Blanks move the pen but not the width, so they may hang out behind the line.
            line.width = pen + letter.advance;
        }
        pen += StepOf(letter, spacing);
        ++line.end;
        if (letter.kind == Kind::LineBreak) break;
        // With `leastAtPause` at 3, a pause at width 2 counts no more than Gladly, while one at
        // width 4 keeps its rank.
        const LineEnd end = line.width < room.leastAtPause ? std::min(letter.lineEnd, LineEnd::Gladly) : letter.lineEnd;
        // A later end replaces an earlier one of the same rank, but not one of a higher rank.
        if (end == LineEnd::Never || end < bestEnd || line.width <= 0) continue;
        best = line;
        bestEnd = end;
    }
    return line;
}

std::vector<WrappedLine> LinesOf(std::span<const ShapedText::Letter> letters, Room room, float spacing) {
    std::vector<WrappedLine> lines{LineFrom(letters, 0, room, spacing)};
    while (lines.back().end < letters.size()) lines.push_back(LineFrom(letters, lines.back().end, room, spacing));
    // Gives the caret a line to stand on behind a closing line break.
    if (!letters.empty() && letters.back().kind == Kind::LineBreak) lines.push_back({letters.size(), letters.size()});
    return lines;
}

} // namespace

std::vector<WrappedLine> Wrap(std::span<const ShapedText::Letter> letters, float width, float spacing) {
    std::vector<WrappedLine> full = LinesOf(letters, {width, std::numeric_limits<float>::infinity()}, spacing);
    if (full.size() == 1) return full;
    std::vector<WrappedLine> atPauses = LinesOf(letters, {width, width / 3}, spacing);
    return atPauses.size() > full.size() ? full : atPauses;
}

std::vector<WrappedLine> WrapEvenly(std::span<const ShapedText::Letter> letters, float width, float spacing) {
    constexpr float kNarrower = 0.95f;
    std::vector<WrappedLine> lines = Wrap(letters, width, spacing);
    const float widest = std::ranges::max(lines, {}, &WrappedLine::width).width;
    const auto hasLeftover = [&] {
        const WrappedLine& last = lines.back();
        // With a widest line of 9, a last line below 3 is a leftover, unless a line break put it
        // there.
        return last.begin > 0 && letters[last.begin - 1].kind != Kind::LineBreak && last.width < widest / 3;
    };
    // Between two Chinese letters, only luck keeps a word whole.
    const auto endsWithWord = [&](const WrappedLine& line) {
        return line.end == letters.size() || letters[line.end - 1].kind != Kind::Shape ||
               letters[line.end - 1].lineEnd > LineEnd::Gladly;
    };
    for (float room = widest * kNarrower; hasLeftover(); room *= kNarrower) {
        std::vector<WrappedLine> narrower = Wrap(letters, room, spacing);
        // From a widest line of 9, the room shrinks to 8.55, then to about 8.12. One more line or
        // a cut word ends the search, and the last good lines stand.
        if (narrower.size() > lines.size() || !std::ranges::all_of(narrower, endsWithWord)) break;
        lines = std::move(narrower);
    }
    return lines;
}

} // namespace engine
