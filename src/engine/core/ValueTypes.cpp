/*
 * Turns text into values and back for the templates of the header, in the parts that need no C++
 * type. Numbers and lists are written straight into the caller's memory, piece by piece, so a
 * failure can leave them half filled; the templates therefore hand in a temporary and take it over
 * only on success.
 */
#include "engine/core/ValueTypes.h"

#include "engine/core/Problem.h"

#include <fmt/format.h>

namespace engine::detail {

Result<bool> ReadBool(std::string_view text) {
    text = Trim(text);
    if (text == "true" || text == "false") return text == "true";
    return Fail("\"{}\" is neither true nor false.", text);
}

Result<int> ReadEnum(const EnumInfo& enumeration, std::string_view text) {
    text = Trim(text);
    if (const std::optional<int> value = enumeration.ValueOf(text)) return *value;
    return Fail("\"{}\" is no {}.{}", text, enumeration.Name(), DidYouMean(text, enumeration.Names()));
}

Result<Color> ReadColor(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('#') && (text.size() == 7 || text.size() == 9)) {
        uint32_t digits = 0;
        const char* end = text.data() + text.size();
        // The end is reached only if each character after # is a hex digit; eight of them just
        // fill 32 bits.
        if (std::from_chars(text.data() + 1, end, digits, 16).ptr == end) {
            // "#ff800080" gives ff8000 as its colour and 80, which is 128 / 255 or about 0.5, as
            // its opacity.
            return text.size() == 7 ? Color::Rgb(digits)
                                    : Color::Rgb(digits >> 8, static_cast<float>(digits & 0xff) / 255);
        }
    }
    return Fail("\"{}\" is no colour: write #rrggbb or #rrggbbaa.", text);
}

std::string WriteColor(Color color) {
    // 0.5 gives 127.5, which is rounded to 128 and written as 80.
    const auto byte = [](float channel) { return std::lround(Clamp01(channel) * 255); };
    return fmt::format("#{:02x}{:02x}{:02x}{:02x}", byte(color.r), byte(color.g), byte(color.b), byte(color.a));
}

Result<> ReadFloats(std::span<float> numbers, std::string_view text) {
    const std::vector<std::string_view> pieces = Split(text, ',');
    // An empty text has no pieces and fails here, before the division by their count.
    if (pieces.size() != 1 && pieces.size() != numbers.size()) {
        return Fail("\"{}\" should be {} numbers with commas between them.", text, numbers.size());
    }
    for (size_t i = 0; i < numbers.size(); ++i) {
        // With one piece the index stays 0, so "2" fills three numbers with 2.
        const Result<float> number = ReadNumber<float>(pieces[i % pieces.size()]);
        if (!number) return number.Why();
        numbers[i] = *number;
    }
    return {};
}

std::string WriteFloats(std::span<const float> numbers) {
    return fmt::format("{}", fmt::join(numbers, ","));
}

Result<> ReadList(const ValueType& type, void* list, std::string_view text) {
    if (!type.element->parse) return Fail("a list of {}s can't be written as text.", type.element->name);
    // Vectors have commas of their own, so "1,2;3,4" is two of them and "1,2" is one. Colours
    // count four floats, but the # shows that their text has no commas.
    const bool singleWords = type.element->floatCount <= 1 || Trim(text).starts_with('#');
    const bool commasPart = singleWords && text.find(';') == std::string_view::npos;
    const std::vector<std::string_view> pieces = Split(Trim(text), commasPart ? ',' : ';');
    if (!type.resize(list, pieces.size())) return Fail("\"{}\" has more than {} entries.", text, type.count(list));
    for (size_t i = 0; i < pieces.size(); ++i) {
        if (Result<> done = type.element->parse(type.at(list, i), Trim(pieces[i])); !done) return done;
    }
    return {};
}

std::string WriteList(const ValueType& type, const void* list) {
    std::string text;
    for (size_t i = 0; type.element->print && i < type.count(list); ++i) {
        // The cast is needed because at takes a mutable list; the element is only read.
        text += (i > 0 ? "; " : "") + type.element->print(type.at(const_cast<void*>(list), i));
    }
    return text;
}

} // namespace engine::detail
