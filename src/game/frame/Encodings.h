#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game {

/// The standard alphabet, padded. Nothing else is read.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

/// HMAC-SHA256, in Base64: 44 characters.
std::string GetHmacSHA256(std::string_view key, std::string_view data);
/// Encoded as in a web form (a space is "+"), and that in Base64.
std::string GetURLEncoding(std::string_view text);

} // namespace game
