/*
 * Tests, recases, decodes and splits text. The character tests and the case changes work on whole
 * characters, while the escape decoder copies byte by byte, which keeps letters of several bytes
 * intact because their bytes stay in order. Nothing here keeps state.
 */
#include "game/frame/spare/StringExtras.h"

#include "engine/device/Device.h"
#include "engine/text/Unicode.h"

#include <charconv>
#include <fmt/core.h>

namespace game {
namespace {

bool IsAsciiLetterOrDigit(char32_t c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

constexpr size_t kEscapeLength = 6;

/// The number of an escape like "\u00e9" at the text's start.
std::optional<char32_t> ReadEscape(std::string_view text) {
    if (!text.starts_with("\\u") || text.size() < kEscapeLength) return std::nullopt;
    const char* end = text.data() + kEscapeLength;
    uint16_t number = 0;
    if (std::from_chars(text.data() + 2, end, number, 16).ptr != end) return std::nullopt;
    return number;
}

} // namespace

bool IsLowerEquals(std::string_view text, std::string_view other) {
    return !text.empty() && ToLower(text) == ToLower(other);
}

bool IsAlphaNumeric(std::string_view text) {
    // `all_of` holds for an empty range, so emptiness has to be ruled out first.
    return !text.empty() && std::ranges::all_of(ToCodePoints(text), IsAsciiLetterOrDigit);
}

bool IsAlphaNumericKorean(std::string_view text) {
    // The Hangul syllables run from U+AC00 to U+D7A3.
    const auto isAllowed = [](char32_t c) { return IsAsciiLetterOrDigit(c) || (c >= U'가' && c <= U'힣'); };
    return !text.empty() && std::ranges::all_of(ToCodePoints(text), isAllowed);
}

std::string ToDisplayCamelCase(std::string_view text) {
    std::string words(FirstLetters(text, 1));
    for (const std::string_view letter : Text::Letters(text.substr(words.size()))) {
        const std::string lower = ToLower(letter);
        // What lowering leaves unchanged, such as a digit, is joined on; a changed letter starts a
        // new word. This goes for each capital: "MyHUD" gives "My h u d".
        words += lower == letter ? lower : ' ' + lower;
    }
    return words;
}

std::string DecodeEscapeChars(std::string_view text) {
    std::string decoded;
    while (!text.empty()) {
        std::optional<char32_t> codePoint = ReadEscape(text);
        if (!codePoint) {
            decoded += text.front();
            text.remove_prefix(1);
            continue;
        }
        text.remove_prefix(kEscapeLength);
        const std::optional<char32_t> second = ReadEscape(text);
        if (second && *codePoint >> 10 == 0x36 && *second >> 10 == 0x37) { // An emoji takes two.
            // Joins ten bits from each half: 0xd83d and 0xde00 give 0x10000 + 0xf400 + 0x200 =
            // 0x1f600.
            codePoint = 0x10000 + ((*codePoint & 0x3ff) << 10) + (*second & 0x3ff);
            text.remove_prefix(kEscapeLength);
        }
        AppendCodePoint(decoded, *codePoint);
    }
    return decoded;
}

std::string GetApplicationVersionURL(std::string_view url, std::string_view settingUrl) {
    return settingUrl.empty() ? "" : fmt::format("{}?cversion={}", url, Device::Get().AppVersion());
}

std::vector<std::string> Text::Split2Str(std::string_view text, std::string_view separators) {
    std::vector<std::string> pieces;
    for (const std::string_view piece : SplitAtAny(text, separators)) {
        if (!piece.empty()) pieces.emplace_back(piece);
    }
    return pieces;
}

std::vector<int> Text::Split2Index(std::string_view text) {
    std::vector<int> numbers = Split2Int(text, ",");
    // "3,0,-2,5" leaves 3 and 5.
    std::erase_if(numbers, [](int number) { return number <= 0; });
    return numbers;
}

std::string Text::ToCamelCase(std::string_view text) {
    const std::string_view first = FirstLetters(text, 1);
    // "StageClear" gives "stageClear", while "A" and an empty text come back as they are.
    return first == text ? std::string(text) : ToLower(first).append(text.substr(first.size()));
}

} // namespace game
