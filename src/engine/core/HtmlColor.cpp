/*
 * Reads a color from a name or from hexadecimal digits, bringing the short and long forms to the
 * same eight digits first.
 */
#include "engine/core/HtmlColor.h"

#include "engine/core/Text.h"

namespace engine {
namespace {

constexpr std::pair<std::string_view, uint32_t> kNames[] = {
    {"aqua", 0x00ffff},    {"black", 0x000000},  {"blue", 0x0000ff},  {"brown", 0xa52a2a},  {"cyan", 0x00ffff},
    {"fuchsia", 0xff00ff}, {"green", 0x008000},  {"grey", 0x808080},  {"lime", 0x00ff00},   {"magenta", 0xff00ff},
    {"maroon", 0x800000},  {"navy", 0x000080},   {"olive", 0x808000}, {"orange", 0xffa500}, {"purple", 0x800080},
    {"red", 0xff0000},     {"silver", 0xc0c0c0}, {"teal", 0x008080},  {"white", 0xffffff},  {"yellow", 0xffff00},
};

} // namespace

std::optional<Color> ParseHtmlColor(std::string_view text) {
    for (const auto& [name, rgb] : kNames) {
        if (EqualIgnoringCase(name, text)) return Color::Rgb(rgb);
    }
    if (!text.starts_with('#')) return std::nullopt;

    std::string digits;
    // Up to five characters, with the "#", is a short form whose digits are doubled: "#fa0"
    // becomes "ffaa00".
    for (const char digit : text.substr(1)) digits.append(text.size() <= 5 ? 2 : 1, digit);
    // Without an alpha the color is opaque.
    if (digits.size() == 6) digits += "ff";
    uint32_t rgba = 0;
    const char* end = digits.data() + digits.size();
    // The parse must reach the end, which rules out letters that are no digits.
    if (digits.size() != 8 || std::from_chars(digits.data(), end, rgba, 16).ptr != end) return std::nullopt;
    // 0xffaa0080 splits into 0xffaa00 and an alpha of 128 / 255, about 0.5.
    return Color::Rgb(rgba >> 8, static_cast<float>(rgba & 0xff) / 255);
}

} // namespace engine
