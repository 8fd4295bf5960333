#pragma once

#include "engine/core/Math.h"
#include "game/frame/Game.h"

namespace game::UIEvent {

/// Shows how hard an obstacle at that place of the board was hit. Nothing for a single hit.
void SendStageDstory(int count, Vec2 worldPosition);

} // namespace game::UIEvent
