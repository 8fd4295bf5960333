/*
 * Sets the game's server clock from the time in a login response.
 */
#include "game/account/spare/LoginPlayMsg.h"

#include "game/frame/TimeManager.h"

namespace game {

void OnLoginPlayMessage(const LoginPlayMsg& message) {
    TimeManager::Instance()->SetRealServerTime(message.response.time);
}

} // namespace game
