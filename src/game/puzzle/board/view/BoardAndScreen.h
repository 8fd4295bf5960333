#pragma once

// The board and the windows have a camera each. Without one of the two, a point stays as it is.

#include "engine/core/Math.h"
#include "game/frame/Game.h"

namespace game {

/// The point of the windows' world that lies over this point of the board's.
Vec2 PuzzleBoardToUIScreenPoint(Vec2 point);
Vec2 UIScreenToPuzzleBoardPoint(Vec2 point);

} // namespace game
