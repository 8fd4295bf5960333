#pragma once

#include "game/push/PushService.h"

#include <memory>

namespace app {

/// Stands in for push topics and a phone's notifications: "notifications.txt" in the player's folder lists the topics
/// that the game has joined, and what would ring. Nothing does.
std::unique_ptr<game::PushService> MakePushFile();

} // namespace app
