#pragma once

#include "engine/core/Enum.h"
#include "game/protocol/ResponseError.h"

#include <functional>

namespace game {

// clang-format off
/// How a login, a sign-in or a link has ended. Players see these numbers in toasts.
NAMED_ENUM(AuthErrorCode,
    SUCCESS = 0,
    UNKNOWN = 1000,
    CANCELED = 1001,
    INVALID_RESPONESE = 1002,
    NOT_HANDLED = 1003,
    FAILED_SIGNED = 1004,
    REQUEST_FAILED = 1005,
    NOT_SUPPORT = 1006,
    NOT_SIGNED = 1008,
    NETWORK_ERROR = 1009,
    ALREADY_LINKED = 1010,
    NETWORK_FULL = 1011,
    NO_SUCH_GAME = 1012,
    VERSION_WRONG = 1020,
    SYSTEM_MAINTENANCE = 1021,
    CACHE_DATA_WRONG = 1030);
// clang-format on

/// Of a login, or of the search before it. The server turns away a network that has had too many of them that day.
constexpr AuthErrorCode AuthErrorOf(ResponseError code) {
    return code == ResponseError::NOT_ALLOWED_ACCESS ? AuthErrorCode::NETWORK_FULL : AuthErrorCode::REQUEST_FAILED;
}

using AuthCallback = std::function<void(AuthErrorCode)>;

} // namespace game
