#pragma once

#include <charconv>
#include <cmath>
#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

/// Without blanks, tabs and line breaks at its ends.
constexpr std::string_view Trim(std::string_view text) {
    const auto isBlank = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
    return text;
}

/// All pieces, also empty ones; an empty text has none.
std::vector<std::string_view> Split(std::string_view text, char separator);

/// Changes A to Z only: for file names and keywords, not for what players read.
std::string ToLowerAscii(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);

namespace detail {

/// The same for fractions, which not every standard library can read.
std::from_chars_result FromChars(const char* first, const char* last, float& value);
std::from_chars_result FromChars(const char* first, const char* last, double& value);
std::from_chars_result FromChars(const char* first, const char* last, std::integral auto& value) {
    return std::from_chars(first, last, value);
}

} // namespace detail

/// The whole text as one finite number that fits into T. "." is the decimal point; blanks and "+" are allowed.
template <class T> std::optional<T> ParseNumber(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T value{};
    const char* end = text.data() + text.size();
    const auto [rest, error] = detail::FromChars(text.data(), end, value);
    if (error != std::errc{} || rest != end) return std::nullopt;
    if constexpr (std::floating_point<T>) {
        if (!std::isfinite(value)) return std::nullopt;
    }
    return value;
}

struct TextHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>{}(text); }
};

/// A hash map that can be asked with a `string_view`, without making a string.
template <class T> using TextMap = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;

} // namespace engine
