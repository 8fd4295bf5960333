#pragma once

#include "game/protocol/AccountBodies.h"

namespace game {

void OnLoginPlayMessage(const struct LoginPlayMsg& message);

/// Takes the server's time from a login's answer. Nothing sends it: `GameAccountManager` does that itself.
struct LoginPlayMsg {
    int16_t loginType = 0;
    std::string userId;
    RSLoginPacketBody response;

    static constexpr auto kHandler = OnLoginPlayMessage;
};

} // namespace game
