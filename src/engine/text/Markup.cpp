/*
 * Copies a text without its colour tags and notes at which byte of the result the colour changes.
 * The open colours form a stack: a colour tag pushes, an end tag pops and returns to the one
 * below.
 */
#include "engine/text/Markup.h"

#include <charconv>

namespace engine {
namespace {

constexpr std::string_view kEndTag = "[-]";
constexpr size_t kColorTagSize = std::string_view("[rrggbb]").size();

std::optional<Color> ColorTagAtStart(std::string_view text) {
    if (text.size() < kColorTagSize || text.front() != '[' || text[kColorTagSize - 1] != ']') return std::nullopt;
    const char* end = &text[kColorTagSize - 1];
    uint32_t rgb = 0;
    // All six characters must be hex digits; if reading stops before the bracket, the tag stays in
    // the text.
    if (std::from_chars(&text[1], end, rgb, 16).ptr != end) return std::nullopt;
    return Color::Rgb(rgb);
}

} // namespace

std::string StripMarkup(std::string_view text, std::vector<ColorChange>& changes) {
    std::string plain;
    // The lowest entry, the text's own colour, is never popped, so a surplus "[-]" is harmless.
    // "[ff0000]a[00ff00]b[-]c" gives "abc" with red at 0, green at 1 and red again at 2.
    std::vector<std::optional<Color>> open{std::nullopt};
    while (!text.empty()) {
        if (const std::optional<Color> color = ColorTagAtStart(text)) {
            text.remove_prefix(kColorTagSize);
            open.push_back(color);
            changes.push_back({plain.size(), color});
        } else if (text.starts_with(kEndTag)) {
            text.remove_prefix(kEndTag.size());
            if (open.size() > 1) open.pop_back();
            changes.push_back({plain.size(), open.back()});
        } else {
            plain += text.front();
            text.remove_prefix(1);
        }
    }
    return plain;
}

} // namespace engine
