/*
 * Fills the places of a format text with values. `FormatList` walks the text and hands what stands
 * between two braces to `Fill`, which splits it into index, width and style and lets the `Write`
 * for the value's type do the rest. Numbers pass through `Digits`, which rounds and pads them as
 * text. An empty result means "can't be filled" at each of these steps, and it makes `FormatList`
 * leave the place as it stands.
 */
#include "game/frame/Format.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

#include <fmt/format.h>

#include <algorithm>

namespace game {
namespace {

using Filled = std::optional<std::string>;

/// A number in decimal digits. Rounding these, not the binary value, makes 1.005 into 1.01 as a reader expects.
class Digits {
public:
    // Takes the shortest digits that read back as the same number, in its own type: a float 0.1
    // gives "0.1" and not the longer digits of its double. The sign and the point are then kept
    // apart, so -12.5 is held as "125" with two whole digits.
    template <class Number> explicit Digits(Number number) {
        std::array<char, 400> buffer; // The longest double has 327 characters.
        char* end = buffer.data() + buffer.size();
        if constexpr (std::integral<Number>) end = std::to_chars(buffer.data(), end, number).ptr;
        else end = std::to_chars(buffer.data(), end, number, std::chars_format::fixed).ptr;
        mNegative = buffer[0] == '-';
        mDigits.assign(buffer.data() + (mNegative ? 1 : 0), end);
        mWholeCount = std::min(mDigits.find('.'), mDigits.size());
        // Without a point `mWholeCount` equals the size, and this erases nothing.
        mDigits.erase(mWholeCount, 1);
    }

    Digits& Round(size_t decimals) {
        // Keeps one digit more than wanted, cutting or adding zeros, and that digit alone decides.
        // 1.005 to two decimals is "1005": the 5 carries, and "100" becomes "101", written 1.01.
        // As the sign is kept apart, halves go away from zero.
        mDigits.resize(mWholeCount + decimals + 1, '0');
        bool carry = mDigits.back() >= '5';
        mDigits.pop_back();
        for (auto digit = mDigits.rbegin(); carry && digit != mDigits.rend(); ++digit) {
            carry = *digit == '9';
            *digit = carry ? '0' : static_cast<char>(*digit + 1);
        }
        // The carry ran through all digits: 9.99 to one decimal is "99" and then "00", and the 1
        // in front makes it 10.0.
        if (carry) Prepend(1, '1');
        return *this;
    }

    Digits& PadTo(size_t wholeCount) {
        if (wholeCount > mWholeCount) Prepend(wholeCount - mWholeCount, '0');
        return *this;
    }

    std::string Write(std::string_view betweenThousands = "") const {
        // What was rounded to nothing loses its sign: -0.001 with two decimals is "0.00".
        std::string text = mNegative && mDigits.find_first_not_of('0') != std::string::npos ? "-" : "";
        for (size_t i = 0; i < mDigits.size(); ++i) {
            if (i == mWholeCount) text += '.';
            else if (i > 0 && i < mWholeCount && (mWholeCount - i) % 3 == 0) text += betweenThousands;
            text += mDigits[i];
        }
        return text;
    }

private:
    void Prepend(size_t count, char digit) {
        mDigits.insert(0, count, digit);
        mWholeCount += count;
    }

    bool mNegative = false;
    std::string mDigits;
    size_t mWholeCount = 0;
};

/// "0", "00" or "0.00".
Filled WriteLikeZeros(Digits digits, std::string_view zeros) {
    const std::vector<std::string_view> halves = Split(zeros, '.');
    // A second point or any other character refuses the style, so "0.0#" is not read in part.
    if (halves.size() > 2 || zeros.find_first_not_of("0.") != std::string_view::npos) return std::nullopt;
    return digits.Round(halves.size() == 2 ? halves[1].size() : 0).PadTo(halves[0].size()).Write();
}

template <class Number> Filled Write(Number number, std::string_view style) {
    // Infinity and NaN have no digits to work on, so they leave before `Digits` and their style is
    // ignored.
    if (!std::isfinite(number)) return fmt::to_string(number);
    if (style.empty()) return Digits(number).Write();
    if (style[0] == '0') return WriteLikeZeros(Digits(number), style);

    const std::optional<uint8_t> count = ParseNumber<uint8_t>(style.substr(1));
    // A letter may stand alone, but what follows it must be a number from 0 to 255.
    if (!count && style.size() > 1) return std::nullopt;
    const char letter = ToLowerAscii(style)[0];
    if (letter == 'f') return Digits(number).Round(count.value_or(2)).Write();
    if (letter == 'n') return Digits(number).Round(count.value_or(2)).Write(",");
    // These styles are for whole numbers; a float with "d2" falls through and can't be filled.
    if constexpr (std::integral<Number>) {
        if (letter == 'd') return Digits(number).PadTo(count.value_or(0)).Write();
        if (style[0] == 'X') return fmt::format("{:0{}X}", number, int{count.value_or(1)});
        if (style[0] == 'x') return fmt::format("{:0{}x}", number, int{count.value_or(1)});
    }
    return std::nullopt;
}

Filled Write(std::string_view text, std::string_view) {
    return std::string(text);
}

Filled Write(std::chrono::seconds span, std::string_view) {
    // The sign is written once, in front of everything. 90061 seconds give "1.01:01:01", and 3661
    // give "01:01:01" without days.
    const int64_t seconds = std::abs(span.count());
    const std::string days = seconds >= 86400 ? fmt::format("{}.", seconds / 86400) : "";
    return fmt::format("{}{}{:02}:{:02}:{:02}", span.count() < 0 ? "-" : "", days, seconds / 3600 % 24,
                       seconds / 60 % 60, seconds % 60);
}

/// `place` is what stands between the braces: "index[,width][:style]".
Filled Fill(std::string_view place, std::span<const FormatArgument> arguments) {
    const size_t colon = std::min(place.find(':'), place.size());
    // A comma after the colon belongs to the style, not to the width. In "0,-5:F2" the comma is at
    // 1 and the colon at 4, so the width is -5 and the style "F2".
    const size_t comma = std::min(place.find(','), colon);
    const auto index = ParseNumber<size_t>(place.substr(0, comma));
    const auto width = ParseNumber<int8_t>(comma < colon ? place.substr(comma + 1, colon - comma - 1) : "0");
    if (!index || *index >= arguments.size() || !width) return std::nullopt;

    const std::string_view style = place.substr(std::min(colon + 1, place.size()));
    const Filled text = std::visit([style](auto value) { return Write(value, style); }, arguments[*index].value);
    if (!text || *width == 0) return text;
    // A negative width aligns left, a positive one right. A text that is longer than the width is
    // not cut.
    return *width < 0 ? fmt::format("{:<{}}", *text, -*width) : fmt::format("{:>{}}", *text, +*width);
}

} // namespace

std::string FormatArgument::ToString() const {
    // Index 0 exists and an empty style suits each type, so there is a result to dereference.
    return *Fill("0", {this, 1});
}

std::string Text::FormatList(std::string_view format, std::span<const FormatArgument> arguments) {
    if (arguments.empty()) return std::string(format);

    std::string text;
    bool faulty = false;
    for (std::string_view rest = format; !rest.empty();) {
        // A place ends at the next brace, which must be a closing one. In "{{0}}" the next brace
        // is another "{", so it is read as a doubled brace and comes out as "{0}".
        const size_t end = rest[0] == '{' ? rest.find_first_of("{}", 1) : std::string_view::npos;
        const bool isPlace = end != std::string_view::npos && rest[end] == '}';
        if (const Filled filled = isPlace ? Fill(rest.substr(1, end - 1), arguments) : std::nullopt) {
            text += *filled;
            rest.remove_prefix(end + 1);
            continue;
        }
        const bool isDoubled = rest.starts_with("{{") || rest.starts_with("}}");
        // Only noted here, so that a text with several faults is logged once.
        faulty |= !isDoubled && (rest[0] == '{' || rest[0] == '}');
        text += rest[0];
        rest.remove_prefix(isDoubled ? 2 : 1);
    }
    if (faulty) LogError("\"{}\" can't be filled with {} values.", format, arguments.size());
    return text;
}

} // namespace game
