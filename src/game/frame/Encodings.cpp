/*
 * Turns bytes into Base64 and back, and builds a keyed signature and a form-encoded text on top of
 * that. Both of these end in `ToBase64`, so they share its alphabet and padding. Decoding uses a
 * table that is derived from the same alphabet at compile time, which keeps the two directions in
 * step.
 */
#include "game/frame/Encodings.h"

#include "engine/core/Digest.h"

#include <fmt/format.h>

namespace game {
namespace {

constexpr std::string_view kBase64Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
/// What each byte stands for; -1 if nothing.
constexpr std::array<int8_t, 256> kBase64Values = [] {
    std::array<int8_t, 256> values{};
    values.fill(-1);
    for (size_t i = 0; i < kBase64Letters.size(); ++i)
        values[static_cast<uint8_t>(kBase64Letters[i])] = static_cast<int8_t>(i);
    return values;
}();

bool StaysInForms(char letter) {
    const auto within = [letter](char first, char last) { return letter >= first && letter <= last; };
    return within('a', 'z') || within('A', 'Z') || within('0', '9') ||
           std::string_view("-_.!*()").find(letter) != std::string_view::npos;
}

} // namespace

std::string ToBase64(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (; !bytes.empty(); bytes.remove_prefix(std::min<size_t>(bytes.size(), 3))) {
        uint32_t three = 0;
        for (size_t i = 0; i < 3; ++i) three = three << 8 | (i < bytes.size() ? bytes[i] & 0xff : 0);
        // A group of n bytes gives n + 1 letters, and "=" fills the rest: the single byte 0x41
        // becomes "QQ==".
        for (size_t i = 0; i < 4; ++i) text += i <= bytes.size() ? kBase64Letters[three >> (18 - 6 * i) & 63] : '=';
    }
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    const std::string_view letters = text.substr(0, text.find('='));
    // What follows the letters must be nothing, "=" or "==". An empty text passes and gives no
    // bytes.
    if (text.size() % 4 != 0 || !std::string_view("==").starts_with(text.substr(letters.size()))) return std::nullopt;

    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t bits = 0;
    int count = 0;
    for (const char letter : letters) {
        const int value = kBase64Values[static_cast<uint8_t>(letter)];
        if (value < 0) return std::nullopt;
        bits = bits << 6 | static_cast<uint32_t>(value);
        count += 6;
        if (count < 8) continue;
        // `count` is the number of bits not yet written. Over four letters it goes 6, 12 - 8 = 4,
        // 10 - 8 = 2, 8 - 8 = 0, which makes three bytes.
        count -= 8;
        bytes += static_cast<char>(bits >> count & 0xff);
    }
    return bytes;
}

std::string GetHmacSHA256(std::string_view key, std::string_view data) {
    const engine::Digest signature = engine::SignatureOf(data, key);
    return ToBase64({reinterpret_cast<const char*>(signature.data()), signature.size()});
}

std::string GetURLEncoding(std::string_view text) {
    std::string form;
    for (const char letter : text) {
        // A real "+" becomes "%2b", so it can't be taken for a space.
        if (letter == ' ') form += '+';
        else if (StaysInForms(letter)) form += letter;
        else form += fmt::format("%{:02x}", static_cast<unsigned char>(letter));
    }
    return ToBase64(form);
}

} // namespace game
