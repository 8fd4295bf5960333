/*
 * Computes a token as a keyed hash over the kind's number and the user id, such as
 * "sign-in:2:abc".
 */
#include "game/protocol/AuthUserInfo.h"

#include "game/frame/Encodings.h"

namespace game {

std::string StandInToken(LoginType type, std::string_view userId, std::string_view signingKey) {
    return GetHmacSHA256(signingKey, "sign-in:" + std::to_string(static_cast<int>(type)) + ":" + std::string(userId));
}

} // namespace game
