#include "game/frame/Encodings.h"

#include "engine/core/Assert.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <utility>

namespace game {
namespace {

const unsigned char* BytesOf(std::string_view text) {
    // The library reads a null pointer as "no key", and not as an empty one.
    return reinterpret_cast<const unsigned char*>(text.empty() ? "" : text.data());
}

bool StaysInForms(char letter) {
    const auto within = [letter](char first, char last) { return letter >= first && letter <= last; };
    return within('a', 'z') || within('A', 'Z') || within('0', '9') ||
           std::string_view("-_.!*()").find(letter) != std::string_view::npos;
}

} // namespace

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), BytesOf(bytes), static_cast<int>(bytes.size()));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    // The library takes "=" anywhere, skips blanks at both ends, and counts the padding as bytes.
    const std::string_view letters = text.substr(0, text.find('='));
    const size_t padding = text.size() - letters.size();
    if (text.size() % 4 != 0 || !std::string_view("==").starts_with(text.substr(letters.size()))) return std::nullopt;

    std::string bytes(text.size() / 4 * 3, '\0');
    const int count =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), BytesOf(text), static_cast<int>(text.size()));
    if (std::cmp_not_equal(count, bytes.size())) return std::nullopt;
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string GetHmacSHA256(std::string_view key, std::string_view data) {
    std::string digest(32, '\0');
    const bool hashed = HMAC(EVP_sha256(), BytesOf(key), static_cast<int>(key.size()), BytesOf(data), data.size(),
                             reinterpret_cast<unsigned char*>(digest.data()), nullptr);
    ASSERT(hashed);
    return ToBase64(digest);
}

std::string GetURLEncoding(std::string_view text) {
    std::string form;
    for (const char letter : text) {
        if (letter == ' ') form += '+';
        else if (StaysInForms(letter)) form += letter;
        else form += fmt::format("%{:02x}", static_cast<unsigned char>(letter));
    }
    return ToBase64(form);
}

} // namespace game
