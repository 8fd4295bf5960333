#include "game/frame/spare/StringExtras.h"

#include "engine/device/Device.h"
#include "engine/text/Unicode.h"

#include <fmt/core.h>

namespace game {
namespace {

bool IsAsciiLetterOrDigit(char32_t c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

} // namespace

bool IsLowerEquals(std::string_view text, std::string_view other) {
    return !text.empty() && ToLower(text) == ToLower(other);
}

bool IsAlphaNumeric(std::string_view text) {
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
        words += lower == letter ? lower : ' ' + lower;
    }
    return words;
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
    std::erase_if(numbers, [](int number) { return number <= 0; });
    return numbers;
}

std::string Text::ToCamelCase(std::string_view text) {
    const std::string_view first = FirstLetters(text, 1);
    return first == text ? std::string(text) : ToLower(first).append(text.substr(first.size()));
}

} // namespace game
