#pragma once

#include "engine/core/Enum.h"

#include <string>

namespace game {

// clang-format off
/// The kind of an identity. It travels as a 16-bit number.
NAMED_ENUM(LoginType,
    None = -1, ID = 0, DeviceID = 1, Facebook = 2, GooglePlay = 3, AppleLogin = 4, GameCenter = 5,
    Guest = 9, Gametester = 10);
// clang-format on

/// An identity to log in with. A new one is that of the device.
struct AuthUserInfo {
    LoginType authType = LoginType::DeviceID;
    /// The provider's name for the player; empty for the device.
    std::string userId;
    /// The provider's proof of that name. It is a secret: never log it.
    std::string accessToken;
    /// The login request has no field for a token, so a social login carries it here.
    std::string uPin;

    /// Keeps the kind.
    void Reset() { *this = {.authType = authType}; }
    bool IsEqualUser(std::string_view uid) const { return !userId.empty() && userId == uid; }
};

/// The token that the stand-in for the sign-in services gives out, and that our server expects of it.
std::string StandInToken(LoginType type, std::string_view userId, std::string_view signingKey);

} // namespace game
