#pragma once

#include "engine/core/Enum.h"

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
    VERSION_WRONG = 1020,
    SYSTEM_MAINTENANCE = 1021,
    CACHE_DATA_WRONG = 1030);
// clang-format on

using AuthCallback = std::function<void(AuthErrorCode)>;

} // namespace game
